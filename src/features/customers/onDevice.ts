// What the device answers in the service's place.
import { callLocalDB, saveOutbound, type Row } from '@/core/localDB'
import { noGstin } from '@/core/taxNumbers'
import { userScope, type LocationScope } from '@/core/user'
import { isFilled } from '@/features/sync/LocalSyncDao'
import type {
  CustomerFacts,
  CustomerListItem,
  CustomerRecord,
  DuplicateSearch,
  NewCustomerRequest,
  ProfilePhoto,
} from './contract'
import * as Queries from './queries'

export { isFilled as hasCustomers }

export type DeviceLack = 'unfilled' | 'otherArea'

type ListRow = Omit<CustomerListItem, 'Blocked'> & { Blocked: string }

type PortfolioRow = Omit<CustomerFacts, 'Customer_Blocked_Status'> & {
  Customer_Blocked_Status: string
} & Pick<Row<'CustomerMaster'>, Exclude<keyof CustomerRecord, 'Customer'>>

export async function findAllCustomer(scope: LocationScope): Promise<CustomerListItem[]> {
  const { Data } = await callLocalDB<ListRow>(Queries.findAllCustomer(scope))
  return Data.map((row) => ({
    ...row,
    gstNo: row.gstNo === noGstin ? '' : row.gstNo,
    Blocked: row.Blocked === 'Y',
  }))
}

/** Why the device may have no customer for the user: it was never filled, or for another area than his. */
export async function lackOfCustomers(): Promise<DeviceLack | undefined> {
  if (!(await isFilled())) return 'unfilled'
  const everywhere = { LOB: 'NA', Zone: 'NA', State: 'NA', Region: 'NA', Territory: 'NA' }
  const [own, all] = await Promise.all([userScope(), everywhere].map(findAllCustomer))
  return !own!.length && all!.length ? 'otherArea' : undefined
}

/** A customer who isn't on the device has no facts, and counts as blocked. Nothing calls it at present. */
export async function GetCustomer(customerCode: string): Promise<CustomerRecord<Partial<CustomerFacts>>> {
  const { Data } = await callLocalDB<Partial<PortfolioRow>>(Queries.getCustomerPortfolio(customerCode))
  const { Overdue, Payments, Orders, AccountSummary, ...row } = Data[0] ?? {}
  const listOf = (text?: string) => JSON.parse(text || '[]')
  return {
    Customer: {
      ...row,
      gstNo: row.gstNo === noGstin ? '' : row.gstNo,
      Customer_Blocked_Status: row.Customer_Blocked_Status !== 'N',
    },
    Overdue: listOf(Overdue),
    Total_Overdue: row.Total_Overdue ?? 0,
    Payments: listOf(Payments),
    Total_Payment: row.Total_Payment ?? 0,
    Orders: listOf(Orders),
    Total_Order: row.Total_Order ?? 0,
    AccountSummary: listOf(AccountSummary),
  }
}

export const UpdateCustomerProfile = ({ CustomerCode, ...photo }: ProfilePhoto) =>
  saveOutbound('CustomerProfile', () => ({ ...photo, Customer_Code: CustomerCode }))

export async function searchCustomer(search: DuplicateSearch) {
  type Match = Pick<Row<'CustomerMaster'>, 'Customer_Code' | 'Customer_Name' | 'City'>
  const { Data } = await callLocalDB<Match>(Queries.getDuplicateCustomer(search))
  const Customer = Data.map((row) => ({ Code: row.Customer_Code, Name: row.Customer_Name, City: row.City }))
  return { Code: Customer.length ? 301 : 200, Data: { Customer } }
}

/** Also for an update, which the outbound run knows by its `RequestCode`. Nothing calls it at present. */
export const CreateNewCustomer = (request: NewCustomerRequest) =>
  saveOutbound('NC_Master', () => ({ Customer_Name: request.firm.name, Data: request }))
