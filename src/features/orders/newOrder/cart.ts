import { Config } from '@/core/Config'
import { formatKgOrL, formatRupees, KG_OR_L, toNumber, wholePart } from '@/core/money'
import { Draft } from '@/core/service'
import {
  notBelow,
  numbersOnly,
  passed,
  refused,
  rule,
  wholeNumber,
  type NumberRule,
} from '@/ui/fields/numberRule'
import type { CustomersCart } from '../cartInHand'
import type { ProductLook } from '../catalogue'
import { typeOf } from '../lineKinds'
import type { NewOrderCartLine, NewOrderProductRow } from './contract'

export interface DomesticCart extends CustomersCart {
  Customer_Name: string
  Cart: NewOrderCartLine[]
}

export const emptyCart = (Customer_Code: string): DomesticCart => ({
  Customer_Code,
  Customer_Name: '',
  Cart: [],
  draft: new Draft(),
})

/** What a line takes from its product. */
export const figuresOf = (product: NewOrderProductRow) => ({
  product,
  Virtual_Depot_Code: product.Virtual_Depot_Code || 'NA',
  Price: product.Price,
  Current_Stock: product.Current_Stock,
  Near_Expiry: product.Near_Expiry ?? 0,
  Transit_Stock: product.Transit_Stock,
  Virtual_Depot_Stock: product.Virtual_Depot_Stock,
})

export const NOTHING_ENTERED = {
  Qty: '',
  Virtual_Depot_Qty: '',
  Total_Order_Qty: '',
  Delivery_Request_Date: '',
  Requestor_Remarks: '',
}

export const blankLine = (product: NewOrderProductRow): NewOrderCartLine => ({
  Request_Code: '',
  Material_Code: product.Material_Code,
  Material_Name: product.Material_Name,
  ...NOTHING_ENTERED,
  IsOpportunity: '0',
  ...figuresOf(product),
})

export const totalQuantity = (line: NewOrderCartLine) =>
  wholePart(line.Qty) + wholePart(line.Virtual_Depot_Qty)

/** What keeps a line from being confirmed, if anything does. */
export function lineProblem(line: NewOrderCartLine) {
  if (totalQuantity(line) <= 0) return 'Please Enter Order Quantity.'
  if (typeOf(line) === 1 && !line.Delivery_Request_Date) return 'Please Select Delivery Date.'
}

export const confirmedLine = (line: NewOrderCartLine): NewOrderCartLine => ({
  ...line,
  Qty: String(wholePart(line.Qty)),
  Total_Order_Qty: String(totalQuantity(line)),
  type: typeOf(line),
})

export const productLook = (product: NewOrderProductRow, overdue = 0): ProductLook => ({
  price: `${formatRupees(product.Price)} per ${KG_OR_L}`,
  details: `Stock ${formatKgOrL(product.Current_Stock)}`,
  // This order only marks what the Sales Order refuses.
  warning: overdue > 0 && product.PC_Code === Config.overdueAmountCategory ? 'Overdue' : undefined,
})

const NUMBERS_ONLY = 'Please Enter Numbers Only.'

/** A refused quantity falls back to "0" on a new line; on a line that is edited it is emptied. */
export const orderQtyRule = (fallback: '0' | '') =>
  rule(
    notBelow(0, 'Please Enter Positive Value.', fallback),
    numbersOnly(NUMBERS_ONLY, fallback),
    wholeNumber,
  )

const notAbove =
  (most: number, message: string): NumberRule =>
  (text) =>
    Number(text) > most ? refused(message) : passed(text)

export const virtualQtyRule = ({ Virtual_Depot_Stock }: Pick<NewOrderCartLine, 'Virtual_Depot_Stock'>) =>
  rule(
    notBelow(1, 'Value Must Be Greater Than Zero.'),
    numbersOnly(NUMBERS_ONLY),
    wholeNumber,
    notAbove(toNumber(Virtual_Depot_Stock), 'Virtual Order Qty Must Be Less Than Virtual Depot Stock.'),
  )
