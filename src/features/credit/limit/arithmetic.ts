// The figures of a limit request, and its checks. The back end runs the same ones.
import { CFYendDate, TodayDate, fromDateText, isEarlierDay } from '@/core/dates'
import { formatRupees, leadingNumber, toNumber, ungrouped, withoutNoise } from '@/core/money'
import {
  corrected,
  notBelow,
  numbersOnly,
  passed,
  rule,
  together,
  type NumberRule,
} from '@/ui/fields/numberRule'
import type { Check, RecordCheck } from '@/ui/forms/description'
import type { LimitRecord } from '../contract'

const ENTRIES = [
  'Customer_New_AOP',
  'Customer_Proposed_CL_Amt',
  'Customer_Proposed_CL_Pct',
  'Customer_Proposed_CL_Enhance_Till',
  'Customer_Enhance_CL_Justification',
] as const

/** The record as the inputs hold it: an empty text is a value that isn't given. */
export type LimitForm = LimitRecord & Record<(typeof ENTRIES)[number], string>

/** As messages name them. */
const AMOUNT_NAMES = {
  Customer_New_AOP: 'Customer Revised AOPB Plan',
  Customer_Proposed_CL_Amt: 'Revised Credit Limit',
  New_Exposure_Max_CrLimit: 'Revised Exposure Limit',
}

export type AmountName = keyof typeof AMOUNT_NAMES

export const AMOUNTS = Object.keys(AMOUNT_NAMES) as AmountName[]

/** What tells the two lines' figures apart. */
export interface LimitRules {
  /** What the limit is a percentage of. */
  baseOf(form: LimitForm): number
  /** Before it is rounded to be shown. */
  findNewCLPct(amount: number, base: number): number
  /** The figures that only this line has. */
  ownFigures?(form: LimitForm): Partial<LimitRecord>
  /** Checked before the justification and the date. */
  shareChecks?: RecordCheck<LimitForm>[]
  /** Checked last, and only at the submit. */
  ceilingProblem?(form: LimitForm): string | undefined
  /** For a date that has just been picked. */
  newClEffective?(date: string, today?: string): string | undefined
  number: NumberRule
}

/** What the user enters; the form works out the rest. */
export const entriesOf = (form: LimitForm): Partial<LimitForm> =>
  Object.fromEntries([...ENTRIES, 'New_Exposure_Max_CrLimit' as const].map((name) => [name, form[name]]))

const isGiven = (value: unknown) => value != null && value !== ''

const numbers = numbersOnly('Value must be Number ', '0')
const notNegative = notBelow(0, 'Value must be Positive ', '0')

export const TURNOVER = rule(notNegative, numbers)
/** It may be below zero. */
export const NET_WORTH = numbers

/** Of a longer amount the first nine characters stay. */
const cutToNine: NumberRule = (text) =>
  text.length > 9 && !text.startsWith('-')
    ? corrected(text.slice(0, 9), 'Value must not exceed then 999999999')
    : passed(text)

function planIncrease({ Customer_New_AOP, Customer_AOPB }: LimitForm) {
  if (!toNumber(Customer_New_AOP)) return { Increase_AOPB_Amt: '', Increase_AOPB_Pct: '' }
  const plan = toNumber(Customer_AOPB)
  const increase = toNumber(Customer_New_AOP) - plan
  return {
    Increase_AOPB_Amt: increase.toFixed(2),
    Increase_AOPB_Pct: (plan ? (increase * 100) / plan : 100).toFixed(2),
  }
}

const MOST_OF_PLAN = 80

const shareCheck = (
  path: AmountName,
  share: 'New_Exposure_Max_CrLimit_Pct' | 'Customer_Proposed_CL_Pct',
): RecordCheck<LimitForm> => ({
  path,
  problem: (form) =>
    toNumber(form[share]) > MOST_OF_PLAN
      ? `${AMOUNT_NAMES[path]} amount should not be greater then ${MOST_OF_PLAN}% of AOPB Plan amount.`
      : undefined,
})

export const domesticRules: LimitRules = {
  baseOf: (form) => toNumber(form.Customer_New_AOP) || toNumber(form.Customer_AOPB),
  findNewCLPct(amount, plan) {
    if (plan === 0 || plan === 1) return amount > 0 ? 100 : 0
    return Math.floor(withoutNoise((amount * 100) / plan))
  },
  ownFigures: (form) => ({
    ...planIncrease(form),
    New_Exposure_Max_CrLimit_Pct: isGiven(form.New_Exposure_Max_CrLimit)
      ? String(
          domesticRules.findNewCLPct(toNumber(form.New_Exposure_Max_CrLimit), domesticRules.baseOf(form)),
        )
      : '',
  }),
  shareChecks: [
    shareCheck('New_Exposure_Max_CrLimit', 'New_Exposure_Max_CrLimit_Pct'),
    shareCheck('Customer_Proposed_CL_Amt', 'Customer_Proposed_CL_Pct'),
  ],
  newClEffective(date, today = TodayDate()) {
    if (isEarlierDay(date, today)) return 'Effective date is not less than todate'
    if (isEarlierDay(CFYendDate(fromDateText(today)), date))
      return '  Enhance till date cannot be greater than last day of current financial year.'
  },
  number: rule(cutToNine, together(notNegative, numbers)),
}

export const isOfBaseline = (form: LimitRecord) => String(form.FlagToShowBaselineCL) === '1'

