// From the lines of a reply to the rows of the figure grid, for the month in view. The lines stay as they are.
import { isBareNumber, readNumber, roundAsShown, toNumber, type Figure, withoutNoise } from '@/core/money'
import { byName } from '@/core/text'
import type { Colour } from '@/ui/colours/colour'
import type { FigureRow } from '@/ui/lists/figureGrid'
import type { PlannedLine, PlannedProductLine, PlannedSkuLine, ViewSettings } from '../contract'
import {
  PLAN_EDGES,
  getAOPBPercentage,
  getSalesPercentage,
  hasCases,
  isEmpty,
  isSet,
  planRprMark,
  rprMark,
  valueOnNrv,
  wholeCases,
  type ColourEdges,
} from '../figures'

const QUANTITIES = ['forecast', 'forecast1', 'forecast2', 'aopb', 'sales', 'productForecast'] as const
const AMOUNTS = [...QUANTITIES, 'value', 'aopbValue', 'salesValue', 'productValue'] as const

/** What is absent has not been forecast, or can't be told. */
export type Amounts = Partial<Record<(typeof AMOUNTS)[number], number>>

export interface GridRow extends FigureRow, Amounts {
  /** The forecast against the budget, or its growth over last year, as the view has it. */
  percentage?: number
  /** The same, where it has a form of its own. */
  display_pct?: string
  colorType: Colour
}

type Unjudged = FigureRow & Amounts

const entered = (quantity: Figure) => (isEmpty(quantity) ? undefined : toNumber(quantity))

const plus = (a?: number, b?: number) => (a === undefined ? b : b === undefined ? a : a + b)

export function sumOfAmounts(rows: readonly Amounts[]): Amounts {
  const sum: Amounts = {}
  for (const row of rows) for (const name of AMOUNTS) sum[name] = plus(sum[name], row[name])
  return sum
}

export function judged<Row extends Unjudged>(
  row: Row,
  { Value_Type }: Pick<ViewSettings, 'Value_Type'>,
  edges: ColourEdges = PLAN_EDGES,
): Row & GridRow {
  const { forecast } = row
  const against = Value_Type === 'GROWTH' ? 'sales' : 'aopb'
  const reference = row[against]
  if (forecast === undefined || reference === undefined) return { ...row, colorType: 'Red' }
  const { percentages = { aopb: getAOPBPercentage, sales: getSalesPercentage } } = edges
  const figure = percentages[against](forecast, reference)
  return withPercentage(row, figure, edges[against])
}

export function withPercentage<Row extends Unjudged>(
  row: Row,
  figure: Figure | null | undefined,
  colourOf: (percentage: number) => Colour,
): Row & GridRow {
  if (isEmpty(figure)) return { ...row, colorType: 'Red' }
  // As it is shown, so that no colour contradicts its figure.
  const percentage = roundAsShown(readNumber(figure))
  const isShort = typeof figure === 'string' && isBareNumber(figure) && !/\.\d{3}/.test(figure)
  return {
    ...row,
    percentage,
    colorType: colourOf(percentage),
    ...(isShort && { display_pct: `${figure}%` }),
  }
}

/** Without a percentage: it has only the budget of the rows, and a place's own is that of all its products. */
export const totalOf = (display_Name: string, rows: readonly Amounts[]): GridRow => ({
  display_Name,
  ...sumOfAmounts(rows),
  colorType: 'Red',
})

/** The percentage stays that of the kilograms or litres, which no rounding has touched. */
export function inCases<Row extends GridRow>(row: Row, factor: Figure): Row {
  const converted = { ...row }
  for (const name of QUANTITIES) {
    const quantity = row[name]
    converted[name] = quantity !== undefined && hasCases(factor) ? wholeCases(quantity, factor) : undefined
  }
  converted.forecast = plus(converted.forecast1, converted.forecast2) ?? converted.forecast
  return converted
}

function figuresOf(
  line: PlannedLine,
  month: ViewSettings['Month_Type'],
  forecast: number | undefined,
  markOf: typeof rprMark,
) {
  return {
    forecast,
    value: valueOnNrv(line[`${month}Price`], forecast ?? ''),
    aopb: toNumber(line[`${month}AOPB_Qty`]),
    sales: toNumber(line[`${month}Sales_Qty`]),
    aopbValue: toNumber(line[`${month}AOPB_Value`]),
    salesValue: toNumber(line[`${month}LY_Sales_Value`]),
    mark: markOf(line[`${month}Is_RPR`], line[`${month}RPR_Color_Code`]),
  }
}

