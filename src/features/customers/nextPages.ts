// What the customer picker is opened for: `navTo(Customers, { data: key })`. A new flow is one entry here.
import { navTo } from '@/core/navigation'
import { DOMESTIC_LOBS, IB_LOBS } from '@/core/roles'
import type { LocationScope } from '@/core/user'
import {
  EnhanceCreditLimitRequest,
  IBEnhanceCreditLimitRequest,
  IBUnblockCustomer,
  UnblockCustomer,
} from '@/features/credit/routes'
import { LiquidityTracker } from '@/features/liquidity/routes'
import { IBProductSelect, ProductSelect, TSProductSelect } from '@/features/orders/routes'
import { startReturn } from '@/features/returns/handovers'
import { SyncList } from '@/features/sync/routes'
import type { Tone } from '@/ui/tone'
import type { CustomerListItem } from './contract'
import { findAllAdvBiling, findAllCustomer2, findAllEvenOffline, isFromDevice } from './CustomerDao'
import { overdueAmountModel } from './handovers'
import { accountBalanceBadge, mayOrder } from './listing'
import { Portfolio } from './routes'

export interface NextPage {
  /** The picker's title. */
  title: string
  /** The only lines of business that are listed. */
  lobs?: string[]
  /** The general list, from the service, when absent. */
  read?(scope: LocationScope): Promise<CustomerListItem[]>
  /** A line of its own in every row. */
  badgeOf?(customer: CustomerListItem): { text: string; tone: Tone }
  /** Every customer when absent. */
  mayPress?(customer: CustomerListItem): boolean
  open(customer: CustomerListItem): Promise<void>
  /** What it takes from the device, for the line that says how old that is. */
  dataOfDevice?(customers: CustomerListItem[]): string | undefined
  /** Leads to where that is brought up to date. */
  refresh?(): unknown
}

/** For a page that needs more of the customer than his code: it finds him in `overdueAmountModel`. */
const handingOver = (open: (customerCode: string) => Promise<void>) => (customer: CustomerListItem) => {
  overdueAmountModel.set(customer)
  return open(customer.Customer_Code)
}

const isBlocked = ({ Blocked }: CustomerListItem) => !!Blocked

/** It stays the same list, which is known as the device's. */
const blockedFirst = (customers: CustomerListItem[]) =>
  customers.sort((one, other) => Number(isBlocked(other)) - Number(isBlocked(one)))

/** An old one refuses a customer before any form opens. */
const blocksOfDevice = (customers: CustomerListItem[]) => (isFromDevice(customers) ? 'Blocks' : undefined)

const moduleList = (Type: string) => ({ path: 'Customer/GetCustomerListModuleWise', Type }) as const

export type NextPageKey =
  | 'Portfolio'
  | 'NewOrder'
  | 'IBSalesOrder'
  | 'TSOrder'
  | 'LiquidityTracker'
  | 'SalesReturn'
  | 'EnhanceCreditLimitRequest'
  | 'IBEnhanceCreditLimitRequest'
  | 'UnblockCustomerRequest'
  | 'IBUnblockCustomerRequest'

export const nextPages: Record<NextPageKey, NextPage> = {
  Portfolio: {
    title: 'Customer Portfolio',
    open: ({ Customer_Code }) => navTo(Portfolio, { id: Customer_Code }),
  },
  NewOrder: {
    title: 'Place New Order',
    lobs: DOMESTIC_LOBS,
    read: findAllEvenOffline,
    mayPress: ({ Blocked }) => !Blocked,
    open: handingOver((id) => navTo(ProductSelect, { id })),
    dataOfDevice: (customers) => (isFromDevice(customers) ? 'Stock, credit and blocks' : 'Stock and credit'),
    refresh: () => navTo(SyncList),
  },
  IBSalesOrder: {
    title: 'New IB/EX Order',
    lobs: IB_LOBS,
    mayPress: mayOrder,
    open: handingOver((cid) => navTo(IBProductSelect, { cid })),
  },
  TSOrder: {
    title: 'New Sales Order',
    read: findAllAdvBiling,
    badgeOf: accountBalanceBadge,
    mayPress: mayOrder,
    open: handingOver((id) => navTo(TSProductSelect, { id })),
  },
  SalesReturn: {
    title: 'New Sales Return',
    open: (customer) => startReturn(customer),
  },
  LiquidityTracker: {
    title: 'Count Customer Stock',
    read: findAllEvenOffline,
    open: handingOver((id) => navTo(LiquidityTracker, { id })),
  },
  EnhanceCreditLimitRequest: {
    title: 'New Credit Limit Request',
    read: (scope) => findAllCustomer2(scope, moduleList('ECL')),
    open: ({ Customer_Code }) => navTo(EnhanceCreditLimitRequest, { fType: 'add', id: Customer_Code }),
  },
  IBEnhanceCreditLimitRequest: {
    title: 'New IB/EX Limit Request',
    lobs: IB_LOBS,
    read: findAllEvenOffline,
    open: ({ Customer_Code }) => navTo(IBEnhanceCreditLimitRequest, { fType: 'add', id: Customer_Code }),
  },
  UnblockCustomerRequest: {
    title: 'New Unblock Request',
    read: async (scope) => blockedFirst(await findAllEvenOffline(scope, moduleList('UBLC'))),
    mayPress: isBlocked,
    open: ({ Customer_Code }) => navTo(UnblockCustomer, { fType: 'add', id: Customer_Code }),
    dataOfDevice: blocksOfDevice,
  },
  IBUnblockCustomerRequest: {
    title: 'New IB/EX Unblock Request',
    lobs: IB_LOBS,
    read: async (scope) => blockedFirst(await findAllEvenOffline(scope)),
    mayPress: isBlocked,
    open: ({ Customer_Code }) => navTo(IBUnblockCustomer, { fType: 'add', id: Customer_Code }),
    dataOfDevice: blocksOfDevice,
  },
}

export type OverduePageKey =
  | 'Portfolio'
  | 'NewOrder'
  | 'LiquidityTracker'
  | 'EnhanceCreditLimitRequest'
  | 'UnblockCustomerRequest'
  | 'UnblockCustomer'

/** The overdue list has keys of its own. It reads one list for all of them, and uses only the press. */
export const overduePages: Record<OverduePageKey, NextPage> = {
  Portfolio: nextPages.Portfolio,
  NewOrder: nextPages.NewOrder,
  LiquidityTracker: nextPages.LiquidityTracker,
  EnhanceCreditLimitRequest: nextPages.EnhanceCreditLimitRequest,
  UnblockCustomerRequest: nextPages.UnblockCustomerRequest,
  UnblockCustomer: {
    ...nextPages.UnblockCustomerRequest,
    open: ({ Customer_Code }) => navTo(UnblockCustomer, { id: Customer_Code }),
  },
}

/** The order that the portfolio offers for a customer of this line. */
export const orderPageOf = (lob: string) =>
  [nextPages.NewOrder, nextPages.IBSalesOrder].find(({ lobs }) => lobs?.includes(lob))
