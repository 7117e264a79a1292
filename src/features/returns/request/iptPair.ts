import type { NamedCustomer } from '../contract'

export interface IptPair<Customer extends NamedCustomer> {
  from?: Customer
  to?: Customer
}

export const roleIn = (pair: IptPair<NamedCustomer>, { Customer_Code }: NamedCustomer) =>
  (['from', 'to'] as const).find((role) => pair[role]?.Customer_Code === Customer_Code)

/** A press takes the customer's role away, or gives him the first free one. Nothing when none is free. */
export function afterPress<Customer extends NamedCustomer>(
  pair: IptPair<Customer>,
  customer: Customer,
): IptPair<Customer> | undefined {
  const role = roleIn(pair, customer)
  if (role) return { ...pair, [role]: undefined }
  if (!pair.from) return { ...pair, from: customer }
  return pair.to ? undefined : { ...pair, to: customer }
}
