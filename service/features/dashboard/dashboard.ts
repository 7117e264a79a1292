import { sumOf } from '@/core/lists'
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

interface LinesWithDues {
  lobs: readonly string[]
  dues: ReturnType<typeof duesOf>
}

/** The rupees of each line over the months, in one walk for them all: the whole company's takes long. */
function salesByLine(company: Company, area: Area, months: Month[]) {
  const lines = figuresBy(company, { ...area, months }, ({ lob }) => lob)
  return (lobs: readonly string[], what: keyof Figures) =>
    sumOf(lobs, (lob) => lines.get(lob)?.[what].value ?? 0)
}

/** The figures of an area over some months, for all its lines or some of them. The dues are today's in every period. */
function figuresOver(company: Company, area: Area, months: Month[], divider: number) {
  const amount = (rupees: number) => (rupees / divider).toFixed(2)
  const thisYear = salesByLine(company, area, months)
  const yearBefore = salesByLine(company, area, aYearEarlier(months))
  return ({ lobs, dues }: LinesWithDues): DashboardFigures => {
    const sales = thisYear(lobs, 'sales')
    const lastYear = yearBefore(lobs, 'sales')
    const aopb = thisYear(lobs, 'aopb')
    const returns = thisYear(lobs, 'returns')
    const collections = collectionsOf(company, { ...area, lobs, months })
    const newCustomers = newCustomersOf(company, { ...area, lobs, months })
    return {
      Main_Sales_AOPB_Pct: percentText(sales, aopb),
      Main_Sales_AOPB_Amt: amount(aopb),
      Main_Sales_Actual_Amt: amount(sales),
      Main_Sales_Forecast_Pct: percentText(sales, lastYear),
      Main_Sales_Forecast_Amt: amount(lastYear),
      Main_Returns_Pct: percentText(returns, sales),
      Main_Returns_Target_Amt: amount(returnsTargetOf(aopb)),
      Main_Returns_Actual_Amt: amount(returns),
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
      const withDues = (lobs: string[]) => ({ lobs, dues: duesOf(company, { territories, lobs }) })
      const whole = withDues(lines.map(({ id }) => id))
      const parts = lines.map(({ id, title }) => ({ title, line: withDues([id]) }))
      const period = (months: Month[]): DashboardPeriod => {
        const figuresFor = figuresOver(company, { territories, lobs: whole.lobs }, months, Number(scale.val))
        return {
          Main: figuresFor(whole),
          Lines: parts.map(({ title, line }) => ({ LOB_Name: title, ...figuresFor(line) })),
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
