import {
  formatAmount,
  formatKgOrL,
  formatRupees,
  KG_OR_L,
  roundAsShown,
  toNumber,
  type Figure,
} from '@/core/money'
import { Draft } from '@/core/service'
import { inOneLine } from '@/core/text'
import type { CustomersCart } from '../cartInHand'
import type { ProductLook } from '../catalogue'
import type { CartLine, TSProduct } from './contract'
import { amountsOf, calcDiscount, pricedProduct } from './pricing'

/** `qty` is 0 until the quantity screen has seen it. */
export type CartProduct = TSProduct & { qty: number }

export interface Cart extends CustomersCart {
  /** By product id. The order of its members is the order of the lines. */
  products: Record<string, CartProduct>
  /** Once the user has chosen one on the summary. */
  shippingCode?: string
  /** Whether the lines have the prices and the stock of this visit. */
  isUpToDate: boolean
}

export const emptyCart = (Customer_Code: string): Cart => ({
  Customer_Code,
  products: {},
  draft: new Draft(),
  isUpToDate: false,
})

export const onePack = ({ packSize }: TSProduct) => toNumber(packSize) || 1

/** What is less than a pack, or no number, becomes one pack. */
export function atLeastOnePack(quantity: Figure, product: TSProduct) {
  const number = Number(quantity)
  return Number.isFinite(number) ? Math.max(number, onePack(product)) : onePack(product)
}

/** The cart's own records, so that what is set on them stays in the cart. Each then has its first pack. */
export function linesOf(cart: Cart) {
  const lines = Object.values(cart.products)
  for (const line of lines) line.qty = atLeastOnePack(line.qty, line)
  return lines
}

export const pricedLine = (line: CartProduct) => pricedProduct(line, line.qty)

export const isLessStock = ({ qty, Current_Stock }: CartProduct) => qty > toNumber(Current_Stock)

function discountInfo({ discountData, sProductPrice }: TSProduct) {
  if (!discountData?.[0]) return undefined
  const { totalDiscount, number } = calcDiscount(discountData[0], toNumber(sProductPrice))
  return `1${number > 1 ? '+' : ''} discount applied of Rs. ${formatAmount(totalDiscount)}`
}

export function productLook(product: TSProduct, isBlocked: boolean): ProductLook {
  const priceZero = toNumber(product.sProductPrice) <= 0
  return {
    title: inOneLine(product.iProductModelId, product.Material_Name),
    price: `${formatRupees(product.sProductPrice)} per ${KG_OR_L}`,
    details: `Stock ${formatKgOrL(product.Current_Stock)}`,
    offer: discountInfo(product),
    warning: isBlocked ? 'Overdue' : priceZero ? 'No price' : undefined,
  }
}

export const createCartArray = (lines: readonly CartProduct[]) =>
  lines.map((line): CartLine => {
    const { productAmountValue, totalDiscountValue, gstAmount } = amountsOf(pricedLine(line))
    return {
      oldMaterialCode: line.iProductModelId,
      materialCode: line.iProductModelId,
      materialName: (line.sProductName || line.Material_Name).trim(),
      materialValue: roundAsShown(productAmountValue),
      materialQty: line.qty,
      materialDiscountValue: roundAsShown(totalDiscountValue),
      materialUnitValue: roundAsShown(line.sProductPrice),
      materialCGSTRate: line.cgst,
      materialCGSTValue: 0,
      materialSGSTRate: line.sgst,
      materialSGSTValue: 0,
      materialIGSTRate: line.gstPerc,
      materialIGSTValue: roundAsShown(gstAmount),
      productCode: line.productCode,
      isFreeItem: false,
      itemPoints: 0,
      discountValue: '',
      discountPerc: 0,
      stock: line.Current_Stock,
      scheme: [],
    }
  })
