import { handover } from '@/core/handover'
import type { CustomerListItem } from './contract'

/** The customer chosen for a new order. The picker clears it at every entry. */
export const overdueAmountModel = handover<CustomerListItem>()
