import { sumOf } from '@/core/lists'
import { isGiven, leadingNumber, wholePart, type Figure } from '@/core/money'
import type { EmployeeRow, MonthHierarchy, MonthRow, PointsRow, ProductRow } from './contract'

export const MONTH_WORDS = 'APR MAY JUNE JULY AUG SEPT OCT NOV DEC JAN FEB MAR'.split(' ')

/** A letter that sorts as the month does within the financial year. */
export const getMonthPosition = (word: string) =>
  'ABCDEFGHIJKL'[MONTH_WORDS.indexOf(word.toUpperCase())] ?? ''

export function achievedPercent(earned: number, target: number) {
  if (!target) return earned ? 100 : 0
  return Math.round((earned * 100) / target)
}

/** The service's own, which may carry its sign. A row that brings none has it worked out. */
export function percentOf({ AchievedPercentage, EarnedPoint, TargetPoint }: PointsRow) {
  const given = leadingNumber(AchievedPercentage)
  return isNaN(given) ? achievedPercent(wholePart(EarnedPoint), wholePart(TargetPoint)) : given
}

/** A row that is still being added to. */
interface Sum {
  EarnedPoint: number
  TargetPoint: number
}

const withPercent = <Row extends Sum>(row: Row) => ({
  ...row,
  AchievedPercentage: achievedPercent(row.EarnedPoint, row.TargetPoint),
})

export const totalOf = (rows: readonly PointsRow[]) =>
  withPercent({
    Name: 'Total',
    EarnedPoint: sumOf(rows, ({ EarnedPoint }) => wholePart(EarnedPoint)),
    TargetPoint: sumOf(rows, ({ TargetPoint }) => wholePart(TargetPoint)),
  })

/** A service may close a list with a total of its own, which must not count twice. */
export const withoutTotal = <Row extends PointsRow>(rows: readonly Row[]) =>
  rows.filter(({ Name }) => Name !== 'Total')

/** `takesRate`: a sum's rate is then that of the last row added to it. */
function productSums(start: readonly ProductRow[], others: readonly ProductRow[][], takesRate: boolean) {
  const sums = start.map((row) => ({
    EarnedPoint: wholePart(row.EarnedPoint),
    TargetPoint: wholePart(row.TargetPoint),
    NetSaleValue: wholePart(row.NetSaleValue),
    PointsPerLac: wholePart(row.PointsPerLac),
  }))
  const byName = new Map(start.map(({ Name }, position) => [Name, sums[position]!]))
  for (const rows of others) {
    for (const row of rows) {
      const sum = byName.get(row.Name)
      if (!sum) continue
      sum.EarnedPoint += wholePart(row.EarnedPoint)
      sum.TargetPoint += wholePart(row.TargetPoint)
      sum.NetSaleValue += wholePart(row.NetSaleValue)
      if (takesRate) sum.PointsPerLac = wholePart(row.PointsPerLac)
    }
  }
  return start.map((row, position) => withPercent({ ...row, ...sums[position]! }))
}

function monthSum(start: MonthRow, members: readonly EmployeeRow[]): MonthRow {
  const name = start.Name.toUpperCase()
  const months = members.flatMap(({ Month }) => Month.filter(({ Name }) => Name.toUpperCase() === name))
  return {
    ...totalOf([start, ...months]),
    Name: start.Name,
    // Added when the month is opened: the whole company's year is some hundred thousand product rows.
    get Product() {
      return productSums(
        start.Product,
        months.map(({ Product }) => Product),
        true,
      )
    },
  }
}

/** The team as one employee: the members added to the months and products that the service's total lists. */
export function teamTotal(start: MonthHierarchy, members: readonly EmployeeRow[]): EmployeeRow {
  const Month = withoutTotal(start.Month).map((month) => monthSum(month, members))
  return {
    ...totalOf(Month),
    Month,
    get MonthTotal() {
      const periods = members.map(({ MonthTotal }) => MonthTotal)
      return productSums(start.MonthTotal, periods, false)
    },
  }
}

const isReadable = (figure: Figure) => !isGiven(figure) || !isNaN(leadingNumber(figure))

/** Of one category's products. Unlike a team's, it counts as achieved in full wherever nothing was asked. */
export function categoryTotal(products: readonly ProductRow[]): ProductRow {
  const total = totalOf(products)
  const areReadable = products.every((row) => isReadable(row.EarnedPoint) && isReadable(row.TargetPoint))
  const percent = total.TargetPoint ? total.AchievedPercentage : 100
  return {
    ...total,
    AchievedPercentage: areReadable ? percent : 0,
    NetSaleValue: sumOf(products, ({ NetSaleValue }) => wholePart(NetSaleValue)),
    PointsPerLac: '',
  }
}
