import { showToast } from '@/core/feedback'
import { openDialog } from '@/ui/dialogs/dialogs'
import { GstSubmitPress } from '../CustomerDao'
import GstinDialog from './GstinDialog.vue'

/** Resolves with whether the service answered a change, for good or ill: then the opener reads its data again. */
export async function editGstin(customer: InstanceType<typeof GstinDialog>['$props']['customer']) {
  const update = await openDialog(GstinDialog, { customer })
  if (!update) return false
  if (await GstSubmitPress(update)) showToast(update.Type === 'ADD' ? 'GSTIN saved.' : 'GSTIN deleted.')
  return true
}
