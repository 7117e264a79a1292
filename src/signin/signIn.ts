import { askConfirmation, showAlert, whileBusy } from '@/core/feedback'
import { getDeviceData, getSharedPref, resetDataBase, setSharedPref } from '@/core/native'
import { newPasswordProblem } from '@/core/password'
import { openHostPage, readStoredUser } from '@/core/session'
import * as LoginDao from './LoginDao'
import { caption, field, panel, showPanel } from './page'

const SYNC_SCREEN = '#/Sync/list'

/** Goes on to the host page with a stored user, and otherwise asks who this is. */
export async function startSignIn() {
  const stored = await readStoredUser()
  if (!stored) return showPanel(loginPanel())
  sessionStorage.setItem('userData', JSON.stringify(stored))
  openHostPage((await getSharedPref('SyncStatus')) ? '' : SYNC_SCREEN)
}

function loginPanel() {
  const email = field('txt_loginid', 'Email ID', 'email', 'username')
  const password = field('txt_passwd', 'Password', 'password', 'current-password')

  async function doLogin() {
    if (!email.value || !password.value) return showAlert('Enter Your Login Details')
    const user = await whileBusy(async () => {
      const { meid, reg_id } = await getDeviceData()
      const device = { MEID: meid, TYPE: 'Android', AppDeviceId: reg_id } as const
      return LoginDao.getLoggedInUserInfo({ Email: email.value, Pwd: password.value, ...device })
    })
    if (!(await makeRoomFor(email.value))) return

    const record = JSON.stringify(user)
    sessionStorage.setItem('userData', record)
    if (String(user.First_Login) === '1') showPanel(passwordPanel(user.Employee_Email, () => enter(record)))
    else await enter(record)
  }

  async function forgotPassword() {
    if (!email.value) return showAlert('Email is required')
    const question = await LoginDao.getSecurityQuestion(email.value)
    showPanel(questionPanel(email.value, question, () => showPanel(login)))
  }

  const login = panel('Sign in', [email, password], ['Login', doLogin], ['Forgot Password?', forgotPassword])
  return login
}

/** The device holds one user's data. False when the user would rather keep the last one's. */
async function makeRoomFor(email: string) {
  const previous = await readStoredUser('prev_user_data')
  if (!previous || previous.Employee_Email.toLowerCase() === email.toLowerCase()) return true

  const isAgreed = await askConfirmation(
    'You are Trying to login Different Email this will Erase your Previous data ..,Are you sure want to continue ?',
  )
  if (isAgreed) await whileBusy(resetDataBase)
  return isAgreed
}

async function enter(record: string) {
  // In this order: cut off between the two, the device must not hold a user whom the next sign-in doesn't know of.
  await setSharedPref('prev_user_data', record)
  await setSharedPref('user_data', record)
  openHostPage(SYNC_SCREEN)
}

function passwordPanel(Email: string, onChanged: () => Promise<void>) {
  const old = field('oldPassword', 'Enter Old Password', 'password', 'current-password')
  const next = field('newPassword', 'Enter New Password', 'password', 'new-password')
  const repeated = field('txt_renterPassword', 'Renter New Password', 'password', 'new-password')
  const question = field('SecurityQuestion1', 'Enter Security Question', 'text')
  const answer = field('securityAnswer1', 'Enter Answer', 'text')

  async function doResetPassword() {
    const typed = (input: HTMLInputElement) => input.value.trim()
    const change = {
      Email,
      Old_Pwd: typed(old),
      New_Pwd: typed(next),
      Que: typed(question),
      Ans: typed(answer),
    }
    const problem = newPasswordProblem(
      change.Old_Pwd,
      change.New_Pwd,
      typed(repeated),
      'Password does not Match',
    )
    if (problem) return showAlert(problem)
    if (!change.Que) return showAlert('Sequrity Question is Required')
    if (!change.Ans) return showAlert('Sequrity answer is Required')
    await LoginDao.changePassword(change)
    await onChanged()
  }

  const content = [old, next, repeated, caption('Security Questions'), question, answer]
  return panel('Choose your password', content, ['Submit', doResetPassword])
}

function questionPanel(email: string, asked: string, goBack: () => void) {
  const question = field('securityQuestion1', 'Enter Security Question', 'text')
  question.value = asked
  question.disabled = true
  const answer = field('answer1', 'Enter Answer', 'text')

  async function DoSumbitQuestion() {
    if (!answer.value) return showAlert('Please Enter Answer')
    await LoginDao.checkAnswer(email, answer.value)
    await showAlert('Password has beed send to your Email A/c  please check and continue')
    goBack()
  }

  return panel('Recover your password', [question, answer], ['Submit', DoSumbitQuestion], ['Back', goBack])
}
