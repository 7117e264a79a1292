/*
 * Sums up what the customers of an area owe, split into bands by age, once as bars for the screen
 * and once as a workbook with a row for each customer. Both answers start from the same accounts
 * and the same band functions, so a new band appears in both. The screen's amounts are divided by
 * the requested scale, while the workbook stays in rupees.
 */
import { sumOf } from '@/core/lists'
import type { AccountSummaryService } from '@/features/reports/contract'
import { customersIn, standingOf, type Area, type Company, type Standing } from '../../company'
import { ok, type Handlers } from '../../server/handler'
import { sheetOf, storeWorkbook, withSums } from '../../server/workbooks'
import { areaOf, scaleOf } from './scope'

/**
 * From the label of a band to the amount that one customer's standing adds to it. The order of the
 * entries is the order of the bars and columns.
 */
type Bands = Record<string, (standing: Standing) => number>

const OVERDUE: Bands = {
  '1-30 days': ({ ageing }) => ageing.upTo30,
  '31-60 days': ({ ageing }) => ageing.upTo60,
  '61-90 days': ({ ageing }) => ageing.upTo90,
  '91-180 days': ({ ageing }) => ageing.upTo180,
  'Over 180 days': ({ ageing }) => ageing.over180,
}

/**
 * An item that isn't due yet has negative daysOverdue, so the sign is turned to get the days left.
 * Both ends count: -45 gives 45 and falls into 31 to 60, and an item due today gives 0 and falls
 * into the first band.
 */
const dueIn =
  (first: number, last: number) =>
  ({ openItems }: Standing) =>
    sumOf(openItems, ({ daysOverdue, amount }) =>
      -daysOverdue >= first && -daysOverdue <= last ? amount : 0,
    )

/** With the advances, the bands add up to what is outstanding and not overdue. */
const NON_DUE: Bands = {
  'In 0-30 days': dueIn(0, 30),
  'In 31-60 days': dueIn(31, 60),
  Later: dueIn(61, Infinity),
  Advances: ({ outstanding }) => Math.min(0, outstanding),
}

const accountsIn = (company: Company, area: Area) =>
  customersIn(company, area).map((customer) => ({ ...standingOf(company, customer), customer }))

export const accountSummary: Handlers<AccountSummaryService> = {
  'AccountSummary/GetPerformance': {
    actor: null,
    answer(request, context) {
      const area = areaOf(context, request)
      const accounts = accountsIn(context.company, area)
      const scale = scaleOf(request.Divider)
      // Adds up in rupees and scales once at the end, so that rounding doesn't pile up over the
      // customers.
      const sum = (amountOf: Bands[string]) => scale(sumOf(accounts, amountOf))
      const barsOf = (bands: Bands) =>
        Object.entries(bands).map(([Label, amountOf]) => ({ Label, Value: sum(amountOf) }))
      return ok({
        Customer_Name: area.customer?.name,
        OverDues: barsOf(OVERDUE),
        NonDues: barsOf(NON_DUE),
        OS_Total: sum(({ outstanding }) => outstanding),
        OverDues_Total: sum(({ overdue }) => overdue),
        NonDues_Total: sum(({ outstanding, overdue }) => outstanding - overdue),
      })
    },
  },

  'AccountSummary/GetPerformanceFile': {
    actor: 'Employee_Email',
    async answer(request, context) {
      // The sort works in place, on the new array that accountsIn has just made.
      const accounts = accountsIn(context.company, areaOf(context, request)).sort(
        (a, b) => b.outstanding - a.outstanding,
      )
      const amounts: Bands = {
        Outstanding: ({ outstanding }) => outstanding,
        Overdue: ({ overdue }) => overdue,
        ...OVERDUE,
        'Non-due': ({ outstanding, overdue }) => outstanding - overdue,
        ...NON_DUE,
      }
      // The columns for the amounts are made from the bands, so "Overdue" becomes "Overdue (₹)".
      const sheet = sheetOf('Account Summary', accounts, {
        'Customer Code': ({ customer }) => customer.code,
        Customer: ({ customer }) => customer.name,
        Territory: ({ customer }) => customer.territory.title,
        ...Object.fromEntries(Object.entries(amounts).map(([title, of]) => [`${title} (₹)`, of])),
      })
      return ok(await storeWorkbook(context, 'Account Summary', withSums(sheet)))
    },
  },
}
