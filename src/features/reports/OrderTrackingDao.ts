import { showAlert } from '@/core/feedback'
import { errorMessage, serviceClient, type ServiceReply } from '@/core/service'
import { nameCustomers } from '@/features/customers/CustomerDao'
import type { OrderTrackingRequest, OrderTrackingService } from './contract'

const { read, write } = serviceClient<OrderTrackingService>()

/** On these paths code 301 isn't about a record that exists already. */
const quietOn301 = { onRefusal: ({ Code, Data }: ServiceReply) => Code === 301 || errorMessage(Code, Data) }

export async function GetOrderTracking(request: OrderTrackingRequest) {
  const shape = { CustomerMaterialArr: 'rows', Status: 'rows?' } as const
  const { Data } = await read('OrderTracking/GetOrderTracking', request, shape, quietOn301)
  await nameCustomers(Data.CustomerMaterialArr)
  return Data
}

export const GetOrderStatus = async () =>
  (await read('OrderTracking/GetOrderStatus', {}, { StatusArr: 'rows' }, quietOn301)).Data.StatusArr

export async function SendEmail(request: OrderTrackingRequest, Employee_Email: string) {
  const reply = await write(
    'OrderTracking/SendEmail',
    { ...request, Employee_Email },
    {
      onRefusal: ({ Code, Data }) =>
        Code === 301 ? showAlert('Problem in Submiting ..') : errorMessage(Code, Data),
    },
  )
  return reply.Data
}

export const GetOrderTrackingFile = async (request: OrderTrackingRequest, Employee_Email: string) =>
  (
    await read(
      'OrderTracking/GetOrderTrackingFile',
      { ...request, Employee_Email },
      { URL: 'text' },
      quietOn301,
    )
  ).Data.URL
