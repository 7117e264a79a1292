import { reactive } from 'vue'
import type { Figure } from '@/core/money'
import { orGoBack } from '@/core/navigation'
import { Draft } from '@/core/service'
import { pickedCustomer } from '@/features/customers/handovers'
import { nameOfStored } from '../cart'
import { tsOrderCart } from '../handovers'
import { isLessStock, linesOf, pricedLine, type Cart } from './cart'
import type { OrderFormData, SalesOrderRecord } from './contract'
import { renewFigures } from './presentFigures'
import { calculateCartTotal, pricedStoredLine, type Priced } from './pricing'
import { getOrderDetail, getOrderFormData } from './TSOrderDao'

/** A line of either kind of order, as the summary shows it. */
export interface ShownLine {
  name: string
  quantity: Figure
  priced?: Priced
  isLessStock?: boolean
  pendingQty?: Figure
  statusText?: string
}

interface Shown {
  customerCode: string
  customerName?: string | null
  form: OrderFormData
  lines: ShownLine[]
  shippingCode: string
}

export interface OpenNewOrder extends Shown {
  kind: 'new'
  cart: Cart
}

export interface OpenStoredOrder extends Shown {
  kind: 'stored'
  record: SalesOrderRecord
  /** Of its split or short close. */
  draft: Draft
}

export type OpenOrder = OpenNewOrder | OpenStoredOrder

const firstAddressOf = ({ Shipping_Address }: OrderFormData) => Shipping_Address?.[0]?.Shipping_Code ?? ''

export async function openNewOrder(customerCode: string): Promise<OpenNewOrder> {
  const cart = orGoBack(tsOrderCart.of(customerCode))
  const products = linesOf(cart)
  const customer = orGoBack(products.length ? pickedCustomer(customerCode) : null)
  const [form] = await Promise.all([getOrderFormData(customerCode), renewFigures(cart, customer)])
  return reactive({
    kind: 'new',
    cart,
    customerCode,
    customerName: customer.Customer_Name,
    form,
    shippingCode: cart.shippingCode ?? firstAddressOf(form),
    lines: products.map((line) => ({
      name: line.Material_Name,
      quantity: line.qty,
      priced: pricedLine(line),
      isLessStock: isLessStock(line),
    })),
  })
}

/**
 * Reads one stored order, however often. Its draft outlives that, so that what got no answer can't be made twice,
 * until the order has changed: what comes then is another step.
 */
export function storedOrderReader(requestCode: string, customerCode: string) {
  const draft = new Draft()
  let before: string | undefined
  return async (): Promise<OpenStoredOrder> => {
    const [record, form] = await Promise.all([
      getOrderDetail(requestCode, customerCode),
      getOrderFormData(customerCode),
    ])
    const present = JSON.stringify(record)
    if (present !== before) draft.reset()
    before = present
    return reactive({
      kind: 'stored',
      record,
      draft,
      customerCode,
      customerName: record.customerName,
      form,
      shippingCode: record.shippingCode ?? firstAddressOf(form),
      lines: record.cartDetail.map((line) => ({
        name: nameOfStored(line),
        quantity: line.orderQty,
        priced: pricedStoredLine(line),
        pendingQty: line.pendingQty,
        statusText: line.OrderStatusDesc,
      })),
    })
  }
}

/** Nothing unless every line has its price. */
export function totalsOf({ lines }: OpenOrder) {
  const priced = lines.flatMap((line) => line.priced ?? [])
  return priced.length === lines.length ? calculateCartTotal(priced) : undefined
}
