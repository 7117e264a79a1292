import { sumOf } from '@/core/lists'
import { toNumber, type Figure } from '@/core/money'
import type { Column } from '@/ui/lists/column'
import type { ForecastReportRow } from '../contract'

/** Groups the digits in the Indian manner, and leaves the fraction as it is. */
export const currencyFormat = (amount: Figure) =>
  String(amount).replace(
    /^(-?)(\d+)(\d{3})(?=\.|$)/,
    (_, sign, head: string, tail) => `${sign}${head.replace(/\B(?=(\d\d)+$)/g, ',')},${tail}`,
  )

export function columnsOf(rows: ForecastReportRow[], divider: string): Column<ForecastReportRow>[] {
  const quantity = (figure: number) => String(Math.round(figure))
  const figures = (key: keyof ForecastReportRow, title: string, written = quantity) => ({
    key,
    title,
    isFigure: true,
    text: (row: ForecastReportRow) => currencyFormat(written(toNumber(row[key]))),
    total: currencyFormat(written(sumOf(rows, (row) => toNumber(row[key])))),
  })
  return [
    { key: 'Product_Name', title: 'Product', total: 'Total' },
    figures('Forecast_Qty', 'Forecast (kg / L)'),
    figures('Adhoc_Qty', 'Adhoc (kg / L)'),
    figures('Value', 'Value', (rupees) => (rupees / Number(divider)).toFixed(2)),
  ]
}
