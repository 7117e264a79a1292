import type { Tone } from '@/ui/tone'
import type { NewOrderRequest, OrderStatus, ShippingDetail } from './contract'
import { lineValue, totalsOf, wholePart } from './rules'

export const STATUS_TONES: Record<OrderStatus, Tone> = { 1: 'amber', 2: 'green', 3: 'red', 6: 'red' }

/** A virtual depot has the name of the real one, and a "V" in its code. */
export const depotName = (code = '', name = '') => (code.includes('V') ? `${name} - V` : name)

export const addressText = ({ Address, City, PinCode }: ShippingDetail) => `${Address}, ${City} ${PinCode}`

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
