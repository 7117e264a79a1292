import { REQUEST_LIST_ROWS } from '@/core/approval'
import { Config } from '@/core/Config'
import { showAlert, whileBusy } from '@/core/feedback'
import { bringIntoShape } from '@/core/replyShape'
import { Draft, errorMessage, serviceClient, type ReadOptions } from '@/core/service'
import { userData } from '@/core/user'
import { nameCustomers } from '@/features/customers/CustomerDao'
import { nameMaterials } from '@/filters/productNames'
import type { ProductSelection } from '../catalogue'
import type { DepotChange, NewOrderRequest, NewOrderService, OrderDetails } from './contract'
import * as onDevice from './onDevice'

type RequestOf<Path extends keyof NewOrderService> = NewOrderService[Path]['request']

const { read, write, create } = serviceClient<NewOrderService>()

/** On the device a line that the customer can't order narrows nothing. */
export async function GetProductList(Customer_Code: string, selection?: ProductSelection) {
  const PC_Code = selection?.productCategory ?? 'NA'
  if (Config.worksFromDevice())
    return whileBusy(() => onDevice.GetProductList(Customer_Code, PC_Code, selection?.lob))
  const { Data } = await read(
    'NewOrder/GetProductList',
    { LOB_Code: selection?.lob ?? '', PG_Code: 'NA', PC_Code, Customer_Code },
    'rows?',
    { onNoAnswer: showAlert },
  )
  return Data
}

export const GetProductListByMaterial = (materialCodes: string[], customerCode: string) =>
  whileBusy(() => onDevice.GetProductListByMaterial(materialCodes, customerCode))

/** For those who work from the device the order waits there for the outbound run, also with a connection. */
export async function SubmitOrder(order: NewOrderRequest, draft = new Draft()) {
  if (Config.worksFromDevice() || order.TEMP_REQUEST_CODE) {
    await whileBusy(() => onDevice.SubmitOrder(order))
    return
  }
  await create('NewOrder/SubmitOrder', order, draft)
}

export const getLocalOrderRequestDetail = ({ Request_Code }: { Request_Code: string }) =>
  whileBusy(() => onDevice.getOrderDetails(Request_Code))

export async function getOrderRequestDetail(request: RequestOf<'NewOrder/GetOrderDetails'>) {
  const shape = { Cart: 'rows', Approval_Heirarchy: 'rows?' } as const
  const { Data } = await read('NewOrder/GetOrderDetails', request, shape)
  await nameMaterials(Data.Cart)
  return Data
}

export async function getOrderSummary(
  request: RequestOf<'NewOrder/RequestSummary'>,
  options: Pick<ReadOptions, 'background'>,
) {
  const { Data } = await read('NewOrder/RequestSummary', request, REQUEST_LIST_ROWS, options)
  await nameCustomers(Object.values(Data).flat())
  return Data
}

export const submitOrderAppoveDetail = (order: RequestOf<'NewOrder/ApproveOrder'>) =>
  write('NewOrder/ApproveOrder', order)

export const submitOrderReject = (request: RequestOf<'NewOrder/RejectOrder'>) =>
  write('NewOrder/RejectOrder', request)

export async function ChangeDepot(request: RequestOf<'NewOrder/ChangeDepot'>) {
  const { Data } = await read('NewOrder/ChangeDepot', request, {
    depotArr: ['rows', { Products: 'rows?' }],
  })
  await nameMaterials(Data.depotArr.flatMap(({ Products }) => Products))
  return Data
}

/** Gives the order's new chain. */
export async function UpdateDepotAndHerarichy(change: DepotChange) {
  const reply = await write('NewOrder/UpdateDepotAndHerarichy', change, {
    onRefusal({ Code, Data }) {
      errorMessage(Code, Data)
      void showAlert('no data against selected Depot. ')
    },
  })
  if (bringIntoShape<Pick<OrderDetails, 'Approval_Heirarchy'>>(reply, { Approval_Heirarchy: 'rows' }))
    return reply.Data.Approval_Heirarchy
  const { Employee_Code } = userData.value
  return (await getOrderRequestDetail({ Request_Code: change.REQUEST_CODE, Employee_Code }))
    .Approval_Heirarchy
}
