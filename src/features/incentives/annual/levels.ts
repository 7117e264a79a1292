import { formatNumber, formatPercent, wholePart } from '@/core/money'
import { userLevel } from '@/core/user'
import type { Column } from '@/ui/lists/column'
import type { EmployeeRow, MonthHierarchy, MonthRow, PointsRow, ProductRow, RoleLevel } from './contract'
import { getMonthPosition, percentOf, teamTotal, totalOf, withoutTotal } from './earnings'

export type LevelRow = EmployeeRow | MonthRow | PointsRow

/** What an earnings table shows at one step of its trail. */
export interface Level {
  kind: 'employees' | 'months' | 'products'
  crumb: string
  rows: LevelRow[]
  total: LevelRow
}

export function employeeLevel(start: MonthHierarchy, employees: readonly EmployeeRow[]): Level {
  const rows = withoutTotal(employees)
  return { kind: 'employees', crumb: 'Employees', rows, total: teamTotal(start, rows) }
}

export function monthLevel(crumb: string, { Month, MonthTotal }: MonthHierarchy): Level {
  const rows = withoutTotal(Month)
  return { kind: 'months', crumb, rows, total: { ...totalOf(rows), Product: MonthTotal } }
}

/** Of a month; for the months' Total, those of the whole period. */
export const productsOf = (row: LevelRow): ProductRow[] => ('Product' in row ? withoutTotal(row.Product) : [])

export function levelBelow(row: LevelRow): Level {
  if ('Month' in row) return monthLevel(row.Name, row)
  const rows = productsOf(row)
  return { kind: 'products', crumb: row.Name, rows, total: totalOf(rows) }
}

export const nameColumn = (title: string): Column<LevelRow> => ({
  key: 'Name',
  title,
  sortValue: (row) => ('Product' in row ? getMonthPosition(row.Name) : row.Name),
})

export const wholeColumn = <Key extends string>(
  key: Key,
  title: string,
): Column<Record<Key, number | string>> => ({
  key,
  title,
  isFigure: true,
  text: (row) => (row[key] === '' ? '' : formatNumber(wholePart(row[key]))),
  sortValue: (row) => wholePart(row[key]),
})

export const PERCENT_COLUMN: Column<PointsRow> = {
  key: 'AchievedPercentage',
  title: 'Achvd %',
  isFigure: true,
  text: (row) => formatPercent(percentOf(row)),
  sortValue: percentOf,
}

/** The first below the user's own: further down, a whole company's earnings take a slow line half a minute. */
export function firstRoleLevel(): RoleLevel {
  const own = userLevel()
  if (own === 'All') return 'ZM'
  return own === 'Zone' ? 'RSM' : 'TI'
}

/** Only the levels below his own are open to a manager. */
export const roleLevelsFor = (role: string) =>
  [
    { key: 'TI', text: 'Individual' },
    { key: 'RSM', text: 'Manager', disabled: role === 'RSM' },
    { key: 'ZM', text: 'Head', disabled: role === 'RSM' || role === 'ZM' },
  ] as const
