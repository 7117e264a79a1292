import { formatNumber, toNumber } from '@/core/money'
import type { NumberRule } from '@/ui/fields/numberRule'
import type { ProductLook } from '../catalogue'
import { typeOf } from '../lineKinds'
import type { Currency, IBCartLine, IBProductLine } from './contract'
import {
  balanceProblem,
  blankRow,
  depotProblem,
  dispatchRowsOf,
  entryOf,
  filledSchedule,
  inputOf,
  runningTotals,
  scheduleDraftOf,
  scheduleProblem,
  undated,
  type RowInput,
} from './dispatch'
import { formatMoney } from './order'
import { figuresOf, IMMEDIATE, rateOf, totalOf } from './rules'

const POSITIVE = 'Enter Positive Value And Should Be Greater Than Zero.'

export const rateRule: NumberRule = {
  least: { value: 1, message: POSITIVE },
  notANumber: { message: 'Please Enter Numbers Only.' },
}

/** In dollars a unit may cost less than one. */
export const priceRule: NumberRule = { ...rateRule, decimals: 2, least: { value: 0, message: POSITIVE } }

export const quantityRule = (line: Pick<IBCartLine, 'Material_UOM' | 'IsUOMInt'>): NumberRule =>
  line.Material_UOM ? { ...rateRule, decimals: Number(line.IsUOMInt) ? 0 : 2 } : rateRule

/** Rounded up, so that converting alone never takes it below the approved value. */
const listPriceOf = (product: IBProductLine, currency: Currency) =>
  (Math.ceil(Number(((toNumber(product.Price) * 100) / rateOf(currency)).toFixed(4))) / 100).toFixed(2)

export const productLook = (product: IBProductLine, currency: Currency): ProductLook => ({
  price: `${formatMoney(listPriceOf(product, currency), currency)}/${product.Material_UOM}`,
  details: `Stock ${formatNumber(totalOf(product.DepotList, 'Depot_Stock'))} · ${product.Material_Code}`,
})

export const blankLine = (product: IBProductLine, currency: Currency): IBCartLine => ({
  Request_Code: '',
  Material_Code: product.Material_Code,
  Material_Name: product.Material_Name,
  Material_UOM: product.Material_UOM,
  IsUOMInt: product.IsUOMInt,
  Approved_NRV: product.Approved_NRV,
  DepotList: product.DepotList,
  Qty: '',
  Price: listPriceOf(product, currency),
  Total_Order_Price: 0,
  PriceVsApprovedNRV: 0,
  Delivery_Request_Date: '',
  Requestor_Remarks: '',
  Dispatch_Type: IMMEDIATE,
  IsOpportunity: '0',
  DispatchScheduleDetail: [],
  Order_Detail_List: [],
  Balance_Qty: 0,
  Is_Short_Closed: 0,
})

/** A line while it is filled in. An immediate line without rows goes whole from `depot`. */
export interface LineDraft {
  line: IBCartLine
  depot: string
  rows: RowInput[]
}

export function draftOf(line: IBCartLine): LineDraft {
  const entries = line.Order_Detail_List
  const isFromOneDepot = typeOf(line) === 0 && entries.length === 1
  return {
    line: {
      ...line,
      Qty: String(line.Qty),
      Price: String(line.Price),
      DispatchScheduleDetail: scheduleDraftOf(line),
    },
    depot: entries[0]?.Depot_Name ?? line.DepotList[0]?.Depot_Name ?? '',
    rows: isFromOneDepot || !entries.length ? [blankRow()] : entries.map(inputOf),
  }
}

export function plannedRows({ line, depot, rows }: LineDraft) {
  if (typeOf(line) === 1) return dispatchRowsOf(rows, line)
  const shared = dispatchRowsOf(undated(rows), line)
  if (shared.length) return shared
  return dispatchRowsOf([{ ...blankRow(), Dispatch_Location: depot, Item_Qty: line.Qty }], line)
}

/** What keeps a line from being confirmed, if anything does. */
export function lineProblem(draft: LineDraft) {
  const { line } = draft
  if (toNumber(line.Qty) <= 0) return 'Please Enter Order Quantity.'
  if (toNumber(line.Price) <= 0) return 'Please Enter Price.'
  const rows = plannedRows(draft)
  return (
    (typeOf(line) === 1 ? scheduleProblem(line) : undefined) ??
    depotProblem(rows) ??
    balanceProblem(runningTotals(line, rows), line)
  )
}

export function confirmedLine(draft: LineDraft, currency: Currency): IBCartLine {
  const { line } = draft
  const ListData = plannedRows(draft)
  return {
    ...line,
    ...figuresOf(line, currency),
    type: typeOf(line),
    Dispatch_Type: typeOf(line) === 1 ? 'Opportunity' : IMMEDIATE,
    DispatchScheduleDetail: filledSchedule(line.DispatchScheduleDetail),
    ListData,
    Order_Detail_List: ListData.map(entryOf),
    Balance_Qty: line.Qty,
  }
}
