// What the customer picker is opened for: `navTo(Customers, { data: key })`. A new flow is one entry here.
import { navTo } from '@/core/navigation'
import { DOMESTIC_LOBS, IB_LOBS } from '@/core/roles'
import { IBProductSelect, ProductSelect } from '@/features/orders/routes'
import type { CustomerListItem } from './contract'
import { overdueAmountModel } from './handovers'
import { Portfolio } from './routes'

export interface NextPage {
  /** The picker's title. */
  title: string
  /** The only lines of business that are listed. */
  lobs?: string[]
  /** Users who work from the device get their list from it when the service is out of reach. */
  worksOffline?: boolean
  /** The customer is handed on as `overdueAmountModel`, and the portfolio offers this page for the `lobs`. */
  startsOrder?: boolean
  /** Every customer when absent. */
  mayPress?(customer: CustomerListItem): boolean
  open(customerCode: string): Promise<void>
}

export type NextPageKey = keyof typeof nextPages

const nextPages = {
  Portfolio: { title: 'Customer Portfolio', open: (id): Promise<void> => navTo(Portfolio, { id }) },
  NewOrder: {
    title: 'Place New Order',
    lobs: DOMESTIC_LOBS,
    worksOffline: true,
    startsOrder: true,
    mayPress: ({ Blocked }) => !Blocked,
    open: (id): Promise<void> => navTo(ProductSelect, { id }),
  },
  IBSalesOrder: {
    title: 'New IB/EX Order',
    lobs: IB_LOBS,
    startsOrder: true,
    mayPress: ({ Blocked }) => !Blocked,
    open: (cid): Promise<void> => navTo(IBProductSelect, { cid }),
  },
} satisfies Record<string, NextPage>

const byKey = new Map<string, NextPage>(Object.entries(nextPages))

/** Nothing for an unknown key, which a typed address may hold. */
export const nextPageOf = (key: string) => byKey.get(key)

export const orderPageOf = (lob: string) =>
  [...byKey.values()].find(({ startsOrder, lobs }) => startsOrder && lobs?.includes(lob))

export function openNextPage(page: NextPage, customer: CustomerListItem) {
  if (page.startsOrder) overdueAmountModel.set(customer)
  return page.open(customer.Customer_Code)
}
