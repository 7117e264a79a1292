import { Config } from '@/core/Config'
import { Handled } from '@/core/failures'
import { showAlert, whileBusy } from '@/core/feedback'
import { errorMessage, hasLists, serviceClient } from '@/core/service'
import type { ProductSelection } from '../catalogue'
import { tellSubmitUnanswered } from '../unanswered'
import type { DepotChange, NewOrderRequest, NewOrderService } from './contract'
import * as onDevice from './onDevice'

type RequestOf<Path extends keyof NewOrderService> = NewOrderService[Path]['request']

const call = serviceClient<NewOrderService>()

/** On the device the customer's own lines count, whichever line is selected. */
export async function GetProductList(Customer_Code: string, selection?: ProductSelection) {
  const PC_Code = selection?.productCategory ?? 'NA'
  if (Config.worksFromDevice()) return whileBusy(() => onDevice.GetProductList(Customer_Code, PC_Code))
  const { Data } = await call(
    'NewOrder/GetProductList',
    { LOB_Code: selection?.lob ?? '', PG_Code: 'NA', PC_Code, Customer_Code },
    { isSound: ({ Data }) => Data === null || Array.isArray(Data), onNoAnswer: showAlert },
  )
  return Data ?? []
}

export const GetProductListByMaterial = (materialCodes: string[], customerCode: string) =>
  whileBusy(() => onDevice.GetProductListByMaterial(materialCodes, customerCode))

/** For those who work from the device the order waits there for the outbound run, also with a connection. */
export async function SubmitOrder(order: NewOrderRequest) {
  if (Config.worksFromDevice() || order.TEMP_REQUEST_CODE) {
    const { Code } = await whileBusy(() => onDevice.SubmitOrder(order))
    if (Code !== 200) throw new Handled('The order was not saved')
    return
  }
  await call('NewOrder/SubmitOrder', order, { onNoAnswer: tellSubmitUnanswered })
}

export const getLocalOrderRequestDetail = ({ Request_Code }: { Request_Code: string }) =>
  whileBusy(() => onDevice.getOrderDetails(Request_Code))

export { countUnsentOrders } from './onDevice'

export async function getOrderRequestDetail(request: RequestOf<'NewOrder/GetOrderDetails'>) {
  const { Data } = await call('NewOrder/GetOrderDetails', request, {
    isSound: ({ Data }) => hasLists(Data, 'Cart', 'Approval_Heirarchy'),
  })
  return Data
}

/** It blocks nothing: a seller who has just saved an order on a weak signal must be able to go on. */
export async function getOrderSummary(request: RequestOf<'NewOrder/RequestSummary'>) {
  const { Data } = await call('NewOrder/RequestSummary', request, {
    background: 'line',
    isSound: ({ Data }) =>
      hasLists(Data, 'MyPending', 'InProgress', 'UnActioned', 'Actioned', 'Completed', 'Rejected'),
  })
  return Data
}

export const submitOrderAppoveDetail = (order: RequestOf<'NewOrder/ApproveOrder'>) =>
  call('NewOrder/ApproveOrder', order)

export const submitOrderReject = (request: RequestOf<'NewOrder/RejectOrder'>) =>
  call('NewOrder/RejectOrder', request)

export async function ChangeDepot(request: RequestOf<'NewOrder/ChangeDepot'>) {
  return (await call('NewOrder/ChangeDepot', request, { isSound: ({ Data }) => hasLists(Data, 'depotArr') }))
    .Data
}

/** Gives the order's new chain. */
export async function UpdateDepotAndHerarichy(change: DepotChange) {
  const { Data } = await call('NewOrder/UpdateDepotAndHerarichy', change, {
    isSound: ({ Data }) => hasLists(Data, 'Approval_Heirarchy'),
    onRefusal({ Code, Data }) {
      errorMessage(Code, Data)
      void showAlert('no data against selected Depot. ')
    },
  })
  return Data.Approval_Heirarchy
}
