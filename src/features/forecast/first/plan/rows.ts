// From the two answers to what the plan's tabs show.
import { sumOf } from '@/core/lists'
import { toNumber } from '@/core/money'
import { storedTexts } from '@/core/text'
import type { OfferedSku, ProductWithSkus } from '../../contract'
import { isSet, rprMark } from '../../figures'
import { COLUMNS, type GridColumn } from '../../grid/columns'
import { sortedByName, withPercentage, type GridRow } from '../../grid/rows'
import type { PlannedRow, PlannedView, Unplanned, UnplannedSku } from '../contract'
import { FIXED_EDGES, outlookOf } from '../figures'

export interface OutlookRow extends GridRow {
  outlook: ReturnType<typeof outlookOf>
}

function rowOf(row: PlannedRow, { Product_Type, Achieve_Growth }: PlannedView): OutlookRow {
  const figures = {
    code: Product_Type === 'SKU' ? row.Product_Code : undefined,
    display_Name: row.Product_Name,
    mark: rprMark(row.Is_RPR ?? row.RPR_Product_Color_Code != null, row.RPR_Product_Color_Code),
    forecast: toNumber(row.Forecast_Qty),
    aopb: toNumber(row.Aopb_Qty),
    sales: toNumber(row.Sales_Qty),
    outlook: outlookOf(row.Sales_Outlook),
  }
  return Achieve_Growth === 'GROWTH'
    ? withPercentage(figures, row.Sales_Percent, FIXED_EDGES.sales)
    : withPercentage(figures, row.AOPB_Percent, FIXED_EDGES.aopb)
}

export const plannedRows = (rows: readonly PlannedRow[], view: PlannedView) =>
  sortedByName(rows.map((row) => rowOf(row, view)))

export const figureColumns = ({ Achieve_Growth }: PlannedView): GridColumn[] =>
  COLUMNS[Achieve_Growth].filter(({ title }) => title !== 'Value On NRV')

export const plannedColumns = (view: PlannedView) => [
  ...figureColumns(view),
  { title: 'Outlook', isWord: true, text: ({ outlook }: OutlookRow) => outlook.text },
]

const offeredSku = (sku: UnplannedSku, Category: string): OfferedSku => ({
  Material_Code: sku.Material_Code,
  Material_Name: sku.Material_Name ?? sku.Material_Code,
  Category,
  AOPB_Qty: sku.Aopb_Qty,
  Is_RPR: isSet(sku.Material_Is_RMR),
  RPR_Color_Code: sku.RPR_Color_Code,
  Is_Scheme: sku.Material_Scheme_Array.length > 0,
  Scheme: sku.Material_Scheme_Array,
  Is_Planned: false,
})

/** A product bears a marker when one of its SKUs does. */
export const offeredProducts = ({ Products }: Unplanned): ProductWithSkus[] =>
  Products.map((product) => {
    const named = storedTexts({ Product_Code: '', Product_Name: '', Category: '' }, product)
    const skus = product.Materials.map((sku) => offeredSku(sku, named.Category))
    return {
      ...named,
      Material_List: skus,
      Forecast_Qty: '',
      Is_Planned: false,
      Scheme: [],
      AOPB_Qty: sumOf(skus, ({ AOPB_Qty }) => toNumber(AOPB_Qty)),
      Is_RPR: skus.some(({ Is_RPR }) => Is_RPR),
      Is_Scheme: skus.some(({ Is_Scheme }) => Is_Scheme),
    }
  })
