import { errand, handover } from '@/core/handover'
import type { BatchKey, InfoRequest, InvoiceRequest, NamedCustomer } from './contract'
import type { ReturnPage } from './detail/page'

/** The To customer of the IPT request that is being made. Its presence alone makes the request an IPT one. */
export const iptToCustomerModel = handover<NamedCustomer>()

/** The same for a request that the IPT list has opened to be filled in. */
export const toCustomerModel = handover<NamedCustomer>()

/**
 * The return that is being made. Both of its screens work on this one record, so that what was ticked and typed
 * is there on the way back as on the way forth.
 */
export const SelectedInvoices = handover<InvoiceRequest>()

export const ReturnBatchDetailModel = errand<BatchKey>()
export const ReturnInfoModel = errand<InfoRequest>()

/** The detail as it stood when the user went to look at a batch or a line. The lists clear it. */
export const ReturnDetailData = errand<ReturnPage>()
