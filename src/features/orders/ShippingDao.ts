import { Config } from '@/core/Config'
import { whileBusy } from '@/core/feedback'
import { serviceClient, type CallOptions } from '@/core/service'
import { getCustomerDetailsByCustomer } from '@/features/customers/CustomerDao'
import type { ShippingDetail } from './contract'
import type { NewOrderService } from './newOrder/contract'

const { read } = serviceClient<NewOrderService>()

async function GetShippingDetails(customerCode: string): Promise<ShippingDetail[]> {
  return JSON.parse((await getCustomerDetailsByCustomer(customerCode))?.ShippingDetails || '[]')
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
