import { CRORE, formatAmount, formatNumber, formatPercent, toCurrencyFormate } from '@/core/money'
import { toneOf } from '@/ui/colours/colour'
import type { FigureColumn } from '@/ui/lists/figureGrid'
import type { Unit, ViewSettings } from '../contract'
import { UNIT_TEXT } from '../figures'
import type { Amounts, GridRow } from './rows'

export interface GridColumn extends FigureColumn<GridRow> {
  /** The figure itself, for a workbook. */
  figure: (row: GridRow) => number | undefined
  /** What it counts; a percentage has none. */
  unit?: 'quantity' | '₹'
}

const column =
  (format: (figure: number, row: GridRow) => string, unit?: GridColumn['unit']) =>
  (title: string, member: keyof Amounts | 'percentage'): GridColumn => ({
    title,
    unit,
    figure: (row) => row[member],
    text: (row) => (row[member] === undefined ? '–' : format(row[member], row)),
  })

/** From a crore on a figure is too long for a quarter of a phone's width. */
export const shortened = (figure: number) =>
  Math.abs(figure) < CRORE ? toCurrencyFormate(figure) : `${formatAmount(figure / CRORE)} Cr`

const quantity = column(
  (figure) => (Math.abs(figure) < 10_000 ? formatNumber : shortened)(figure),
  'quantity',
)
const rupees = column(shortened, '₹')
const percent = column((figure, row) => row.display_pct ?? formatPercent(figure))

/** One figure of a row shows the row's colour. */
const coloured = (plain: GridColumn): GridColumn => ({
  ...plain,
  tone: (row) => (row.percentage === undefined ? undefined : toneOf(row.colorType)),
})

const forecast = quantity('Forecast Qty', 'forecast')
const aopb = quantity('AOPB Qty', 'aopb')
const sales = quantity('LY Sales Qty', 'sales')
const value = rupees('Value On NRV', 'value')
const forecastValue = coloured(rupees('Forecast Value', 'value'))

export const COLUMNS = {
  ACHIEVE: [forecast, aopb, value, coloured(percent('FC vs AOPB %', 'percentage'))],
  GROWTH: [forecast, sales, value, coloured(percent('FC vs LY Sales %', 'percentage'))],
  ACHIEVE_VALUE: [forecast, aopb, forecastValue, rupees('AOPB Value', 'aopbValue')],
  GROWTH_VALUE: [forecast, sales, forecastValue, rupees('LY Sales Value', 'salesValue')],
  SPLIT: [
    quantity('Forecast Qty1', 'forecast1'),
    quantity('Forecast Qty2', 'forecast2'),
    quantity('Total', 'forecast'),
    coloured(value),
  ],
  COMPARISON: [
    quantity('Product FC Qty', 'productForecast'),
    quantity('SKU Rollup Qty', 'forecast'),
    rupees('Product FC Value', 'productValue'),
    coloured(rupees('SKU Rollup Value', 'value')),
  ],
}

export function productColumns({
  Value_Type,
  Quantity_Type,
}: Pick<ViewSettings, 'Value_Type' | 'Quantity_Type'>) {
  const against = Value_Type === 'GROWTH' ? 'GROWTH' : 'ACHIEVE'
  return COLUMNS[Quantity_Type === 'VALUE' ? (`${against}_VALUE` as const) : against]
}

export function skuColumns(view: Pick<ViewSettings, 'Value_Type' | 'Quantity_Type' | 'Product_Type'>) {
  const columns = productColumns(view)
  if (view.Quantity_Type === 'VALUE') return columns
  if (view.Value_Type === 'SPLIT') return COLUMNS.SPLIT
  if (view.Product_Type === 'COMPARISON') return COLUMNS.COMPARISON
  return view.Product_Type === 'PRODUCT' ? columns.with(0, { ...forecast, title: 'Product FC Qty' }) : columns
}

export const quantitiesCaption = (unit: Unit) => `Qty in ${UNIT_TEXT[unit]}`

/** For a table without a caption. */
export const titleWithUnit = ({ title, unit }: Pick<GridColumn, 'title' | 'unit'>, conversion: Unit) =>
  unit ? `${title} (${unit === 'quantity' ? UNIT_TEXT[conversion] : unit})` : title

export const unitsCaption = ({ Conversion_Type }: Pick<ViewSettings, 'Conversion_Type'>) =>
  `${quantitiesCaption(Conversion_Type)}, values in ₹`
