/*
 * Finds a customer's shipping addresses and puts an order's customer and address into words. The
 * data come from the service or from the customer's details on the device, where the addresses are
 * kept as JSON text.
 */
import { Config } from '@/core/Config'
import { goOn } from '@/core/failures'
import { whileBusy } from '@/core/feedback'
import { serviceClient, type CallOptions } from '@/core/service'
import { getCustomerDetailsByCustomer } from '@/features/customers/CustomerDao'
import { addressText } from './address'
import type { RequestHead, ShippingDetail } from './contract'
import type { NewOrderService } from './newOrder/contract'

const { read } = serviceClient<NewOrderService>()

async function GetShippingDetails(customerCode: string): Promise<ShippingDetail[]> {
  // An unknown customer or an empty text becomes an empty list; without the fallback, `JSON.parse`
  // would throw.
  return JSON.parse((await getCustomerDetailsByCustomer(customerCode))?.ShippingDetails || '[]')
}

/** An order's customer and address in words. What the reply leaves out comes from the device, or is the code. */
export async function partiesOf({
  Customer_Code,
  Customer_Name,
  Shipping_Code,
  Shipping_Address,
}: Pick<RequestHead, 'Customer_Name' | 'Shipping_Address'> & {
  Customer_Code: string
  Shipping_Code: string
}) {
  const isWhole = Customer_Name && Shipping_Address
  // The device is asked only in the app and only if the name or address is missing. `known` may
  // stay undefined, so each use below has a fallback.
  const known =
    Config.isApp && !isWhole ? await getCustomerDetailsByCustomer(Customer_Code).catch(goOn) : undefined
  const addresses: ShippingDetail[] = JSON.parse(known?.ShippingDetails || '[]')
  // Compared as text, so the number 12 matches "12".
  const address = addresses.find((own) => String(own.Shipping_Code) === String(Shipping_Code))
  return {
    customerName: Customer_Name || known?.Customer_Name || Customer_Code,
    shippingAddress: Shipping_Address || (address ? addressText(address) : Shipping_Code),
  }
}

export async function getShippingDetailsByCustomerCode(
  Customer_Code: string,
  onRefusal?: CallOptions['onRefusal'],
) {
  // `onRefusal` plays no part on this branch, as no request is sent from here.
  if (Config.worksFromDevice()) return whileBusy(() => GetShippingDetails(Customer_Code))
  const { Data } = await read(
    'NewOrder/GetShippingDetails',
    { Customer_Code },
    { ShippingDetails: 'rows' },
    { onRefusal },
  )
  return Data.ShippingDetails
}