export const ibRules: LimitRules = {
  baseOf: (form) =>
    isOfBaseline(form)
      ? toNumber(form.Baseline_CL) || 1
      : toNumber(form.Customer_New_AOP || form.Customer_AOPB),
  findNewCLPct: (amount, base) => (base ? withoutNoise((amount * 100) / base) : 0),
  ceilingProblem: ({ Customer_Proposed_CL_Amt, Exposure_Max_CrLimit }) =>
    leadingNumber(Customer_Proposed_CL_Amt) > leadingNumber(Exposure_Max_CrLimit)
      ? `New Credit Limit Can Not Be Greater Than Max Exposure Limit (Rs.${Exposure_Max_CrLimit})`
      : undefined,
  number: together(notBelow(0, 'Value must be Possitive ', '0'), numbers),
}

const NO_INCREASE = { Increase_CL_Amt: '', Increase_CL_Pct: '' }

const increaseTo = (form: LimitForm, amount: number, percentage: number) => ({
  Increase_CL_Amt: (amount - toNumber(form.Current_Limit)).toFixed(2),
  Increase_CL_Pct: String(Math.round(withoutNoise(percentage - toNumber(form.Current_Limit_Pct)))),
})

/** The form with everything worked out anew from its amounts. */
export function fromAmounts(rules: LimitRules, entered: LimitForm): LimitForm {
  const form = { ...entered, ...rules.ownFigures?.(entered) } as LimitForm
  if (!form.Customer_Proposed_CL_Amt) return { ...form, ...NO_INCREASE, Customer_Proposed_CL_Pct: '' }
  const amount = toNumber(form.Customer_Proposed_CL_Amt)
  const percentage = rules.findNewCLPct(amount, rules.baseOf(form))
  return {
    ...form,
    ...increaseTo(form, amount, percentage),
    Customer_Proposed_CL_Pct: String(Math.round(percentage)),
  }
}

/** The form with the limit that its percentage comes to. */
export function fromPercentage(rules: LimitRules, form: LimitForm): LimitForm {
  if (!form.Customer_Proposed_CL_Pct) return { ...form, ...NO_INCREASE, Customer_Proposed_CL_Amt: '' }
  const percentage = toNumber(form.Customer_Proposed_CL_Pct)
  const amount = withoutNoise((percentage * (rules.baseOf(form) || 1)) / 100)
  return { ...form, ...increaseTo(form, amount, percentage), Customer_Proposed_CL_Amt: String(amount) }
}

/** Stored percentages are never trusted: a request reopened from the device has none. */
export function limitFormOf(rules: LimitRules, record: LimitRecord) {
  // On a blank form the number 0 stands for no value, unlike a typed "0".
  const textOf = (value: unknown) => (value === 0 && !record.Request_Code ? '' : String(value ?? ''))
  const entries = Object.fromEntries(ENTRIES.map((name) => [name, textOf(record[name])]))
  const form = { ...record, ...entries } as LimitForm
  // With a digit more or less, "12,50,000" would be no number.
  for (const name of AMOUNTS) if (typeof form[name] === 'string') form[name] = ungrouped(form[name])
  return fromAmounts(rules, form)
}

export const incDec = (form: LimitForm) =>
  toNumber(form.Customer_Proposed_CL_Pct) >= toNumber(form.Current_Limit_Pct) ? 'Increase' : 'Decrease'

export function tillDateProblem(date: string, today = TodayDate()) {
  if (!date) return 'Enter TillDate'
  if (isEarlierDay(date, today)) return " New CL Effective date should not less than today's Date "
}

const ofDate = (problemOf: LimitRules['newClEffective'], today?: string): Check<LimitForm> => ({
  path: 'Customer_Proposed_CL_Enhance_Till',
  problem: ({ Customer_Proposed_CL_Enhance_Till: date }) => problemOf?.(date, today),
})

export const tillDateCheck = (today?: string) => ofDate(tillDateProblem, today)

/** Of a request as well as of its approval. */
export const formChecks = (rules: LimitRules, today?: string): RecordCheck<LimitForm>[] => [
  {
    path: 'Customer_Proposed_CL_Amt',
    problem: (form) =>
      (form.Customer_Proposed_CL_Amt && form.Customer_Proposed_CL_Pct) || form.Customer_New_AOP
        ? undefined
        : 'Enter new credit limit amount or new AOP amount with numeric value',
  },
  ...(rules.shareChecks ?? []),
  {
    path: 'Customer_Enhance_CL_Justification',
    problem: (form) => (form.Customer_Enhance_CL_Justification ? undefined : 'Enter Justification'),
  },
  tillDateCheck(today),
]

/** The date is looked at again, since a blank form may come with that of the last raise. */
export const submitChecks = (rules: LimitRules, today?: string): RecordCheck<LimitForm>[] => [
  ...formChecks(rules, today),
  ofDate(rules.newClEffective, today),
  { path: 'Customer_Proposed_CL_Amt', problem: (form) => rules.ceilingProblem?.(form) },
]

/** The CFO may grant less than was asked for, never more. */
export const capChecks = (amounts = AMOUNTS): RecordCheck<LimitRecord>[] =>
  amounts.map((path) => ({
    path,
    problem: (form) =>
      toNumber(form[path]) > leadingNumber(form[`Default_${path}`])
        ? `${AMOUNT_NAMES[path]} should not be greater then ${formatRupees(form[`Default_${path}`])}`
        : undefined,
  }))
