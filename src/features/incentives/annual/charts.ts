import { toNumber, wholePart } from '@/core/money'
import type { PointsRow, ProductRate } from './contract'

const title = { text: 'Incentive Earned' }

export function monthChart(months: readonly PointsRow[]) {
  const pointsOf = (figure: 'TargetPoint' | 'EarnedPoint') =>
    months.map((month) => ({ label: month.Name, y: toNumber(month[figure]) }))
  return {
    title,
    data: [
      { legendText: 'Target Point', color: 'blue', dataPoints: pointsOf('TargetPoint') },
      { legendText: 'Earned Points', color: 'yellow', dataPoints: pointsOf('EarnedPoint') },
    ],
  }
}

export function rateChart(rates: readonly ProductRate[]) {
  const dataPoints = rates.map(({ Product, PointsPerLac }) => ({
    label: Product,
    y: wholePart(PointsPerLac),
  }))
  return { title, data: [{ legendText: 'Points', color: 'blue', dataPoints }] }
}
