import { showAlert, showDone } from '@/core/feedback'
import { openSignInPage } from '@/core/session'
import { changePassword } from './LoginDao'
import { field, panel, showPanel, startPage } from './page'
import { passwordFields, typed, usualCheck } from './passwordFields'

const email = field('emailId', 'Enter Email Id', 'email', 'username')
const passwords = passwordFields('rePassword', usualCheck)

async function doChangePassword() {
  const problem = typed(email) ? passwords.problem() : 'Email is required'
  if (problem) return showAlert(problem)
  // Without a question and an answer the service keeps those that it has.
  await changePassword({ Email: typed(email), ...passwords.change(), Que: '', Ans: '' })
  await showDone('Password Sucessfully Updated')
  openSignInPage()
}

startPage()
void showPanel(
  panel('Change your password', [email, ...passwords.inputs], ['Change Password', doChangePassword]),
)
