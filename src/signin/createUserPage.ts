import { showAlert, showDone } from '@/core/feedback'
import { errorMessage } from '@/core/service'
import { submitCreateUser } from '@/features/support/SupportNewDao'
import { field, note, panel, showPanel, startPage } from './page'

const email = field('txt_loginid', 'Email ID', 'email')
const password = field('txt_passwd', 'Password', 'password', 'new-password')

async function doCreateUser() {
  if (!email.value || !password.value) return showAlert('Enter Your Login Details')
  await submitCreateUser(email.value, password.value, {
    // Anybody can open this page, so it has no sign-in to end: it just shows the refusal.
    isOpenPath: true,
    onRefusal: ({ Code, Data }) => (Data && typeof Data === 'string' ? showAlert(Data) : errorMessage(Code)),
    onEmptyReply: () => showAlert('Wrong Username Or Password'),
  })
  email.value = password.value = ''
  await showDone('User Successfully Created')
}

startPage()
const whoMay = note('For the support team, while signed in on this device.')
void showPanel(panel('Create User', [whoMay, email, password], ['Submit', doCreateUser]))
