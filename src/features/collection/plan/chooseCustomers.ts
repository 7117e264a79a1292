import { openDialog } from '@/ui/dialogs/dialogs'
import type { AgeingSlab, CollectionPlanRecord } from '../contract'
import { unitOf } from '../slabs'
import CustomerListDialog from './CustomerListDialog.vue'
import { withCustomers } from './rules'

/** Resolves with the plan's slabs as OK leaves them, or with nothing. */
export async function chooseCustomers(record: CollectionPlanRecord, slab: AgeingSlab, isOkVisible: boolean) {
  const chosen = await openDialog(CustomerListDialog, { slab, unit: unitOf(record), isOkVisible })
  return chosen && withCustomers(record.overDueInformation, slab.overdueAging, chosen)
}
