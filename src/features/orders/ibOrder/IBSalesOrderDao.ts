import { Config } from '@/core/Config'
import { showAlert } from '@/core/feedback'
import { bringIntoShape, type Shape } from '@/core/replyShape'
import { serviceClient, type Draft, type ServiceReply } from '@/core/service'
import { userData } from '@/core/user'
import { nameCustomers } from '@/features/customers/CustomerDao'
import { nameMaterials } from '@/filters/productNames'
import type { ProductSelection } from '../catalogue'
import type { IBOrder, IBOrderDetails, IBOrderService } from './contract'

type RequestOf<Path extends keyof IBOrderService> = IBOrderService[Path]['request']

const { read, write, create } = serviceClient<IBOrderService>()

const ORDER: Shape<IBOrderDetails> = {
  Cart: [
    'rows',
    {
      Order_Detail_List: 'rows?',
      DepotList: 'rows?',
      DispatchScheduleDetail: 'rows?',
      Submitted_Records: 'rows?',
    },
  ],
  Approval_Heirarchy: 'rows?',
  AttachmentArr: 'rows?',
  Deleted: 'values?',
}

export const GetProductList = (Customer_Code: string, selection?: ProductSelection) =>
  read(
    'IBOrder/GetProductList',
    {
      LOB_Code: selection?.lob ?? '03,04',
      PG_Code: 'NA',
      PC_Code: selection?.productCategory ?? 'NA',
      Customer_Code,
      Employee_Code: '',
    },
    ['rows', { DepotList: 'rows?' }],
    { baseUrl: Config.ibServiceUrl, onNoAnswer: showAlert },
  )

export const GetMasters = async (Customer_Code: string) =>
  (await read('IBOrder/GetMasters', { Customer_Code }, { Payment_Terms: 'values', TermsShipment: 'values' }))
    .Data

/** The device holds no freight terms, and the order needs a connection anyway. */
export const getFreightDetailsByCustomerCode = async (Customer_Code: string) =>
  (await read('IBOrder/GetFreightDetails', { Customer_Code }, { Freight: 'values' })).Data.Freight

export const SubmitOrder = (order: IBOrder, draft: Draft) => create('IBOrder/SubmitOrder_New', order, draft)

export async function getOrderSummary(request: RequestOf<'IBOrder/RequestSummary'>) {
  const { Data } = await read('IBOrder/RequestSummary', request, {
    MyPending: 'rows',
    InProgress: 'rows',
    UnActioned: 'rows',
    Actioned: 'rows',
    completed_orders: 'rows',
    PartiallyCompleted: 'rows',
    Error_orders: 'rows',
    rejected_orders: 'rows',
  })
  await nameCustomers(Object.values(Data).flat())
  return Data
}

async function complete(order: IBOrderDetails) {
  // The line goes back as it came, and as an empty text its price would be refused.
  for (const line of order.Cart) line.Price ??= undefined
  await nameMaterials(order.Cart)
  return order
}

export const getOrderRequestDetail = async (request: RequestOf<'IBOrder/GetOrderDetails_New'>) =>
  complete((await read('IBOrder/GetOrderDetails_New', request, ORDER)).Data)

export const submitOrderAppoveDetail = (order: RequestOf<'IBOrder/ApproveOrder'>) =>
  write('IBOrder/ApproveOrder', order)

export const submitOrderReject = (request: RequestOf<'IBOrder/RejectOrder'>) =>
  write('IBOrder/RejectOrder', request)

export const getSendToSap = (request: RequestOf<'IBOrder/SendToSap'>) => write('IBOrder/SendToSap', request)

/** The order as it now stands: from the reply to a change, or else read again. */
const orderAfter = async (reply: ServiceReply, Request_Code: string) =>
  bringIntoShape<IBOrderDetails>(reply, ORDER)
    ? complete(reply.Data)
    : getOrderRequestDetail({ Request_Code, Employee_Code: userData.value.Employee_Code })

export const saveForSendToSAP = async (request: RequestOf<'IBOrder/SaveOrder'>) =>
  orderAfter(await write('IBOrder/SaveOrder', request), request.REQUEST_CODE)

export const getIBSplitOrder = async (request: RequestOf<'IBOrder/IBSplitOrder'>) =>
  orderAfter(await write('IBOrder/IBSplitOrder', request), request.REQUEST_CODE)
