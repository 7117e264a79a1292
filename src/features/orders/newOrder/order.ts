import { wholePart } from '@/core/money'
import type { NewOrderRequest } from './contract'
import { lineValue, totalsOf } from './rules'

/** A virtual depot has the name of the real one, and a "V" in its code. The code stands in for a missing name. */
export const depotName = (code?: string | null, name?: string | null) =>
  name && String(code).includes('V') ? `${name} - V` : name || (code ?? '')

/** A copy with its totals worked out and without what only the screen needs, which so stays whole. */
export function forSending(order: NewOrderRequest): NewOrderRequest {
  const Cart = order.Cart.map((line) => {
    const sent = { ...line, Total_Qty: wholePart(line.Total_Order_Qty), TotalPrice: lineValue(line) }
    delete sent.product
    delete sent.type
    return sent
  })
  return { ...order, Cart, ...totalsOf(Cart, order.Available_CL) }
}
