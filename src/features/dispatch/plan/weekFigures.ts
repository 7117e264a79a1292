// The arithmetic of a material's weeks.
import { isGiven, leadingNumber, toNumber, withoutNoise, type Figure } from '@/core/money'
import type { Conversion } from '@/ui/dialogs/askUnit'
import {
  decimals,
  notBelow,
  numberOrNothing,
  numbersOnly,
  rule,
  wholeNumber,
  type NumberRule,
} from '@/ui/fields/numberRule'
import type { MaterialWeek, MaterialWeeks, SelectedProductList } from '../contract'

export const PLANNER_ROLES = ['ZM', 'Support', 'CIO']

const notNegative = notBelow(0, 'Enter Positive Value And Should Be Greater or equal  Zero.')
const NUMBERS_ONLY = 'Please Enter Numbers Only.'

export const QUANTITY_RULES: Record<Conversion, NumberRule> = {
  CASES: rule(notNegative, numbersOnly(NUMBERS_ONLY), wholeNumber),
  KGLTR: rule(notNegative, numberOrNothing(NUMBERS_ONLY), decimals(2)),
}

type Deductions = Pick<
  MaterialWeek,
  'Planned_To_Dispatch' | 'Zone_Week_Ask' | 'Week_Additional_Priority' | 'Dispatched_This_Week'
>

const whole = (figure: Figure) => Math.trunc(toNumber(figure))

export const isWeekOver = ({ Dispatched_This_Week }: Deductions) => (Dispatched_This_Week ?? '') !== ''

function deductionOf(week: Deductions) {
  if (isWeekOver(week)) return whole(week.Dispatched_This_Week)
  // A zero that was typed is a text, and counts as an ask.
  return whole(week.Zone_Week_Ask || week.Planned_To_Dispatch) + whole(week.Week_Additional_Priority)
}

export const calculateBalancePendencyStart = (monthPendency: Figure, week: Deductions) =>
  Math.max(0, whole(monthPendency) - deductionOf(week))

/** Where the service doesn't name the month's RFC, it is what the first week's balance was taken from. */
export const monthRfcOf = ({ Information, Week_Data: [first] }: MaterialWeeks) =>
  Information?.RFC ?? (first ? whole(first.Balance_Pendency) + deductionOf(first) : 0)

/** The first week starts from the month's RFC, each later one from the balance before it. */
export function withBalances(weeks: readonly MaterialWeek[], rfc: Figure): MaterialWeek[] {
  let pendency = rfc
  return weeks.map((week) => {
    pendency = calculateBalancePendencyStart(pendency, week)
    return { ...week, Balance_Pendency: pendency }
  })
}

export const isNamed = ({ Week_Title, Week_Days_Title }: MaterialWeek, week?: string) =>
  [Week_Title, Week_Days_Title].includes(week)

/**
 * For a plan that may be changed. We send a 0 where nothing was dispatched yet, and a service may give it back: it ends
 * only the weeks before the `opened` one.
 */
export function withOpenWeeks(material: MaterialWeeks, opened?: string): MaterialWeeks {
  const first = material.Week_Data.findIndex((week) => isNamed(week, opened))
  const Week_Data = material.Week_Data.map((week, index) =>
    index < first || toNumber(week.Dispatched_This_Week) ? week : { ...week, Dispatched_This_Week: '' },
  )
  return { ...material, Week_Data }
}

/** Kilograms or litres in a case; 0 where nobody knows. */
export const factorOf = (products: SelectedProductList, { Conversion_Factor: own }: MaterialWeeks) =>
  toNumber(isGiven(own) ? own : products.Conversion_Factor)

/** Only whole cases are sent. 2.1 / 0.3 comes out a hair above 7, which must not become an eighth. */
export const casesFor = (figure: Figure, factor: number) =>
  Number.isNaN(leadingNumber(figure)) ? figure : Math.ceil(withoutNoise(toNumber(figure) / factor))

function weekInCases(week: MaterialWeek, factor: number): MaterialWeek {
  const divided = (figure: Figure) => toNumber(figure) / factor
  return {
    ...week,
    Balance_Pendency: divided(week.Balance_Pendency),
    Dispatched_This_Week: divided(week.Dispatched_This_Week),
    Planned_To_Dispatch: divided(week.Planned_To_Dispatch),
    Possible_To_Dispatch: divided(week.Possible_To_Dispatch),
    Week_Additional_Priority: casesFor(week.Week_Additional_Priority, factor),
    Zone_Week_Ask: casesFor(week.Zone_Week_Ask, factor),
  }
}

/** The materials as they are sent, in cases, or why they can't be. */
export function materialsToSend(
  products: SelectedProductList,
  conversion: Conversion,
): MaterialWeeks[] | { refusal: string } {
  const { Material_List_Info: materials } = products
  if (!materials.length) return { refusal: 'Please Enter data for atleast one material' }
  if (conversion === 'CASES') return materials

  const unknown = materials.find((material) => factorOf(products, material) <= 0)
  if (unknown) {
    return {
      refusal: `Nothing was sent: it is not known how much a case of ${unknown.Material_Name} holds. Please plan it in cases.`,
    }
  }
  return materials.map((material) => ({
    ...material,
    Week_Data: material.Week_Data.map((week) => weekInCases(week, factorOf(products, material))),
  }))
}
