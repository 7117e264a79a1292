import { showDone } from '@/core/feedback'
import { openDialog } from '@/ui/dialogs/dialogs'
import { GstSubmitPress } from '../CustomerDao'
import GstinDialog from './GstinDialog.vue'

type Customer = InstanceType<typeof GstinDialog>['$props']['customer']

/** `reread` brings the opener up to date, whether the service has accepted or not. */
export async function editGstin(customer: Customer, reread: () => Promise<unknown>) {
  const update = await openDialog(GstinDialog, { customer }, { send: GstSubmitPress, reread })
  if (!update) return
  if (update.Type === 'ADD') void showDone('GSTIN saved.')
  else if (customer.gstNo) void showDone('GSTIN deleted.')
  await reread()
}
