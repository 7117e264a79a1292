import { setImmediate } from 'node:timers/promises'
import type {
  AnnualIncentiveRequest,
  AnnualIncentiveService,
  Earning,
  EmployeeRow,
  MonthHierarchy,
  MyEarningRequest,
  Period,
  PointsRow,
  TeamEarningRequest,
} from '@/features/incentives/annual/contract'
import { totalOf } from '@/features/incentives/annual/earnings'
import { matcher, prepareFigures, territoriesOf, type Employee, type Selection } from '../../../company'
import { ok, refuse, type Asker, type Handlers, type Received } from '../../../server/handler'
import { sheetOf, storeWorkbook } from '../../../server/workbooks'
import { packsIn } from '../../dispatch/scope'
import { padMonths } from '../../pad/figures'
import { areaOfEmployee, placeText, teamOf } from '../people'
import { dsoByMonth, goalsOf, type Year } from './goals'
import { earningsOf, nothingEarned, productsIn, rateOf } from './points'

function periodOf({ company }: Asker, { From, To, Selected_Financial_Year }: Received<Period>) {
  const year = Selected_Financial_Year === 'LFY' ? 'LFY' : 'CFY'
  const months = padMonths(company, year, From, To)
  return months.length ? ({ year, months } as const) : refuse('The period ends before it begins.')
}

function yearOf(asker: Asker, request: Received<AnnualIncentiveRequest>): Year {
  const territories = territoriesOf(asker.company, asker.user, {
    [request.Location_Type]: request.Location_Code,
  })
  return { territories, lobs: asker.user.lobs, ...periodOf(asker, request) }
}

function selectionOf(asker: Asker, employee: Employee, request: Received<MyEarningRequest>): Selection {
  return {
    ...areaOfEmployee(asker.company, employee),
    lobs: employee.lobs.filter(matcher(request.LOB)),
    months: periodOf(asker, request).months,
    packs: packsIn(request.Product_Category, request.Product),
  }
}

function earningOf({ company }: Asker, selection: Selection, MonthHierarchy: MonthHierarchy): Earning {
  return {
    MonthHierarchy,
    ProductVicePoint: productsIn(company, selection).map((product) => rateOf(company, product)),
    Categories: company.categories.map(({ code, name }) => ({ PC_Code: code, PC_Name: name })),
  }
}

async function rowOf(
  asker: Asker,
  employee: Employee,
  request: Received<MyEarningRequest>,
): Promise<EmployeeRow> {
  const selection = selectionOf(asker, employee, request)
  await prepareFigures(asker.company, selection.territories)
  const earnings = earningsOf(asker.company, selection)
  return { ...totalOf(earnings.Month), Name: employee.name, ...earnings }
}

/** The places choose the people; each is shown with all that he earned, as he sees it himself. */
async function teamRowsOf(asker: Asker, request: Received<TeamEarningRequest>) {
  const rows: EmployeeRow[] = []
  for (const member of teamOf(asker, request.Filter_Role, request)) {
    rows.push(await rowOf(asker, member, request))
    await setImmediate()
  }
  return rows
}

const POINTS = {
  'Earned Point': (row: PointsRow) => Number(row.EarnedPoint),
  'YTD Target Point': (row: PointsRow) => Number(row.TargetPoint),
  'Achvd %': (row: PointsRow) => Number(row.AchievedPercentage),
}

const withTotal = (rows: readonly PointsRow[]) => [...rows, totalOf(rows)]

function ownSheets({ Month }: EmployeeRow) {
  const products = Month.flatMap(({ Name, Product }) => Product.map((row) => ({ ...row, month: Name })))
  return [
    sheetOf('Months', withTotal(Month), { Month: (row) => row.Name, ...POINTS }),
    sheetOf('Products', products, {
      Month: (row) => row.month,
      Product: (row) => row.Name,
      'Sales (₹)': (row) => Number(row.NetSaleValue),
      'Points Per Lac': (row) => Number(row.PointsPerLac),
      ...POINTS,
    }),
  ] as const
}

/** Products go by the whole period: by month, the company's would be some hundred thousand rows. */
function teamSheets(members: readonly EmployeeRow[]) {
  const sheetBy = (list: keyof MonthHierarchy, title: string) =>
    sheetOf(
      `${title}s`,
      members.flatMap((member) => member[list].map((row) => ({ ...row, employee: member.Name }))),
      { Employee: (row) => row.employee, [title]: (row) => row.Name, ...POINTS },
    )
  return [
    sheetOf('Employees', withTotal(members), { Employee: (row) => row.Name, ...POINTS }),
    sheetBy('Month', 'Month'),
    sheetBy('MonthTotal', 'Product'),
  ] as const
}

export const annualIncentive: Handlers<AnnualIncentiveService> = {
  'AnnualIncentive/getLYDSOData': {
    actor: 'Employee_Code',
    answer: (request, context) => ok(dsoByMonth(context.company, yearOf(context, request))),
  },

  'AnnualIncentive/getGoalList': {
    actor: 'Employee_Code',
    async answer(request, context) {
      const year = yearOf(context, request)
      await prepareFigures(context.company, year.territories)
      return ok({
        Location_Name: placeText(context.user.level, year.territories),
        Location_Code: request.Location_Code,
        ...goalsOf(context, year),
      })
    },
  },

  'AnnualIncentive/getMyEarning': {
    actor: 'Employee_Code',
    async answer(request, context) {
      const { Month, MonthTotal } = await rowOf(context, context.user, request)
      return ok(earningOf(context, selectionOf(context, context.user, request), { Month, MonthTotal }))
    },
  },

  'AnnualIncentive/getTeamEarningTotal': {
    actor: 'Employee_Code',
    answer(request, context) {
      const { company, user } = context
      const selection = selectionOf(context, user, request)
      return ok(
        earningOf(
          context,
          selection,
          nothingEarned(company, selection.months, productsIn(company, selection)),
        ),
      )
    },
  },

  'AnnualIncentive/getTeamEarning': {
    actor: 'Employee_Code',
    answer: async (request, context) => ok(await teamRowsOf(context, request)),
  },

  'AnnualIncentive/downloadFileMyEarning': {
    actor: 'Employee_Code',
    async answer(request, context) {
      const sheets = ownSheets(await rowOf(context, context.user, request))
      return ok({ URL: await storeWorkbook(context, 'My Earning', ...sheets) })
    },
  },

  'AnnualIncentive/downloadFileTeamEarning': {
    actor: 'Employee_Code',
    async answer(request, context) {
      const sheets = teamSheets(await teamRowsOf(context, request))
      return ok({ URL: await storeWorkbook(context, 'Team Earning', ...sheets) })
    },
  },
}
