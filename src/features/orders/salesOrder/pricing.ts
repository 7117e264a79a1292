// What the screens and the back end must reckon alike, so that an order has one total everywhere.
import { sumOf } from '@/core/lists'
import { isGiven, toNumber, type Figure } from '@/core/money'
import type { DiscountRecord, StoredLine, TSProduct } from './contract'

export const DISCOUNT_LEVELS = [1, 2, 3, 4, 5, 6]

function levelDiscount(unit: string, amount: number, price: number) {
  if (unit === '%') return (amount * price) / 100
  return unit.toUpperCase() === 'INR' ? amount : 0
}

/**
 * The rupees off one unit, and the number of levels in use. Every percentage is one of the full price.
 * `sign` is -1 for the levels of a stored order.
 */
export function calcDiscount(record: DiscountRecord | undefined, price: number, sign: 1 | -1 = 1) {
  const used = DISCOUNT_LEVELS.filter((level) => record?.[`discDesp${level}`])
  const totalDiscount = sumOf(used, (level) =>
    levelDiscount(record?.[`discUnit${level}`] ?? '', sign * toNumber(record?.[`discAmt${level}`]), price),
  )
  return { totalDiscount, number: used.length }
}

/** `price` and `discount` are those of one unit. */
export interface Priced {
  qty: number
  price: number
  discount: number
  gstPerc: number
}

export function pricedProduct(product: TSProduct, qty: number): Priced {
  const price = toNumber(product.sProductPrice)
  const discount = calcDiscount(product.discountData?.[0], price).totalDiscount
  return { qty, price, discount, gstPerc: toNumber(product.gstPerc) }
}

/**
 * Nothing for a line that came without its price or its GST rate. A service may give the rate and the discount back
 * as the order was submitted with them; that discount is the whole line's.
 */
export function pricedStoredLine(line: StoredLine): Priced | undefined {
  const gstPerc = line.gstPerc ?? line.materialIGSTRate
  if (!isGiven(line.materialUnitValue) || !isGiven(gstPerc)) return undefined
  const qty = toNumber(line.orderQty)
  const price = toNumber(line.materialUnitValue)
  const discount = line.discountData
    ? calcDiscount(line.discountData[0], price, -1).totalDiscount
    : qty && toNumber(line.materialDiscountValue) / qty
  return { qty, price, discount, gstPerc: toNumber(gstPerc) }
}

/** Unrounded. GST is charged on the amount less the discount. */
export function amountsOf({ qty, price, discount, gstPerc }: Priced) {
  const productAmountValue = qty * price
  const totalDiscountValue = discount * qty
  const gstAmount = ((productAmountValue - totalDiscountValue) * gstPerc) / 100
  return { productAmountValue, totalDiscountValue, gstAmount }
}

export type Totals = ReturnType<typeof calculateCartTotal>

export function calculateCartTotal(lines: readonly Priced[]) {
  const amounts = lines.map(amountsOf)
  const TotalProductAmountValue = sumOf(amounts, (line) => line.productAmountValue)
  const TotalDiscountValue = sumOf(amounts, (line) => line.totalDiscountValue)
  const GSTValue = sumOf(amounts, (line) => line.gstAmount)
  const total = TotalProductAmountValue - TotalDiscountValue + GSTValue
  const TotalValue = Math.round(total)
  const difference = TotalValue - total
  return {
    Item: lines.length,
    Qty: sumOf(lines, ({ qty }) => qty),
    TotalProductAmountValue,
    TotalDiscountValue,
    GSTValue,
    RoundingOffValue: Math.abs(difference) === 0.5 ? 0 : difference,
    TotalValue,
  }
}

/** Without the dust that binary fractions leave: 16.1 less 1 is 15.1. */
export const quantitySum = (a: number, b: number) => Number((a + b).toFixed(6))

export const isBlockedProduct = ({ PC_Code }: TSProduct, overdue: Figure, blockedCategory: string) =>
  toNumber(overdue) > 0 && String(PC_Code) === blockedCategory

export const NO_PRICE = 'Product cannot be added as price is zero'

/** Why a product can't be ordered, if it can't. */
export function productRefusal(product: TSProduct, overdue: Figure, blockedCategory: string) {
  if (isBlockedProduct(product, overdue, blockedCategory))
    return 'You can not Order SCP Products due to Overdue Amount.'
  if (toNumber(product.sProductPrice) <= 0) return NO_PRICE
}
