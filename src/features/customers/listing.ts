// What all lists of customers have in common.
import { formatNumber, toNumber } from '@/core/money'
import { contains } from '@/core/text'
import { userData, userScope, type LocationScope } from '@/core/user'
import type { CustomerListItem } from './contract'

export const CUSTOMER_ROW_HEIGHT = 68
export const BADGED_ROW_HEIGHT = 88

export const customerDesc = ({ Customer_Code, City, Territory_Name }: CustomerListItem) =>
  [Customer_Code, City, Territory_Name].filter(Boolean).join(' || ')

export const hasCodeOrName = (customer: CustomerListItem, sought: string) =>
  contains(customer.Customer_Code, sought) || contains(customer.Customer_Name, sought)

/** Not every back end sends its code. */
export const lobOf = ({ Lob_Code, Lob_Name }: Partial<Record<'Lob_Code' | 'Lob_Name', string | null>>) =>
  Lob_Code ?? userData.value.LOB.find(({ Title }) => Title === Lob_Name)?.Id ?? ''

/** A blocked customer may still be allowed new orders. */
export const mayOrder = ({
  Blocked,
  Allow_Blocked_Cust_For_New_Order,
}: Pick<CustomerListItem, 'Blocked' | 'Allow_Blocked_Cust_For_New_Order'>) =>
  !Blocked || String(Allow_Blocked_Cust_For_New_Order) === '1'

/** Green for a customer who is in credit, or needn't pay in advance. */
export function accountBalanceBadge({ OS, IsCustomerInException, AdvFlag }: CustomerListItem) {
  const balance = -toNumber(OS)
  const amount = `${balance ? formatNumber(Math.abs(balance)) : '0.00'} ${balance > 0 ? 'Cr' : 'Dr'}`
  const isClear = balance > 0 || IsCustomerInException === 'Y' || AdvFlag === 'N'
  return { text: `Account Balance: Rs. ${amount}`, tone: isClear ? 'green' : 'red' } as const
}

/** What the filter of a customer list gives. */
export type CustomerSelection = Omit<LocationScope, 'LOB'> & { lob?: string }

export const scopeOf = ({
  lob = 'NA',
  Zone,
  Region,
  State,
  Territory,
}: CustomerSelection): LocationScope => ({
  LOB: lob,
  Zone,
  Region,
  State,
  Territory,
})

/** Open lines of business become the user's own. With none of `lobs` left the text is empty, and matches nobody. */
export function withinLobs(scope: LocationScope, lobs?: string[]): LocationScope {
  const asked = scope.LOB === 'NA' ? userScope().LOB : scope.LOB
  if (!lobs) return { ...scope, LOB: asked }
  const kept = asked === 'NA' ? lobs : asked.split(',').filter((lob) => lobs.includes(lob))
  return { ...scope, LOB: kept.join(',') }
}
