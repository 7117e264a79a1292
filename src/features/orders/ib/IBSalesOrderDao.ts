import { Config } from '@/core/Config'
import { showAlert } from '@/core/feedback'
import { hasLists, serviceClient, type ServiceReply } from '@/core/service'
import type { ProductSelection } from '../catalogue'
import { tellSubmitUnanswered } from '../unanswered'
import type { IBOrder, IBOrderDetails, IBOrderService } from './contract'
import { IB_REQUEST_LISTS } from './order'

type RequestOf<Path extends keyof IBOrderService> = IBOrderService[Path]['request']

const call = serviceClient<IBOrderService>()

const isOrder = ({ Data }: ServiceReply<IBOrderDetails>) =>
  hasLists(Data, 'Cart', 'Approval_Heirarchy', 'AttachmentArr') &&
  Data.Cart.every((line) => hasLists(line, 'Order_Detail_List', 'DepotList', 'DispatchScheduleDetail'))

export const GetProductList = (Customer_Code: string, selection?: ProductSelection) =>
  call(
    'IBOrder/GetProductList',
    {
      LOB_Code: selection?.lob ?? '03,04',
      PG_Code: 'NA',
      PC_Code: selection?.productCategory ?? 'NA',
      Customer_Code,
      Employee_Code: '',
    },
    {
      baseUrl: Config.ibServiceUrl,
      isSound: ({ Data }) =>
        Data === null || (Array.isArray(Data) && Data.every((product) => hasLists(product, 'DepotList'))),
      onNoAnswer: showAlert,
    },
  )

export async function GetMasters(Customer_Code: string) {
  const { Data } = await call(
    'IBOrder/GetMasters',
    { Customer_Code },
    { isSound: ({ Data }) => hasLists(Data, 'Payment_Terms', 'TermsShipment') },
  )
  return Data
}

/** The device holds no freight terms, and the order needs a connection anyway. */
export async function getFreightDetailsByCustomerCode(Customer_Code: string) {
  const { Data } = await call(
    'IBOrder/GetFreightDetails',
    { Customer_Code },
    { isSound: ({ Data }) => hasLists(Data, 'Freight') },
  )
  return Data.Freight
}

export const SubmitOrder = (order: IBOrder) =>
  call('IBOrder/SubmitOrder_New', order, { onNoAnswer: tellSubmitUnanswered })

export async function getOrderSummary(request: RequestOf<'IBOrder/RequestSummary'>) {
  const lists = Object.keys(IB_REQUEST_LISTS) as (keyof typeof IB_REQUEST_LISTS)[]
  return (await call('IBOrder/RequestSummary', request, { isSound: ({ Data }) => hasLists(Data, ...lists) }))
    .Data
}

export const getOrderRequestDetail = async (request: RequestOf<'IBOrder/GetOrderDetails_New'>) =>
  (await call('IBOrder/GetOrderDetails_New', request, { isSound: isOrder })).Data

export const submitOrderAppoveDetail = (order: RequestOf<'IBOrder/ApproveOrder'>) =>
  call('IBOrder/ApproveOrder', order)

export const submitOrderReject = (request: RequestOf<'IBOrder/RejectOrder'>) =>
  call('IBOrder/RejectOrder', request)

export const getSendToSap = (request: RequestOf<'IBOrder/SendToSap'>) => call('IBOrder/SendToSap', request)

/** Gives the order as it now stands. */
export const saveForSendToSAP = async (request: RequestOf<'IBOrder/SaveOrder'>) =>
  (await call('IBOrder/SaveOrder', request, { isSound: isOrder })).Data

/** Gives the order as it now stands. */
export const getIBSplitOrder = async (request: RequestOf<'IBOrder/IBSplitOrder'>) =>
  (await call('IBOrder/IBSplitOrder', request, { isSound: isOrder })).Data
