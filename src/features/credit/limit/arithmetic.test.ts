import { expect, test } from 'vitest'
import { checkNumber } from '@/ui/fields/numberRule'
import { problemIn } from '@/ui/forms/description'
import type { LimitRecord } from '../contract'
import {
  capChecks,
  domesticRules,
  fromPercentage,
  ibRules,
  incDec,
  limitFormOf,
  submitChecks,
  type LimitForm,
  type LimitRules,
} from './arithmetic'
import { slotsOf, storedFilesOf } from './attachments'

const TODAY = '15-01-2027'

const formOf = (rules: LimitRules, entries: Partial<LimitRecord>) =>
  limitFormOf(rules, {
    Request_Code: null,
    Customer_Code: '1',
    Customer_Name: 'A',
    Customer_AOPB: 1000,
    Current_Limit: 335,
    Current_Limit_Pct: 33.5,
    Customer_Current_Enhance_Till_Date: null,
    Customer_Proposed_CL_Enhance_Till: TODAY,
    Customer_Enhance_CL_Justification: 'Season',
    Customer_New_AOP: null,
    Customer_Proposed_CL_Amt: 400,
    ...entries,
  })

const submitProblem = (rules: LimitRules, form: LimitForm, today: string) =>
  problemIn(submitChecks(rules, today), form)

const LIMIT_OVER = 'Revised Credit Limit amount should not be greater then 80% of AOPB Plan amount.'
const EXPOSURE_OVER = 'Revised Exposure Limit amount should not be greater then 80% of AOPB Plan amount.'
const NO_AMOUNT = 'Enter new credit limit amount or new AOP amount with numeric value'
const PAST = " New CL Effective date should not less than today's Date "
const NEXT_YEAR = '  Enhance till date cannot be greater than last day of current financial year.'

test('an amount with grouped digits opens plain, so that a digit of it can be changed', () => {
  const amounts = {
    Customer_Proposed_CL_Amt: '12,50,000',
    Customer_New_AOP: '1,200',
    New_Exposure_Max_CrLimit: '5,00,000',
  }
  const plain = {
    Customer_Proposed_CL_Amt: '1250000',
    Customer_New_AOP: '1200',
    New_Exposure_Max_CrLimit: '500000',
  }
  expect(formOf(domesticRules, amounts)).toMatchObject(plain)
})

test.each<[Partial<LimitRecord>, string, string, string, string?]>([
  [{ Customer_Proposed_CL_Amt: 809 }, '80', '474.00', '47'],
  [{ Customer_Proposed_CL_Amt: 810 }, '81', '475.00', '48', LIMIT_OVER],
  [{ Customer_Proposed_CL_Amt: 400 }, '40', '65.00', '7'],
  [{ Customer_Proposed_CL_Amt: 270 }, '27', '-65.00', '-6'],
  [{ Customer_Proposed_CL_Amt: 810, Customer_New_AOP: 2000 }, '40', '475.00', '7'],
  [{ Customer_New_AOP: '0', Customer_Proposed_CL_Pct: 99 }, '40', '65.00', '7'],
  [{ Customer_AOPB: 1 }, '100', '65.00', '67', LIMIT_OVER],
  [{ Customer_AOPB: 0, Customer_Proposed_CL_Amt: '0' }, '0', '-335.00', '-33'],
  [{ New_Exposure_Max_CrLimit: 810, Customer_Proposed_CL_Amt: 810 }, '81', '475.00', '48', EXPOSURE_OVER],
  [{ Customer_Proposed_CL_Amt: '', Customer_Enhance_CL_Justification: '' }, '', '', '', NO_AMOUNT],
  [{ Customer_Proposed_CL_Amt: 0, Customer_New_AOP: 0 }, '', '', '', NO_AMOUNT],
  [{ Customer_Proposed_CL_Amt: '', Customer_New_AOP: 1200 }, '', '', ''],
])('domestic: %j shows %s %%, up by %s and %s points', (entries, percentage, amount, points, problem?) => {
  const form = formOf(domesticRules, entries)
  expect([form.Customer_Proposed_CL_Pct, form.Increase_CL_Amt, form.Increase_CL_Pct]).toEqual([
    percentage,
    amount,
    points,
  ])
  expect(submitProblem(domesticRules, form, TODAY)).toBe(problem)
})

