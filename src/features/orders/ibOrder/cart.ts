import { getFixed, toNumber } from '@/core/money'
import type { Fault } from '@/ui/forms/description'
import { decimals, notBelow, numbersOnly, rule, wholeNumber } from '@/ui/fields/numberRule'
import type { ProductLook } from '../catalogue'
import { typeOf } from '../lineKinds'
import type { Currency, IBCartLine, IBProductLine } from './contract'
import {
  balanceFault,
  blankRow,
  carriedTotals,
  depotFault,
  dispatchRowsOf,
  entryOf,
  filledRows,
  filledSchedule,
  inputOf,
  placedOf,
  runningTotals,
  scheduleDraftOf,
  scheduleFault,
  submittedOf,
  undated,
  type RowInput,
} from './dispatch'
import { formatMoney, formatInUnitOf } from './order'
import { figuresOf, IMMEDIATE, isReleased, priceOf, rateOf, totalOf, unreleasedOf } from './rules'

const POSITIVE = 'Enter Positive Value And Should Be Greater Than Zero.'

const numbers = numbersOnly('Please Enter Numbers Only.')

export const rateRule = rule(notBelow(1, POSITIVE), numbers)

/** In dollars a unit may cost less than one. */
export const priceRule = rule(notBelow(0, POSITIVE), numbers, decimals(2))

export const quantityRule = ({ Material_UOM, IsUOMInt }: Pick<IBCartLine, 'Material_UOM' | 'IsUOMInt'>) =>
  Material_UOM ? rule(rateRule, Number(IsUOMInt) ? wholeNumber : decimals(2)) : rateRule

/** Rounded up, so that converting alone never takes it below the approved value. */
const listPriceOf = (product: IBProductLine, currency: Currency) =>
  (Math.ceil(Number(((toNumber(product.Price) * 100) / rateOf(currency)).toFixed(4))) / 100).toFixed(2)

export const productLook = (product: IBProductLine, currency: Currency): ProductLook => ({
  price: [formatMoney(listPriceOf(product, currency), currency), product.Material_UOM]
    .filter(Boolean)
    .join(' / '),
  details: `All depots ${formatInUnitOf(totalOf(product.DepotList, 'Depot_Stock'), product)} · ${product.Material_Code}`,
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
  line: IBCartLine & { Price: string }
  depot: string
  rows: RowInput[]
  /** As it was opened. Whatever the user leaves alone goes back like this. */
  opened: IBCartLine
}

const shownPriceOf = (line: IBCartLine) => String(line.Price ?? getFixed(priceOf(line)))

export function draftOf(line: IBCartLine): LineDraft {
  const entries = unreleasedOf(line.Order_Detail_List)
  const isFromOneDepot = typeOf(line) === 0 && entries.length === 1
  return {
    line: {
      ...line,
      Qty: String(line.Qty),
      Price: shownPriceOf(line),
      DispatchScheduleDetail: scheduleDraftOf(line),
    },
    depot: entries[0]?.Depot_Name ?? line.DepotList[0]?.Depot_Name ?? '',
    rows: isFromOneDepot || !entries.length ? [{ ...blankRow(), entry: entries[0] }] : entries.map(inputOf),
    opened: line,
  }
}

const openQuantityOf = (line: IBCartLine) => runningTotals(line, [], submittedOf(line)).Balance_Qty

function plannedInputs({ line, depot, rows }: LineDraft): RowInput[] {
  if (typeOf(line) === 1) return filledRows(rows)
  const shared = filledRows(undated(rows))
  if (shared.length) return shared
  const Item_Qty = String(openQuantityOf(line))
  return filledRows([{ ...blankRow(), Dispatch_Location: depot, Item_Qty, entry: rows[0]?.entry }])
}

export const draftTotals = (draft: LineDraft) =>
  runningTotals(draft.line, plannedInputs(draft), submittedOf(draft.line))

/** What keeps a line from being confirmed, if anything does. */
export function lineFault(draft: LineDraft): Fault | undefined {
  const { line } = draft
  const isOpportunity = typeOf(line) === 1
  const rows = isOpportunity ? draft.rows : undated(draft.rows)
  if (toNumber(line.Qty) <= 0) return { path: 'Qty', message: 'Please Enter Order Quantity.' }
  if (toNumber(line.Price) <= 0) return { path: 'Price', message: 'Please Enter Price.' }
  return (
    (isOpportunity ? scheduleFault(line) : undefined) ??
    depotFault(rows) ??
    balanceFault(draftTotals(draft), line, rows, 'Qty')
  )
}

const isRepriced = ({ line, opened }: LineDraft) => Number(line.Price) !== Number(shownPriceOf(opened))

const pricedLine = (draft: LineDraft) => ({
  ...draft.line,
  Price: isRepriced(draft) ? draft.line.Price : String(priceOf(draft.opened)),
})

export function draftFigures(draft: LineDraft, currency: Currency) {
  const { line, opened } = draft
  const figures = figuresOf(pricedLine(draft), currency)
  if (line.Approved_NRV != null) return figures
  // Without the approved value, the percentage that the service gave follows the price.
  const growth = isRepriced(draft) ? priceOf(line) / priceOf(opened) : 1
  return { ...figures, PriceVsApprovedNRV: getFixed(toNumber(opened.PriceVsApprovedNRV) * growth) }
}

export function confirmedLine(draft: LineDraft, currency: Currency): IBCartLine {
  const { opened } = draft
  const line = pricedLine(draft)
  const inputs = plannedInputs(draft)
  const ListData = dispatchRowsOf(inputs, line)
  const Order_Detail_List = [
    ...opened.Order_Detail_List.filter(isReleased),
    ...ListData.map((row, place) => ({ ...inputs[place]!.entry, ...entryOf(row) })),
  ]
  return {
    ...line,
    ...draftFigures(draft, currency),
    ...carriedTotals(line, placedOf({ ...line, Order_Detail_List })),
    Price: isRepriced(draft) ? line.Price : opened.Price,
    type: typeOf(line),
    Dispatch_Type:
      typeOf(line) === typeOf(opened) ? opened.Dispatch_Type : typeOf(line) === 1 ? 'Opportunity' : IMMEDIATE,
    DispatchScheduleDetail: filledSchedule(line.DispatchScheduleDetail),
    // A stored line that came without its rows is known by its entries alone.
    ListData: opened.Qty && !opened.ListData ? undefined : ListData,
    Order_Detail_List,
    Balance_Qty: openQuantityOf(line),
  }
}
