import { goOn } from '@/core/failures'
import { orGoBack } from '@/core/navigation'
import type { Draft } from '@/core/service'
import { userData } from '@/core/user'
import { isChangeable, type SendingState } from '@/device/sync/sendingState'
import { getCustomerDetailsByCustomer } from '@/features/customers/CustomerDao'
import { addressText } from '../address'
import { orderCart } from '../handovers'
import { getShippingDetailsByCustomerCode, partiesOf } from '../ShippingDao'
import { figuresOf } from './cart'
import type { NewOrderRequest, OrderDetails } from './contract'
import {
  getLocalOrderRequestDetail,
  getOrderRequestDetail,
  GetProductListByMaterial,
} from './NewSalesOrderDao'

/** An order as the summary holds it. */
export type OpenOrder = { customerName: string; shippingAddress: string } & (
  | { kind: 'new'; record: NewOrderRequest; draft: Draft }
  | { kind: 'saved'; record: NewOrderRequest; sending: SendingState }
  | { kind: 'request'; record: OrderDetails }
)

/** An order can do without them: the service then ships to the customer's first address. */
const addressesOf = async (customer: string) =>
  (await getShippingDetailsByCustomerCode(customer, () => {}).catch(goOn)) ?? []

async function newOrder(Customer_Code: string): Promise<OpenOrder> {
  const cart = orGoBack(orderCart.of(Customer_Code))
  const Cart = orGoBack(cart.Cart.length ? cart.Cart : null)
  const [shipping] = await addressesOf(Customer_Code)
  const record: NewOrderRequest = {
    REQUEST_CODE: '',
    Customer_Code,
    Requestor_Code: userData.value.Employee_Code,
    Request_Date: cart.draft.sendingDay(),
    Scheme_Code: 'NA',
    Shipping_Code: shipping?.Shipping_Code ?? '',
    Ordering_Depot: shipping?.Depot_Code,
    Ordering_Depot_Name: shipping?.Depot_Name,
    Supplying_Depot: shipping?.Depot_Code,
    Supplying_Depot_Name: shipping?.Depot_Name,
    // The cart's own lines, so that what is changed here is there on the product list too.
    Cart,
    TOVA_Remarks: '',
    Available_CL: Cart[0]?.product?.Available_CL,
  }
  return {
    kind: 'new',
    record,
    draft: cart.draft,
    customerName: cart.Customer_Name,
    shippingAddress: shipping ? addressText(shipping) : '',
  }
}

/** Prices, stock and credit may have been downloaded anew while the order waited. */
async function withPresentFigures(order: NewOrderRequest): Promise<NewOrderRequest> {
  const codes = order.Cart.map(({ Material_Code }) => Material_Code)
  const products = await GetProductListByMaterial(codes, order.Customer_Code)
  const Cart = order.Cart.map((line) => {
    const product = products.find(({ Material_Code }) => Material_Code === line.Material_Code)
    return product ? { ...line, ...figuresOf(product) } : line
  })
  return { ...order, Cart, Available_CL: products[0]?.Available_CL ?? order.Available_CL }
}

async function savedOrder(Request_Code: string): Promise<OpenOrder> {
  const { order, sending } = await getLocalOrderRequestDetail({ Request_Code })
  const customer = await getCustomerDetailsByCustomer(order.Customer_Code)
  const addresses = await addressesOf(order.Customer_Code)
  const shipping = addresses.find(({ Shipping_Code }) => Shipping_Code === order.Shipping_Code)
  return {
    kind: 'saved',
    sending,
    record: isChangeable(sending) ? await withPresentFigures(order) : order,
    customerName: customer?.Customer_Name ?? `Customer ${order.Customer_Code}`,
    shippingAddress: shipping ? addressText(shipping) : order.Shipping_Code,
  }
}

async function request(Request_Code: string): Promise<OpenOrder> {
  const record = await getOrderRequestDetail({ Request_Code, Employee_Code: userData.value.Employee_Code })
  return { kind: 'request', record, ...(await partiesOf(record)) }
}

export function openOrder(type: string, id: string) {
  if (type === 'NO') return newOrder(id)
  return type === 'TEMP_RQ' ? savedOrder(id) : request(id)
}