test.each<[LimitRules, Partial<LimitRecord>, string, string[]]>([
  [
    ibRules,
    { Customer_AOPB: 400, Current_Limit: 150, Current_Limit_Pct: 30 },
    '50',
    ['200', '50.00', '20', 'Increase'],
  ],
  [ibRules, { FlagToShowBaselineCL: 1, Baseline_CL: 0 }, '50', ['0.5', '-334.50', '17', 'Increase']],
  [domesticRules, { FlagToShowBaselineCL: 1, Baseline_CL: 10 }, '40', ['400', '65.00', '7', 'Increase']],
  [domesticRules, { Customer_AOPB: 400_000 }, '33.3', ['133200', '132865.00', '0', 'Decrease']],
  [domesticRules, {}, '', ['', '', '', 'Decrease']],
])('a typed percentage gives the limit (%#)', (rules, entries, Customer_Proposed_CL_Pct, shown) => {
  const form = fromPercentage(rules, { ...formOf(rules, entries), Customer_Proposed_CL_Pct })
  expect([form.Customer_Proposed_CL_Amt, form.Increase_CL_Amt, form.Increase_CL_Pct, incDec(form)]).toEqual(
    shown,
  )
})

test.each([
  [900, 900, undefined],
  [901, 900, 'New Credit Limit Can Not Be Greater Than Max Exposure Limit (Rs.900)'],
  [901, undefined, undefined],
  ['5,00,000', 900, 'New Credit Limit Can Not Be Greater Than Max Exposure Limit (Rs.900)'],
])('IB/EX: %s against an exposure limit of %s', (Customer_Proposed_CL_Amt, Exposure_Max_CrLimit, problem) => {
  const form = formOf(ibRules, { Customer_Proposed_CL_Amt, Exposure_Max_CrLimit })
  expect(submitProblem(ibRules, form, TODAY)).toBe(problem)
})

test('IB/EX rounds to the nearest, where the domestic line rounds down', () => {
  const shown = (rules: LimitRules) =>
    formOf(rules, { Customer_Proposed_CL_Amt: 405 }).Customer_Proposed_CL_Pct
  expect([shown(ibRules), shown(domesticRules)]).toEqual(['41', '40'])
})

test.each([
  [domesticRules, '-5', '0', ['Value must be Positive ']],
  [domesticRules, '12a', '12', ['Value must be Number ']],
  [domesticRules, '1234567890', '123456789', ['Value must not exceed then 999999999']],
  [ibRules, '1234567890', '1234567890', []],
  [ibRules, 'abc', '0', ['Value must be Number ']],
  [ibRules, '-5abc', '0', ['Value must be Possitive ', 'Value must be Number ']],
])('typing (%#)', ({ number }, typed, text, messages) => {
  expect(checkNumber(typed, number)).toMatchObject({ text, messages })
})

test.each([
  [TODAY, TODAY, undefined, undefined],
  ['14-01-2027', TODAY, 'Effective date is not less than todate', PAST],
  ['31-03-2027', TODAY, undefined, undefined],
  ['01-04-2027', TODAY, NEXT_YEAR, undefined],
  ['01-04-2027', '31-03-2027', NEXT_YEAR, undefined],
  ['31-03-2028', '01-04-2027', undefined, undefined],
])('till %s, on %s', (date, today, whenPicked, onIBForm) => {
  expect(domesticRules.newClEffective!(date, today)).toBe(whenPicked)
  expect(submitProblem(ibRules, formOf(ibRules, { Customer_Proposed_CL_Enhance_Till: date }), today)).toBe(
    onIBForm,
  )
})

test('the CFO is held to the defaults that the record names', () => {
  const over = (entries: Partial<LimitRecord>) => problemIn(capChecks(), formOf(domesticRules, entries))
  expect(over({ Default_Customer_Proposed_CL_Amt: 400 })).toBeUndefined()
  expect(over({ Default_Customer_Proposed_CL_Amt: null })).toBeUndefined()
  expect(over({ Customer_New_AOP: 1001, Default_Customer_New_AOP: 1000 })).toBe(
    'Customer Revised AOPB Plan should not be greater then ₹1,000.00',
  )
})

test('of two files of one category the first counts', () => {
  const file = (Extension: string) => ({ Image_Path: 'files/1', Extension })
  expect(slotsOf([{ Financials: file('a') }, { Financials: file('b') }, { Others: file('c') }])).toEqual({
    Financials: file('a'),
    Others: file('c'),
  })
})

test('a stored file is there whether its content is left out or null', () => {
  const stored = { Image_Path: 'files/1', Extension: 'plan.pdf' }
  expect(storedFilesOf({ Financials: stored, Others: { ...stored, Attachment: null } })).toEqual([
    { Attachment: 'files/1', Extension: 'Financials: plan.pdf' },
    { Attachment: 'files/1', Extension: 'Others: plan.pdf' },
  ])
})
