// What the device answers in the service's place.
import { Handled, stopWith } from '@/core/failures'
import { callLocalDB, saveOutbound, type Row } from '@/core/localDB'
import { errorMessage } from '@/core/service'
import { sendingStateOf } from '@/device/sync/sendingState'
import { getCustomerDetailsByCustomer } from '@/features/customers/CustomerDao'
import type { NewOrderProductRow, NewOrderRequest } from './contract'
import * as Queries from './queries'
import { orderableLobs } from './rules'

export async function GetProductList(customerCode: string, categories: string, lob = '') {
  const customer = await getCustomerDetailsByCustomer(customerCode)
  if (!customer)
    stopWith('This customer is not on the device yet. Please download him under Sync & Download.')
  const lobs = orderableLobs(customer.Lob_Code)
  const wanted = lobs.split(',').includes(lob) ? lob : lobs
  const statement = Queries.GetProductList(wanted, categories, customerCode)
  return (await callLocalDB<NewOrderProductRow>(statement)).Data
}

export const GetProductListByMaterial = async (materialCodes: string[], customerCode: string) =>
  (await callLocalDB<NewOrderProductRow>(Queries.GetProductListByMaterials(materialCodes, customerCode))).Data

/** What an order and its row have in common. */
const headOf = (order: Omit<NewOrderRequest, 'Cart' | 'Customer_Code' | 'CL_Flag'>) => ({
  Requestor_Code: order.Requestor_Code,
  Request_Date: order.Request_Date,
  Scheme_Code: order.Scheme_Code,
  Shipping_Code: order.Shipping_Code,
  Ordering_Depot: order.Ordering_Depot ?? '',
  Ordering_Depot_Name: order.Ordering_Depot_Name ?? '',
  Supplying_Depot: order.Supplying_Depot ?? '',
  Supplying_Depot_Name: order.Supplying_Depot_Name ?? '',
  Total_Order_Price: order.Total_Order_Price,
  Available_CL: order.Available_CL,
  TOVA_Remarks: '',
})

/** An order that was reopened takes the place of its older row. */
export function SubmitOrder(order: NewOrderRequest) {
  const rowOf = (TEMP_REQUEST_CODE: string) => ({
    ...headOf(order),
    CUSTOMER_CODE: order.Customer_Code,
    CL_Flag: order.CL_Flag,
    Cart: order.Cart.map((line) => ({ ...line, Request_Code: undefined, TEMP_REQUEST_CODE })),
  })
  return saveOutbound('NO_Master', rowOf, order.TEMP_REQUEST_CODE ?? undefined)
}

export async function getOrderDetails(TEMP_REQUEST_CODE: string) {
  const [row] = (await callLocalDB<Row<'NO_Master'>>(Queries.getOrderDetails(TEMP_REQUEST_CODE))).Data
  if (!row) {
    errorMessage('Error!')
    throw new Handled(`Order ${TEMP_REQUEST_CODE} is not on the device`)
  }
  const order: NewOrderRequest = {
    ...headOf(row),
    TEMP_REQUEST_CODE,
    Customer_Code: row.CUSTOMER_CODE,
    Cart: JSON.parse(row.Cart || '[]'),
  }
  return { order, sending: sendingStateOf(row) }
}
