import { handover } from '@/core/handover'
import type { CustomerListItem, DuplicateCheck } from './contract'
import type { Draft } from './onboarding/request'

/** The customer chosen for a new order. The picker clears it at every entry. */
export const overdueAmountModel = handover<CustomerListItem>()

// The new-customer form takes one of these at its arrival.
export const newCustData = handover<{ duplicateCheck: DuplicateCheck }>()
export const copyModel = handover<Draft>()
export const UpdateModel = handover<Draft>()
