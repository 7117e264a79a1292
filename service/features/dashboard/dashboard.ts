import { roleMapping } from '@/core/roles'
import { dividerMapping } from '@/core/valueScale'
import type { DashboardFigures, DashboardPeriod, DashboardService } from '@/features/dashboard/contract'
import {
  aYearEarlier,
  collectionsOf,
  duesOf,
  figuresBy,
  matcher,
  monthsToDate,
  newCustomersOf,
  noFigures,
  percent,
  prepareFigures,
  returnsTargetOf,
  territoriesOf,
  type Area,
  type Company,
  type Figures,
  type Month,
} from '../../company'
import { ok, type Handlers } from '../../server/handler'

const percentText = (part: number, whole: number) => percent(part, whole).toFixed(1)

type ByLine = ReadonlyMap<string, Figures>

function totalOf(lobs: readonly string[], figures: ByLine) {
  const total = noFigures()
  for (const lob of lobs) {
    for (const kind of ['sales', 'aopb', 'returns'] as const)
      total[kind].value += figures.get(lob)?.[kind].value ?? 0
  }
  return total
}

/** Gives the area's figures for any months. The dues are today's in every period. */
function figuresIn(company: Company, area: Area, divider: number) {
  const amount = (rupees: number) => (rupees / divider).toFixed(2)
  const dues = duesOf(company, area)
  return (months: Month[], thisYears: ByLine, lastYears: ByLine): DashboardFigures => {
    const figures = totalOf(area.lobs, thisYears)
    const sales = figures.sales.value
    const lastYear = totalOf(area.lobs, lastYears).sales.value
    const collections = collectionsOf(company, { ...area, months })
    const newCustomers = newCustomersOf(company, { ...area, months })
    return {
      Main_Sales_AOPB_Pct: percentText(sales, figures.aopb.value),
      Main_Sales_AOPB_Amt: amount(figures.aopb.value),
      Main_Sales_Actual_Amt: amount(sales),
      Main_Sales_Forecast_Pct: percentText(sales, lastYear),
      Main_Sales_Forecast_Amt: amount(lastYear),
      Main_Returns_Pct: percentText(figures.returns.value, sales),
      Main_Returns_Target_Amt: amount(returnsTargetOf(figures)),
      Main_Returns_Actual_Amt: amount(figures.returns.value),
      Main_Collections_Pct: percentText(collections.actual, collections.target),
      Main_Collections_Target_Amt: amount(collections.target),
      Main_Collections_Actual_Amt: amount(collections.actual),
      Main_NewCustomer_Pct: percentText(newCustomers.actual, newCustomers.target),
      Main_NewCustomer_Target_Amt: newCustomers.target,
      Main_NewCustomer_Actual_Amt: newCustomers.actual,
      Main_DSO_Amt: dues.dso,
      Main_Dues_Pct: percentText(dues.overdue, dues.outstanding),
      Main_Dues_OS_Amt: amount(dues.outstanding),
      Main_Dues_OD_Amt: amount(dues.overdue),
    }
  }
}

export const dashboard: Handlers<DashboardService> = {
  'Dashboard/GetDashboard': {
    actor: null,
    async answer(request, { company, user }) {
      const scale = dividerMapping[roleMapping[user.role] ?? 'Territory']
      const territories = territoriesOf(company, user, request)
      const lines = company.lobs.filter(({ id }) => user.lobs.includes(id) && matcher(request.LOB)(id))
      if (!territories.length || !lines.length) return ok({ ValueLabel: scale.Text })

      await prepareFigures(company, territories)
      const lobs = lines.map(({ id }) => id)
      const ofLines = (some: string[]) => figuresIn(company, { territories, lobs: some }, Number(scale.val))
      const whole = ofLines(lobs)
      const parts = lines.map(({ id, title }) => ({ title, figuresFor: ofLines([id]) }))
      // One walk through the books serves all lines: a sales director would wait a second for a walk each.
      const byLine = (months: Month[]) => figuresBy(company, { territories, lobs, months }, ({ lob }) => lob)
      const period = (months: Month[]): DashboardPeriod => {
        const sums = [months, byLine(months), byLine(aYearEarlier(months))] as const
        return {
          Main: whole(...sums),
          Lines: parts.map(({ title, figuresFor }) => ({ LOB_Name: title, ...figuresFor(...sums) })),
        }
      }
      const months = monthsToDate(company)
      return ok({
        ValueLabel: scale.Text,
        YTD: period(months),
        MTD: period(months.slice(-1)),
      })
    },
  },
}
