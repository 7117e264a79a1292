import { handover } from '@/core/handover'
import type { Route } from '@/core/route'
import { cartInHand } from './cartInHand'
import type { NewIBOrder } from './ibOrder/contract'
import type { DomesticCart } from './newOrder/cart'
import {
  IBOrderSummary,
  IBProductSelect,
  OrderSummary,
  ProductSelect,
  TSOrderSummary,
  TSProductQtySelect,
  TSProductSelect,
} from './routes'
import type { Cart } from './salesOrder/cart'

export const orderCart = cartInHand<DomesticCart>(
  [ProductSelect, OrderSummary],
  ({ Cart }) => !!Cart.length,
  'emptied',
)

/** With its currency and terms. */
export const ibOrderCart = cartInHand<NewIBOrder>(
  [IBProductSelect, IBOrderSummary],
  ({ Cart, AttachmentArr }) => !!(Cart.length || AttachmentArr.length),
  'emptied',
)

/** Of the second-generation order. */
export const tsOrderCart = cartInHand<Cart>(
  [TSProductSelect, TSProductQtySelect, TSOrderSummary],
  ({ products }) => !!Object.keys(products).length,
  'kept',
)

/** From where a stored second-generation order was opened. Its summary returns to `list`. */
export const selectedSoTab = handover<{ tab: string; CustomerName: string; list: Route }>()
