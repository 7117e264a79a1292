// A cart is kept for hours while its user looks elsewhere, and prices and stock change meanwhile.
import { follows } from '@/core/navigation'
import type { CustomerListItem } from '@/features/customers/contract'
import { TSOrderSummary, TSProductQtySelect, TSProductSelect } from '../routes'
import type { Cart } from './cart'
import type { TSProduct } from './contract'
import { GetProductList } from './TSOrderDao'

/** The quantities stay. What may have arrived already is sent again as it was. */
export function takeFigures(cart: Cart, products: readonly TSProduct[]) {
  if (cart.draft.unansweredKey) return
  for (const line of Object.values(cart.products)) {
    const product = products.find(({ iProductModelId }) => iProductModelId === line.iProductModelId)
    Object.assign(line, product, { qty: line.qty })
  }
}

/** For the screens that come after the product list, when the user is back from elsewhere. */
export async function renewFigures(cart: Cart, { Customer_Code, Customer_LOB }: CustomerListItem) {
  if (follows(TSProductSelect, TSProductQtySelect, TSOrderSummary)) return
  takeFigures(cart, await GetProductList(Customer_Code, Customer_LOB))
}
