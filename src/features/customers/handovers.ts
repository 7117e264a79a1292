import { errand, handover } from '@/core/handover'
import type { CustomerListItem, DuplicateCheck } from './contract'
import type { RequestDraft } from './onboarding/request'

/** The customer chosen for a new order. The picker clears it at every entry. */
export const overdueAmountModel = handover<CustomerListItem>()

/** The customer whom the picker has handed over, if he is the one with this code. A reload loses him. */
export const pickedCustomer = (code: string) =>
  String(overdueAmountModel.value?.Customer_Code) === code ? overdueAmountModel.value : undefined

// The new-customer form takes one of these at its arrival.
export const newCustData = errand<{ duplicateCheck: DuplicateCheck }>()
export const copyModel = errand<RequestDraft>()
export const UpdateModel = errand<RequestDraft>()
