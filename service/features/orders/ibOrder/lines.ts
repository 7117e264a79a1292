// The lines of an IB/EX order and their depot entries: what is taken from a request, and what is shown of them.
import { isDateText } from '../../../server/dates'
import { getFixed } from '@/core/money'
import { IB_LOBS } from '@/core/roles'
import type {
  Currency,
  DepotEntry,
  IBCartLine,
  IBProductLine,
  ScheduleEntry,
} from '@/features/orders/ibOrder/contract'
import { carriedTotals } from '@/features/orders/ibOrder/dispatch'
import {
  figuresOf,
  IMMEDIATE,
  isOpen,
  priceOf,
  standingEntries,
  takenEntries,
  totalOf,
  valueOf,
} from '@/features/orders/ibOrder/rules'
import { priceAt, type Company, type Customer, type Depot, type Material } from '../../../company'
import { refuse, type Received } from '../../../server/handler'
import { productRow } from '../../sync/masterRows'
import { stockAt } from '../common'
import { depotsFor } from '../depots'
import type { ErpOrder } from '../erp'

/**
 * Any field may be absent: `checkedEntry` turns a missing depot or date into an empty text and
 * refuses a missing quantity.
 */
export type WishedEntry = Partial<Pick<Received<DepotEntry>, 'Depot_Name' | 'Dispatch_Date' | 'Item_Qty'>>
export type WishedLine = Partial<Omit<Received<IBCartLine>, 'Order_Detail_List'>> & {
  Order_Detail_List?: WishedEntry[]
}

export interface Line {
  number: number
  product: IBProductLine
  Qty: string
  Price: string
  remarks: string
  isOpportunity: boolean
  schedule: ScheduleEntry[]
  entries: DepotEntry[]
  isShortClosed: boolean
  /** One for each entry that was sent to the ERP. */
  erp: ErpOrder[]
}

const LARGEST_FIGURE = 1_000_000
/** Of the list price. */
const APPROVED_SHARE = 0.95

/**
 * One counter for the whole module, and the source of `Mat_UID`. It rises as soon as an entry is
 * checked, so an order refused later leaves a gap, and it starts from zero again when the module
 * is loaded anew.
 */
let lastEntry = 0

/** With today's stock. */
export const depotListOf = (depots: readonly Depot[], materialCode: string) =>
  depots.map((depot) => ({ Depot_Name: depot.title, Depot_Stock: stockAt(depot, materialCode) }))

/**
 * The depots are looked up once and shared by all products. A material outside `IB_LOBS` is left
 * out whatever `isWanted` says, and `checkedLines` relies on that to refuse it.
 */
export function listedProducts(
  company: Company,
  customer: Customer,
  isWanted: (material: Material) => boolean,
) {
  const depots = depotsFor(company, customer)
  return [...company.materials.values()]
    .filter((material) => IB_LOBS.includes(material.lob) && isWanted(material))
    .map((material): IBProductLine => ({
      ...productRow(material),
      Material_UOM: material.unit,
      IsUOMInt: Number(material.unit === 'KG'),
      Price: priceAt(customer.depot, material),
      Approved_NRV: getFixed(material.listPrice * APPROVED_SHARE),
      DepotList: depotListOf(depots, material.code),
    }))
}

/**
 * Turns a request's text into plain figure text, or refuses it. Missing or wordy input becomes NaN
 * and an empty text becomes 0, and neither is above zero. The rounding test catches surplus
 * decimals: with `decimals` 2, 2.345 is refused, while "2.50" comes back as "2.5".
 */
function checkedFigure(text: unknown, decimals: number, what: string) {
  const figure = Number(text)
  const isSound = figure > 0 && figure <= LARGEST_FIGURE && getFixed(figure, decimals) === figure
  return isSound ? String(figure) : refuse(`The ${what} is not valid.`)
}

/**
 * Whole numbers for a product flagged `IsUOMInt`, as `listedProducts` does for the unit KG: 1.5 is
 * refused there, but fits a product in another unit.
 */
const checkedQuantity = (text: unknown, { IsUOMInt, Material_Name }: IBProductLine) =>
  checkedFigure(text, IsUOMInt ? 0 : 2, `quantity of ${Material_Name}`)

export function checkedSchedule(
  { product, Qty, isOpportunity }: Line,
  wished: WishedLine['DispatchScheduleDetail'],
) {
  // A schedule sent with an ordinary line is dropped without a word. For an opportunity a missing
  // one is refused, though the list may be empty.
  if (!isOpportunity) return []
  const name = product.Material_Name
  const schedule = (wished ?? refuse(`${name} has no dispatch schedule.`)).map(({ Dispatch_Date, Qty }) => ({
    Dispatch_Date: isDateText(Dispatch_Date) ? Dispatch_Date : refuse(`A schedule of ${name} has no date.`),
    Qty: checkedQuantity(Qty, product),
  }))
  // The schedule may cover less than the line but not more: 200 and 400 fit a quantity of 600, 300
  // and 400 do not.
  return totalOf(schedule, 'Qty') > Number(Qty)
    ? refuse(`More of ${name} is scheduled than ordered.`)
    : schedule
}

/**
 * Builds a fresh, unsent entry, whose ERP fields `release` fills in later. The line needs its
 * checked `Price` by now, since `Item_Value` is worked out from it.
 */
