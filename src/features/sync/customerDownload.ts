import { reactive } from 'vue'
import { showAlert, showToast } from '@/core/feedback'
import { ArrayToCommaSepwithspace, getObjectFromKey } from '@/core/lists'
import { Log } from '@/core/log'
import { userScope } from '@/core/user'
import * as CustomerDao from '@/features/customers/CustomerDao'
import { choicesOf } from '@/ui/fields/choice'
import ChoiceDialog from '@/ui/dialogs/ChoiceDialog.vue'
import { openDialog } from '@/ui/dialogs/dialogs'
import { syncData } from './LocalSyncDao'
import ProgressDialog from './ProgressDialog.vue'

const namesOf = (customers: { Customer_Name: string }[]) =>
  ArrayToCommaSepwithspace(customers, 'Customer_Name', '')

async function chooseCustomers() {
  const customers = await CustomerDao.findAll({ ...userScope(), LOB: 'NA' })
  const codes = await openDialog(ChoiceDialog, {
    title: 'Select Customers',
    choices: choicesOf(customers, 'Customer_Code', 'Customer_Name'),
    chosen: [],
    isMultiple: true,
    empty: 'You have no customers',
    confirm: 'Download',
  })
  return getObjectFromKey(customers, 'Customer_Code', codes ?? [])
}

/** Lets the user choose customers and downloads them one after another. False when he chose nobody. */
export async function downloadCustomers() {
  const chosen = await chooseCustomers()
  if (!chosen.length) return false
  showToast(`You have chosen ${namesOf(chosen)}`)

  const progress = reactive({ done: 0 })
  void openDialog(ProgressDialog, { names: chosen.map(({ Customer_Name }) => Customer_Name), progress })
  const failed: typeof chosen = []
  for (const customer of chosen) {
    await syncData(customer.Customer_Code).catch((error: unknown) => {
      Log.d(error)
      failed.push(customer)
    })
    progress.done++
  }
  if (failed.length) void showAlert(`These customers could not be downloaded: ${namesOf(failed)}`)
  return true
}
