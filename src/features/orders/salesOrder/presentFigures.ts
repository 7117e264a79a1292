// A cart is kept for hours while its user looks elsewhere, and prices and stock change meanwhile.
import { follows } from '@/core/navigation'
import type { CustomerListItem } from '@/features/customers/contract'
import { TSOrderSummary, TSProductQtySelect, TSProductSelect } from '../routes'
import { linesOf, type Cart } from './cart'
import { GetProductList } from './TSOrderDao'

/** Of a line that the customer is offered no more. */
const WITHDRAWN = { sProductPrice: 0, Current_Stock: 0 }

/**
 * Reads what the customer is offered. The cart's lines take the present figures and keep their quantities. One that is
 * offered no more is listed without a price, so that the user can take it out.
 */
export async function readProducts(cart: Cart, { Customer_Code, Customer_LOB }: CustomerListItem) {
  cart.isUpToDate = false
  const products = await GetProductList(Customer_Code, Customer_LOB)
  cart.isUpToDate = true
  // What may have arrived already is sent again as it was.
  if (cart.draft.unansweredKey) return products
  const offered = new Map(products.map((product) => [String(product.iProductModelId), product]))
  const withdrawn = []
  for (const [id, line] of Object.entries(cart.products)) {
    const product = offered.get(id)
    Object.assign(line, product ?? WITHDRAWN, { qty: line.qty })
    if (!product) withdrawn.push(line)
  }
  return [...withdrawn, ...products]
}

/** For the screens that come after the product list, when the user is back from elsewhere. */
export async function renewFigures(cart: Cart, customer: CustomerListItem) {
  const isBack = !follows(TSProductSelect, TSProductQtySelect, TSOrderSummary)
  if (!isBack && cart.isUpToDate) return
  await readProducts(cart, customer)
  // A pack may have grown.
  linesOf(cart)
}