function checkedEntry(
  { product, Price, isOpportunity }: Line,
  wish: WishedEntry,
  isSplit: boolean,
): DepotEntry {
  const { Depot_Name = '', Dispatch_Date = '' } = wish
  const name = product.Material_Name
  // A missing date and `IMMEDIATE` both mean dispatch at once. Any other text has to be a real
  // date, and only an opportunity line may have one.
  const isScheduled = ![IMMEDIATE, ''].includes(Dispatch_Date)
  if (!product.DepotList.some((depot) => depot.Depot_Name === Depot_Name))
    refuse(`${name} is not dispatched from "${Depot_Name}".`)
  if (isScheduled && !(isOpportunity && isDateText(Dispatch_Date)))
    refuse(`A dispatch date of ${name} is not valid.`)

  const Item_Qty = checkedQuantity(wish.Item_Qty, product)
  return {
    Item_Qty,
    Item_Value: valueOf(Item_Qty, Price),
    Dispatch_Date: isScheduled ? Dispatch_Date : IMMEDIATE,
    Depot_Name,
    Sap_Info: '',
    IsSplited: Number(isSplit),
    IsOpportunity: Number(isScheduled),
    Mat_UID: String(++lastEntry),
    Is_Detail: 1,
    Is_SendToSap: 0,
    Overall_Status: '0',
  }
}

/** The line's entries, were the wished ones added to those that are kept. */
export function plannedEntries(line: Line, kept: DepotEntry[], wishes: WishedEntry[] = [], isSplit = false) {
  const entries = [...kept, ...wishes.map((wish) => checkedEntry(line, wish, isSplit))]
  const planned = totalOf(standingEntries(entries), 'Item_Qty')
  // An ordinary line has to be dispatched in full: a quantity of 500 needs, say, 300 and 200, and
  // no entries at all are refused. An opportunity of 600 may have just 200 planned, or nothing
  // yet.
  const fits = line.isOpportunity ? planned <= Number(line.Qty) : planned === Number(line.Qty)
  return fits ? entries : refuse(`The dispatches of ${line.product.Material_Name} don't fit its quantity.`)
}

/** The price is the seller's to offer, and the approvers' to judge. Every value is worked out here. */
export function checkedLines(company: Company, customer: Customer, cart: WishedLine[] | undefined): Line[] {
  if (!Array.isArray(cart)) refuse('The order has no products.')
  return cart.map((wish, index) => {
    const [product] = listedProducts(company, customer, ({ code }) => code === wish.Material_Code)
    if (!product) refuse(`Product ${wish.Material_Code} is not sold to this customer.`)
    // Checked before the price, because `priceOf` gets this `Qty` when the request names no price.
    const Qty = checkedQuantity(wish.Qty, product)
    // A line that was read without its price goes back without it.
    const price = wish.Price ?? getFixed(priceOf({ ...wish, Qty }))
    const line: Line = {
      number: index + 1,
      product,
      Qty,
      Price: checkedFigure(price, 2, `price of ${product.Material_Name}`),
      remarks: String(wish.Requestor_Remarks ?? ''),
      isOpportunity: wish.IsOpportunity === '1',
      schedule: [],
      entries: [],
      isShortClosed: false,
      erp: [],
    }
    // These two steps read the checked quantity, price and opportunity flag from `line`, so it is
    // first built with empty lists.
    line.schedule = checkedSchedule(line, wish.DispatchScheduleDetail)
    line.entries = plannedEntries(line, [], wish.Order_Detail_List)
    return line
  })
}

/**
 * Works out balance, totals and status anew from the entries at each call, so nothing here has to
 * be kept in step when `release` changes an entry.
 */
export function cartLineOf(line: Line, Request_Code: string, currency: Currency): IBCartLine {
  const { product, Qty, Price, entries, isOpportunity, isShortClosed } = line
  const taken = takenEntries(entries)
  // Of 600 ordered with 200 taken, 400 remain.
  const balance = {
    Balance_Qty: getFixed(Number(Qty) - totalOf(taken, 'Item_Qty')),
    Is_Short_Closed: Number(isShortClosed),
  }
  // A refusal stands until the line is supplied in another way, or given up.
  const refused = isOpen(balance)
    ? entries.findLast(({ Overall_Status }) => Overall_Status === '6')
    : undefined
  const figures = figuresOf({ ...product, Qty, Price }, currency)
  return {
    ...product,
    ...figures,
    ...carriedTotals({ ...figures, Qty, Price }, standingEntries(entries)),
    ...balance,
    Request_Code,
    Line_No: line.number,
    Qty,
    Price,
    Delivery_Request_Date: '',
    Requestor_Remarks: line.remarks,
    Dispatch_Type: isOpportunity ? 'Opportunity' : IMMEDIATE,
    IsOpportunity: isOpportunity ? '1' : '0',
    DispatchScheduleDetail: line.schedule,
    Order_Detail_List: entries,
    Submitted_Records: taken.map(({ Sap_SO, Depot_Name, Item_Qty, Item_Value }) => ({
      Sap_SO: Sap_SO ?? '',
      Dispatch_Location: Depot_Name,
      Item_Qty,
      Item_Value,
    })),
    Overall_Status: refused ? '6' : isOpen(balance) ? '1' : '2',
    Order_Status: taken.length ? (isOpen(balance) ? 'Open' : 'Completed') : '',
    Sales_So_Number: taken.map(({ Sap_SO }) => Sap_SO).join(', '),
    Bill_Doc_No: line.erp.flatMap(({ invoice }) => invoice?.number ?? []).join(', '),
    SAP_REMARKS: refused?.Sap_Info ?? '',
  }
}
