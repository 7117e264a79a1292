// This order always goes to the service, whatever the user's role.
import { byCategoryName, rowsByCategory, UNFILTERED, type SummaryType } from '@/core/categories'
import { Message, showAlert } from '@/core/feedback'
import { fillNames } from '@/core/missingNames'
import { serviceClient, type Draft, type ReadOptions, alsoSaying } from '@/core/service'
import { textOr } from '@/core/text'
import { userData } from '@/core/user'
import { isRecord } from '@/device/http'
import { nameCustomers } from '@/features/customers/CustomerDao'
import { getMaterialNames } from '@/filters/queries'
import type {
  Actor,
  CollectionPlan,
  Decision,
  SalesOrderService,
  SplitDepot,
  SplitRequest,
  StoredLine,
  TSOrderRequest,
} from './contract'

const { read, write, create } = serviceClient<SalesOrderService>()

export const actor = (): Actor => ({
  employeeCode: userData.value.Employee_Code,
  employeeRole: userData.value.Role,
})

/** An error box for every failure; after a refusal it comes beside the code's message. */
const failingWith = (text: string): ReadOptions => ({
  onNoAnswer: () => Message.error(text),
  onRefusal: alsoSaying(text),
})

export async function getSummary(Type: SummaryType, IsFromIPT: 0 | 1 = 0) {
  const { Employee_Code } = userData.value
  const { Data } = await read(
    'SalesOrder/RequestSummary',
    { Employee_Code, Type, ...UNFILTERED, IsFromIPT },
    ['rows', { CategoryDetail: 'rows?' }],
    failingWith(`Error getting Order ${Type ? 'History List' : 'List'}. Please contact support`),
  )
  await nameCustomers(Data.flatMap(({ CategoryDetail }) => CategoryDetail ?? []))
  return rowsByCategory(byCategoryName(Data))
}

export async function getOrderDetail(Request_Code: string, Customer_Code: string) {
  const { Data } = await read(
    'SalesOrder/ViewOrderDetails',
    { Request_Code, Customer_Code },
    { cartDetail: 'rows', Approval_Heirarchy: 'rows?' },
  )
  await fillNames(Data.cartDetail, ['materialCode', 'materialName'], getMaterialNames)
  return Data
}

export async function getOrderFormData(Customer_Code: string) {
  const { Data } = await read('SalesOrder/GetOrderFormData', { Customer_Code }, 'rows', {
    isSound: ({ Data }) => Data.length > 0,
  })
  return Data[0]!
}

export async function GetProductList(entityCode: string, entityLob: string) {
  const request = {
    entityCode,
    entityLob,
    barCodeNumber: '',
    businessPlaceCode: '',
    employeeCode: '',
    employeeRole: '',
    entityRole: '',
    entityStateCode: '',
    moduleType: '',
    searchParam: '',
  } as const
  const { Data } = await read('SalesOrder/GetProductList', request, 'rows', { onNoAnswer: showAlert })
  // A product that came without its name goes by its other one, or by its id.
  return Data.map((product) => ({
    ...product,
    Material_Name: product.Material_Name || product.sProductName || String(product.iProductModelId),
  }))
}

const NOT_SUBMITTED = 'Error submitting Sales Order'

/** Gives the service's text for the user. */
export async function submitTsOrder(order: Omit<TSOrderRequest, keyof Actor>, draft: Draft) {
  const { Data } = await create('SalesOrder/SubmitSalesOrder', { ...order, ...actor() }, draft, {
    onNoAnswer: (_, advice) => Message.error(`${NOT_SUBMITTED}\n\n${advice}`),
    onRefusal: ({ Code, Data }) =>
      Message.error(Code === 300 && typeof Data === 'string' ? `${NOT_SUBMITTED}\n\n${Data}` : NOT_SUBMITTED),
  })
  return textOr(Data, 'The order has been submitted.')
}

export const submitTsOrderReview = (requestCode: string, decision: Decision) =>
  write('SalesOrder/EditApproveSalesOrder', { requestCode, ...decision, ...actor() })

export const submitTsOrderShortClose = (requestCode: string, draft: Draft) =>
  create('SalesOrder/SplitSalesOrder', { requestCode, isSplit: 0, isShortClose: 1, ...actor() }, draft)

export const submitSplitOrder = (split: SplitRequest, draft: Draft) =>
  create('SalesOrder/SplitSalesOrder', split, draft)

/** The plan is the customer's, whichever order opens it. */
export async function getCollectionPlan(Customer_Code: string) {
  const { Data } = await read(
    'SalesOrder/GetCollectionForm',
    { Request_Code: '', Customer_Code },
    { StartDate: 'text', MaxTillDate: 'text', Schedule_Data: 'rows?' },
  )
  return Data
}

export const updateCollectionPlan = (Customer_Code: string, plan: CollectionPlan) =>
  write('SalesOrder/SubmitCollectionPlan', { ...plan, Customer_Code, ...actor() })

export async function getDepotData(Customer_Code: string, Request_Code: string) {
  const { employeeCode } = actor()
  return (await read('SalesOrder/GetDepotData', { Customer_Code, employeeCode, Request_Code }, 'rows')).Data
}

export async function getDepotWiseStock(
  { Depot_Code, Depot_Name }: SplitDepot,
  lines: readonly StoredLine[],
) {
  const { Stock } = await read(
    'SalesOrder/GetDepotWiseStock',
    { depotCode: Depot_Code, material: lines.map(({ materialCode }) => ({ materialCode })) },
    'any',
    {
      isSound: ({ Stock }) => Array.isArray(Stock) && Stock.every(isRecord),
      ...failingWith(`Error getting Stock for Depot ${Depot_Name}. Please contact support`),
    },
  )
  return Stock
}

export const checkEnforcer = async () => (await read('SalesOrder/GetEnforcer', actor(), {})).Data
