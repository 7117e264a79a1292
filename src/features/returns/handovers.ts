import { reactive } from 'vue'
import { errand, handover } from '@/core/handover'
import { navTo } from '@/core/navigation'
import { userData } from '@/core/user'
import type { BatchKey, InfoRequest, InvoiceRequest, IptMarking, NamedCustomer } from './contract'
import { iptMarkingOf } from './requestHead'
import { InvoiceSelect } from './routes'

/**
 * The return that is being made. Both of its screens work on this one record, so that what was ticked and typed
 * is there on the way back as on the way forth.
 */
export const SelectedInvoices = handover<InvoiceRequest>()

/** With a second customer, who gets the goods, it is an IPT request. */
export function startReturn({ Customer_Code, Customer_Name }: NamedCustomer, to?: NamedCustomer) {
  const { Employee_Code } = userData.value
  const request = { Customer_Code, Customer_Name, Invoice_List: [], Employee_Code, ...iptMarkingOf(to) }
  SelectedInvoices.set(reactive(request))
  return navTo(InvoiceSelect, { customerId: Customer_Code })
}

/** To whom the goods of a return go that its list has opened to be filled in. The service may tell it there only. */
export const toCustomerModel = handover<IptMarking>()

export const ReturnBatchDetailModel = errand<BatchKey>()
export const ReturnInfoModel = errand<InfoRequest>()
