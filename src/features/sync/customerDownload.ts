import { reactive } from 'vue'
import { messageOf } from '@/core/failures'
import { showAlert, showToast } from '@/core/feedback'
import { ArrayToCommaSepwithspace, getObjectFromKey } from '@/core/lists'
import { endLostSession } from '@/core/session'
import { userScope } from '@/core/user'
import { NOT_SIGNED_IN, UNREACHED } from '@/device/http'
import * as CustomerDao from '@/features/customers/CustomerDao'
import { choicesToldApart, type Choice } from '@/ui/fields/choice'
import ChoiceDialog from '@/ui/dialogs/ChoiceDialog.vue'
import { openDialog } from '@/ui/dialogs/dialogs'
import { syncData } from './LocalSyncDao'
import ProgressDialog from './ProgressDialog.vue'

const namesOf = (customers: Choice[]) => ArrayToCommaSepwithspace(customers, 'text', '')

async function chooseCustomers() {
  const customers = await CustomerDao.findAll({ ...userScope(), LOB: 'NA' })
  const choices = choicesToldApart(customers, 'Customer_Code', 'Customer_Name')
  const codes = await openDialog(ChoiceDialog, {
    title: 'Select Customers',
    choices,
    chosen: [],
    isMultiple: true,
    empty: 'You have no customers',
    confirm: 'Download',
  })
  return getObjectFromKey(choices, 'key', codes ?? [])
}

const STOPPED = 'You have stopped the download.'
/** The next customer would fare no better, and each may take as long as this one did. */
const ENDINGS = [STOPPED, UNREACHED, NOT_SIGNED_IN]

/** Empty once he is downloaded. */
const failureOf = ({ key }: Choice, stopped: Promise<string>) =>
  Promise.race([syncData(key).then(() => '', messageOf), stopped])

/** Lets the user choose customers and downloads them one after another. False when he chose nobody. */
export async function downloadCustomers() {
  const chosen = await chooseCustomers()
  if (!chosen.length) return false
  showToast(`You have chosen ${namesOf(chosen)}`)

  const progress = reactive({ done: 0 })
  const names = chosen.map(({ text }) => text)
  const end = () => STOPPED
  const stopped = openDialog(ProgressDialog, { names, progress }).then(end, end)
  const unchanged: typeof chosen = []
  let reason = ''
  for (const customer of chosen) {
    const failure = ENDINGS.includes(reason) ? reason : await failureOf(customer, stopped)
    if (failure) unchanged.push(customer)
    reason = failure || reason
    progress.done++
  }
  if (reason === NOT_SIGNED_IN) await endLostSession()
  if (reason) void showAlert(`${reason}\n\nStill as they were: ${namesOf(unchanged)}`)
  return true
}
