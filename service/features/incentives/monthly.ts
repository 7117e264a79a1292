import type {
  IncentiveFigures,
  IncentivePerformanceService,
  PeriodRequest,
  TeamRequest,
} from '@/features/incentives/monthly/contract'
import { addMonths, fiscalMonth, monthOf, type Company, type Employee } from '../../company'
import { ok, refuse, type Asker, type Handlers } from '../../server/handler'
import { sheetOf, storeWorkbook } from '../../server/workbooks'
import { earnerOf, goalKey, goalsOf, monthRowsOf, periodTotalOf, recordsOf } from './monthRecords'
import { employeeAskedFor, hasCode, teamOf } from './people'

const MEMBER_ROLES = ['TI', 'RSM']

/** The keys are no calendar months: this year's April is 1, and last year's -11. */
function monthsOf(company: Company, { From, To }: PeriodRequest) {
  const span = Array.from({ length: 24 }, (_, i) => addMonths(fiscalMonth(company, 4), i - 12))
  const months = span.filter(
    (month, i) => i - 11 >= parseInt(From) && i - 11 <= parseInt(To) && month <= monthOf(company.today),
  )
  return months.length ? months : refuse('Please choose months from last financial year up to this month.')
}

const ownRecord = ({ company, user }: Asker) =>
  recordsOf(earnerOf(company, user), [monthOf(company.today)])[0]!

const rowsOf = (company: Company, employee: Employee, request: PeriodRequest) =>
  monthRowsOf(earnerOf(company, employee), monthsOf(company, request))

function membersOf(context: Asker, request: TeamRequest) {
  const { Filter_Role, People = 'NA' } = request
  if (!MEMBER_ROLES.includes(Filter_Role)) refuse('Please choose the role TI or RSM.')
  const months = monthsOf(context.company, request)
  return teamOf(context, Filter_Role, request)
    .filter((member) => People === 'NA' || People.split(',').some((code) => hasCode(member, code)))
    .map((member) => {
      const earner = earnerOf(context.company, member)
      return { Employee_Code: member.code, ...earner.names, ...periodTotalOf(earner, months) }
    })
}

type SheetRow = IncentiveFigures & { Employee_Name: string; Region_Territory: string }

const COLUMNS: Record<string, (row: SheetRow) => string | number> = {
  Name: (row) => row.Employee_Name,
  'Region/Territory': (row) => row.Region_Territory,
  'Collection Target (lakhs)': (row) => row.Target_Collection,
  'Overall Collection (lakhs)': (row) => row.Actual_Collection,
  'Achieved %': (row) => row.AcheivedPercentage ?? '',
  'Add-on Collection (lakhs)': (row) => row.AI_Collection,
  'Overdue (lakhs)': (row) => row.OD,
  'Overall Incentive (₹)': (row) => row.Collection_Incentive,
  'Add-on Incentive (₹)': (row) => row.AI_Collection_Incentive,
  'OD Impact (₹)': (row) => row.ODImpact,
  'Total Incentive Earned (₹)': (row) => row.Total_Incentive,
}

export const monthlyIncentives: Handlers<IncentivePerformanceService> = {
  'IncentivePerformance/findAll': { actor: 'Employee_Code', answer: (_, context) => ok(ownRecord(context)) },

  'IncentivePerformance/SetIncentiveGoal': {
    actor: 'Employee_Code',
    answer({ Target_Collection }, { company, user }) {
      const goal = Number(Target_Collection)
      if (!Number.isFinite(goal) || goal <= 0) refuse('Your collection goal must be above 0.')
      goalsOf(company).set(goalKey(user, monthOf(company.today)), goal)
      return ok('Success')
    },
  },

  'IncentivePerformance/ResetIncentiveGoal': {
    actor: 'Employee_Code',
    answer(_, context) {
      goalsOf(context.company).delete(goalKey(context.user, monthOf(context.company.today)))
      return ok(ownRecord(context))
    },
  },

  'IncentivePerformance/GetMyPerformance': {
    actor: 'Employee_Code',
    answer: (request, { company, user }) => ok({ MyPerformanceArr: rowsOf(company, user, request) }),
  },

  'IncentivePerformance/GetMemberPerformance': {
    actor: 'Employee_Code',
    answer: (request, context) =>
      ok({
        MyPerformanceArr: rowsOf(context.company, employeeAskedFor(context, request.EmployeeId), request),
      }),
  },

  'IncentivePerformance/GetTeamPerformanceDetail': {
    actor: 'Employee_Code',
    answer: (request, context) =>
      ok({ Filter_Role: request.Filter_Role, MyTeamPerformanceArr: membersOf(context, request) }),
  },

  'IncentivePerformance/downloadFileMyPerformance': {
    actor: 'Employee_Code',
    async answer(request, context) {
      const rows = rowsOf(context.company, context.user, request)
      const sheet = sheetOf('My Performance', rows, { Month: (row) => row.Month, ...COLUMNS })
      return ok(await storeWorkbook(context, 'My_Incentive', sheet))
    },
  },

  'IncentivePerformance/downloadFileTeamPerformance': {
    actor: 'Employee_Code',
    async answer(request, context) {
      const members = membersOf(context, request)
      const sheet = sheetOf('Team Performance', members, {
        'Employee Code': (row) => row.Employee_Code,
        ...COLUMNS,
      })
      return ok(await storeWorkbook(context, 'Team_Incentive', sheet))
    },
  },

  'IncentivePerformance/GetPeople': {
    actor: null,
    answer(request, context) {
      const people = MEMBER_ROLES.flatMap((role) => teamOf(context, role, request))
      return ok({
        PeopleArr: people.map(({ code, name, role }) => ({ P_Id: code, P_Name: `${name} (${role})` })),
      })
    },
  },
}
