import type { IptMarking, NamedCustomer, RequestHead, RequestKey } from './contract'
import type { RequestArguments } from './routes'

export const iptMarkingOf = (to: NamedCustomer | undefined): IptMarking =>
  to
    ? { IsFromIPT: 1, ToCustomerCode: to.Customer_Code, ToCustomerName: to.Customer_Name }
    : { IsFromIPT: 0, ToCustomerCode: 'NA', ToCustomerName: 'NA' }

/** Nothing for a plain return. */
export const toCustomerOf = ({ ToCustomerCode, ToCustomerName }: RequestHead) =>
  ToCustomerCode && ToCustomerCode !== 'NA'
    ? { Customer_Code: ToCustomerCode, Customer_Name: ToCustomerName ?? '' }
    : undefined

export const requestKeyOf = ({ requestId, customerId }: RequestArguments): RequestKey => ({
  Customer_Code: customerId,
  Request_Code: requestId,
})
