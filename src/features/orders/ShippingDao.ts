import { Config } from '@/core/Config'
import { goOn } from '@/core/failures'
import { whileBusy } from '@/core/feedback'
import { serviceClient, type CallOptions } from '@/core/service'
import { getCustomerDetailsByCustomer } from '@/features/customers/CustomerDao'
import { addressText } from './address'
import type { ShippingDetail } from './contract'
import type { NewOrderService } from './newOrder/contract'

const { read } = serviceClient<NewOrderService>()

async function GetShippingDetails(customerCode: string): Promise<ShippingDetail[]> {
  return JSON.parse((await getCustomerDetailsByCustomer(customerCode))?.ShippingDetails || '[]')
}

/** What the device knows of an order's customer and address, for a reply that names neither. */
export async function partiesOf({
  Customer_Code,
  Shipping_Code,
}: {
  Customer_Code: string
  Shipping_Code: string
}) {
  const customer = Config.isApp ? await getCustomerDetailsByCustomer(Customer_Code).catch(goOn) : undefined
  const addresses: ShippingDetail[] = JSON.parse(customer?.ShippingDetails || '[]')
  const address = addresses.find((own) => String(own.Shipping_Code) === String(Shipping_Code))
  return {
    customerName: customer?.Customer_Name || Customer_Code,
    shippingAddress: address ? addressText(address) : Shipping_Code,
  }
}

export async function getShippingDetailsByCustomerCode(
  Customer_Code: string,
  onRefusal?: CallOptions['onRefusal'],
) {
  if (Config.worksFromDevice()) return whileBusy(() => GetShippingDetails(Customer_Code))
  const { Data } = await read(
    'NewOrder/GetShippingDetails',
    { Customer_Code },
    { ShippingDetails: 'rows' },
    { onRefusal },
  )
  return Data.ShippingDetails
}
