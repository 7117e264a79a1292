// What the reports' handlers share: the part of the company that a request names, and its figures as series.
import { fromDateText, toDateText } from '@/core/dates'
import { sumOf } from '@/core/lists'
import { getFixed } from '@/core/money'
import type { LabelledValue, PerformanceRequest, ReportScope } from '@/features/reports/contract'
import {
  aYearEarlier,
  collectionsOf,
  dayOf,
  figuresOf,
  fiscalMonths,
  matcher,
  returnsTargetOf,
  shortNameOf,
  territoriesOf,
  type Area,
  type Company,
  type Day,
  type Selection,
} from '../../company'
import { checkedMonth } from '../../server/dates'
import { refuse, type Context, type Received } from '../../server/handler'
import { visibleCustomer } from '../customers/customerRecords'

/** Never more than the user may see. */
export function areaOf(
  context: Context,
  request: Omit<ReportScope, 'Divider'> & { CustomerCode?: string },
): Area {
  // Territories are looked up for this user, and the LOBs are filtered out of the user's own, so a
  // request can only narrow what he sees. A missing customer code counts as "NA", which means no
  // single customer.
  const { company, user } = context
  const { LOB, TerritoryCode, CustomerCode = 'NA' } = request
  return {
    territories: territoriesOf(company, user, { Territory: TerritoryCode }),
    lobs: user.lobs.filter(matcher(LOB)),
    customer: CustomerCode === 'NA' ? undefined : visibleCustomer(context, CustomerCode),
  }
}

/**
 * Parses the text and writes the date back: only a text that comes out unchanged is accepted, so
 * one that the parser reads as some other date is refused. A missing text becomes empty and fails
 * the digit test.
 */
export function checkedDay(text = ''): Day {
  const date = fromDateText(text)
  return /^\d/.test(text) && toDateText(date) === text ? dayOf(date) : refuse('The date is not valid.')
}

export function selectionOf(context: Context, request: Received<PerformanceRequest>): Selection {
  const months = fiscalMonths(context.company, checkedMonth(request.FromMonth), checkedMonth(request.ToMonth))
  return { ...areaOf(context, request), months }
}

export type Scale = (figure: number) => number

/** Two decimals, and more for what would vanish in them, as one customer's month does in crores. */
export function scaleOf(divider: string | number): Scale {
  // The comparison is negated so that NaN fails too: "abc" is refused just like 0 or -1. This
  // happens when the scale is made, before any figure is divided.
  if (!(Number(divider) > 0)) refuse('The divider is not valid.')
  return (figure) => {
    const scaled = figure / Number(divider)
    // With a divider of 10000000, a figure of 250000 becomes 0.025, which two decimals could not
    // hold. The absolute value gives negative figures the same treatment.
    return getFixed(scaled, Math.abs(scaled) < 0.1 ? 4 : 2)
  }
}

/** One series for each of the named members of the items. */
export const seriesOf = <Name extends string>(
  items: ({ label: string } & Record<NoInfer<Name>, number>)[],
  scale: Scale,
  ...names: Name[]
) =>
  Object.fromEntries(
    names.map((name) => [name, items.map((item) => ({ Label: item.label, Value: scale(item[name]) }))]),
  ) as Record<Name, LabelledValue[]>

/**
 * Adds the members as they stand, so unscaled items give a total that is rounded only once, when
 * it is scaled.
 */
export const totalOf = <Name extends string>(items: Record<NoInfer<Name>, number>[], name: Name) =>
  sumOf(items, (item) => item[name])

/** Each month's rupees, under the names that the replies give them. */
export function monthlySales(company: Company, selection: Selection) {
  return selection.months.map((month) => {
    const now = figuresOf(company, { ...selection, months: [month] })
    // The same area a year earlier. The label below stays that of the selected month, so both
    // years share one point of the series.
    const before = figuresOf(company, { ...selection, months: aYearEarlier([month]) })
    return {
      label: shortNameOf(month),
      Actual_Sales: now.sales.value,
      AOPB: now.aopb.value,
      Forecast: now.forecast.value,
      Returns: now.returns.value,
      Target_Returns: returnsTargetOf(now.aopb.value),
      LFY_Actual_Sales: before.sales.value,
      LFY_Returns: before.returns.value,
    }
  })
}

/**
 * Gives rows of the same shape as the monthly sales, a label beside plain numbers, which is what
 * the series are built from.
 */
export function monthlyCollections(company: Company, selection: Selection) {
  return selection.months.map((month) => {
    const now = collectionsOf(company, { ...selection, months: [month] })
    return {
      label: shortNameOf(month),
      Actual_Collections: now.actual,
      Target_Collections: now.target,
      LFY_Actual_Collections: collectionsOf(company, { ...selection, months: aYearEarlier([month]) }).actual,
    }
  })
}