const productName = (line: PlannedLine) => line.Product_Name ?? line.Product_Code
const categoryName = (line: PlannedLine) => line.Category_Name ?? line.Category_Code ?? 'No category'

const productRow = (line: PlannedProductLine, { Month_Type }: ViewSettings): Unjudged => ({
  code: line.Product_Code,
  display_Name: productName(line),
  ...figuresOf(line, Month_Type, entered(line[`${Month_Type}Forecast_Qty`]), planRprMark),
})

export function skuRow(
  line: PlannedSkuLine,
  { Month_Type }: Pick<ViewSettings, 'Month_Type'>,
  markOf = rprMark,
): Unjudged {
  const name = { code: line.Material_Code, display_Name: line.Material_Name ?? line.Material_Code }
  if (Month_Type === 'NN') return { ...name, ...figuresOf(line, 'NN', entered(line.NNForecast_Qty), markOf) }
  const [forecast1, forecast2] = [entered(line.NForecast_Qty1), entered(line.NForecast_Qty2)]
  const forecast = plus(forecast1, forecast2)
  const figures = figuresOf(line, 'N', forecast && withoutNoise(forecast), markOf)
  return { ...name, forecast1, forecast2, ...figures }
}

/** PLANNER shows what is planned; OVERALL also what has a budget, or had sales, in one of the two months. */
function isVisible(line: PlannedLine, { Default_Type, Value_Type, filterLOB }: ViewSettings) {
  if (filterLOB !== 'NA' && (line.LOB_Code ?? filterLOB) !== filterLOB) return false
  if (isSet(line.Is_Forecasted)) return true
  if (Default_Type === 'INDIVIDUAL' || !isSet(line.Is_Overall ?? true)) return false
  const reference = Value_Type === 'ACHIEVE' ? 'AOPB_Qty' : 'Sales_Qty'
  return toNumber(line[`N${reference}`]) > 0 || toNumber(line[`NN${reference}`]) > 0
}

/** A sum stands for no single product or SKU, so it has no tick box. */
function summed<Line extends PlannedLine>(
  lines: readonly Line[],
  by: 'PRODUCT' | 'CATEGORY',
  amountsOf: (line: Line) => Amounts,
): Unjudged[] {
  const groups = new Map<string | null | undefined, Line[]>()
  for (const line of lines) {
    const key = by === 'PRODUCT' ? line.Product_Code : line.Category_Code
    if (!groups.get(key)?.push(line)) groups.set(key, [line])
  }
  return [...groups.values()].map((group) => ({
    display_Name: (by === 'PRODUCT' ? productName : categoryName)(group[0]!),
    ...sumOfAmounts(group.map(amountsOf)),
  }))
}

export const sortedByName = <Row extends FigureRow>(rows: Row[]) =>
  rows.sort((a, b) => byName.compare(a.display_Name, b.display_Name))

export function productRows(lines: readonly PlannedProductLine[], view: ViewSettings): GridRow[] {
  const visible = lines.filter((line) => isVisible(line, view))
  const rowOf = (line: PlannedProductLine) => productRow(line, view)
  const rows = view.Product_Type === 'CATEGORY' ? summed(visible, 'CATEGORY', rowOf) : visible.map(rowOf)
  return sortedByName(rows.map((row) => judged(row, view)))
}

/** The products' own lines are needed only for the comparison. */
export function skuRows(
  lines: readonly PlannedSkuLine[],
  products: readonly PlannedProductLine[],
  view: ViewSettings,
  { edges, markOf }: { edges?: ColourEdges; markOf?: typeof rprMark } = {},
): GridRow[] {
  const visible = lines.filter((line) => isVisible(line, view))
  if (view.Product_Type === 'SKU') {
    return sortedByName(
      visible.map((line) => {
        const row = judged(skuRow(line, view, markOf), view, edges)
        return view.Conversion_Type === 'CASES' ? inCases(row, line.Conversion_Factor) : row
      }),
    )
  }

  function amountsOf(line: PlannedSkuLine | PlannedProductLine): Amounts {
    if ('Material_Code' in line) return skuRow(line, view)
    const { forecast, value } = productRow(line, view)
    return { productForecast: forecast, productValue: value }
  }
  const compared = view.Product_Type === 'COMPARISON' ? products.filter((line) => isVisible(line, view)) : []
  const by = view.Product_Type === 'CATEGORY' ? 'CATEGORY' : 'PRODUCT'
  return sortedByName(summed([...visible, ...compared], by, amountsOf).map((row) => judged(row, view, edges)))
}
