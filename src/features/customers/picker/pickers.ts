import type { Ref } from 'vue'
import type { Route } from '@/core/route'
import { contains } from '@/core/text'
import type { LocationScope } from '@/core/user'
import { CustomerFilter, OverdueCustomerFilter } from '@/filters/CustomerFilter'
import { useFilter } from '@/filters/useFilter'
import type { CustomerListItem } from '../contract'
import { findAll, findAllCustomer2 } from '../CustomerDao'
import { overdueAmountModel } from '../handovers'
import { hasCodeOrName, withinLobs, type CustomerSelection } from '../listing'
import { nextPages, overduePages, type NextPage } from '../nextPages'
import { Customers, OverDueCustomerList } from '../routes'

export interface Picker {
  route: Route<{ data: string }>
  pages: Record<string, NextPage>
  /** In place of the next page's. */
  title?: string
  searchLabel: string
  matches(customer: CustomerListItem, sought: string): boolean
  createFilter(): {
    chosen: Readonly<Ref<unknown>>
    open(show: (selection: CustomerSelection) => unknown): unknown
    reset(): void
  }
  read(scope: LocationScope, nextPage?: NextPage): Promise<CustomerListItem[]>
  onEntry?(): void
}

export const customerList: Picker = {
  route: Customers,
  pages: nextPages,
  searchLabel: 'Search by name or code',
  matches: hasCodeOrName,
  createFilter: () => useFilter(CustomerFilter),
  read: (scope, nextPage) => (nextPage?.read ?? findAllCustomer2)(withinLobs(scope, nextPage?.lobs)),
  onEntry: () => overdueAmountModel.clear(),
}

export const overdueList: Picker = {
  route: OverDueCustomerList,
  pages: overduePages,
  title: 'Overdue by Customer',
  searchLabel: 'Search by name',
  matches: ({ Customer_Name }, sought) => contains(Customer_Name, sought),
  createFilter: () => useFilter(OverdueCustomerFilter),
  read: (scope) => findAll({ ...scope, LOB: 'NA' }),
}
