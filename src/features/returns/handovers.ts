import { handover } from '@/core/handover'
import type { BatchKey, InfoRequest, InvoiceSelection, NamedCustomer } from './contract'
import type { ReturnPage } from './detail/page'

/** The To customer of the IPT request that is being made. Its presence alone makes the request an IPT one. */
export const iptToCustomerModel = handover<NamedCustomer>()

/** The same for a request that the IPT list has opened to be filled in. */
export const toCustomerModel = handover<NamedCustomer>()

export const SelectedInvoices = handover<InvoiceSelection>()
export const ReturnBatchDetailModel = handover<BatchKey>()
export const ReturnInfoModel = handover<InfoRequest>()

/** The detail as it stood when the user went to look at a batch or a line. The lists clear it. */
export const ReturnDetailData = handover<ReturnPage>()
