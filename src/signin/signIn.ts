import { askBeforeLoss, askConfirmation, showAlert, showDone, whileBusy } from '@/core/feedback'
import { goOn } from '@/core/failures'
import { Log } from '@/core/log'
import { getSharedPref, resetDataBase } from '@/core/native'
import { completeLogout, endSignInAtService, openHostPage, readStoredUser, storeUser } from '@/core/session'
import type { UserRecord } from '@/core/userRecord'
import { describeWaiting } from '@/core/waiting'
import { settings } from '@/device/settings'
import { element } from '@/ui/dialogs/dom'
import type { SignInRequest } from './contract'
import * as LoginDao from './LoginDao'
import { caption, field, note, panel, showPanel, shownText } from './page'
import { passwordFields, typed, type PasswordCheck } from './passwordFields'

/** What sets one sign-in page apart from another. */
export interface SignIn {
  /** The host page opens here after a sign-in, and at every start while `syncPreference` is empty. */
  syncScreen: string
  syncPreference: string
  /** What the request tells of the device. */
  device?: () => Promise<Omit<SignInRequest, 'Email' | 'Pwd'>>
  /** For the change that a first sign-in forces. */
  checkPassword: PasswordCheck
  /** Whose password that changes. */
  addressOf(user: UserRecord, typed: string): string
}

/** Goes on to the host page with a stored user, and otherwise asks who this is. */
export async function startSignIn(signIn: SignIn) {
  const stored = (await completeLogout()) ? undefined : await readStoredUser()
  if (!stored) return showPanel(loginPanel(signIn))
  sessionStorage.setItem('userData', JSON.stringify(stored))
  openHostPage((await getSharedPref(signIn.syncPreference)) ? '' : firstScreen(signIn))
}

/** What the host page begins with comes while the user types, and not only once he is signed in. */
async function fetchHostPage() {
  const page = await (await fetch('app.html')).text()
  for (const [, href] of page.matchAll(/"([^"]+\.(?:js|css))"/g))
    document.head.append(element('link', { rel: 'prefetch', href }))
}

/** A plain browser has nothing to fill before the start screen. */
const firstScreen = ({ syncScreen }: SignIn) => (settings.isApp ? syncScreen : '')

function loginPanel(signIn: SignIn) {
  const email = field('txt_loginid', 'Email ID', 'email', 'username')
  const password = field('txt_passwd', 'Password', 'password', 'current-password')

  async function doLogin() {
    const [Email, Pwd] = [email.value, password.value]
    if (!Email || !Pwd) return showAlert('Enter Your Login Details')
    const user = await whileBusy(async () =>
      LoginDao.getLoggedInUserInfo({ Email, Pwd, ...(await signIn.device?.()) }),
    )
    // Or the cookie would give the last user's phone the rights of this one.
    if (!(await makeRoomFor(Email).catch(goOn))) return whileBusy(endSignInAtService)

    const record = JSON.stringify(user)
    sessionStorage.setItem('userData', record)
    const proceed = () => enter(record, firstScreen(signIn))
    if (String(user.First_Login) !== '1') return proceed()
    await showPanel(passwordPanel(signIn.addressOf(user, Email), signIn.checkPassword, proceed))
  }

  async function forgotPassword() {
    if (!email.value) return showAlert('Email is required')
    const question = await LoginDao.getSecurityQuestion(email.value)
    await showPanel(questionPanel(email.value, question, () => showPanel(login)))
  }

  const login = panel('Sign in', [email, password], ['Login', doLogin], ['Forgot Password?', forgotPassword])
  login.addEventListener('input', () => fetchHostPage().catch(Log.d), { once: true })
  return login
}

/** The device holds one user's data. False when the user would rather keep the last one's. */
async function makeRoomFor(email: string) {
  if (!settings.isApp) return true
  const previous = await readStoredUser('prev_user_data')
  if (!previous || previous.Employee_Email.toLowerCase() === email.toLowerCase()) return true

  const question =
    'You are Trying to login Different Email this will Erase your Previous data ..,Are you sure want to continue ?'
  const waiting = await whileBusy(describeWaiting)
  const isAgreed = await (waiting
    ? askBeforeLoss(`${question}\n\nNot sent yet: ${waiting}. What has not been sent is deleted.`)
    : askConfirmation(question))
  if (isAgreed) await whileBusy(resetDataBase)
  return isAgreed
}

async function enter(record: string, screen: string) {
  await storeUser(record)
  openHostPage(screen)
}

function passwordPanel(Email: string, check: PasswordCheck, onChanged: () => Promise<void>) {
  const passwords = passwordFields('txt_renterPassword', check)
  const question = field('SecurityQuestion1', 'Enter Security Question', 'text')
  const answer = field('securityAnswer1', 'Enter Answer', 'text')

  async function doResetPassword() {
    const problem = passwords.problem()
    if (problem) return showAlert(problem)
    if (!typed(question)) return showAlert('Sequrity Question is Required')
    if (!typed(answer)) return showAlert('Sequrity answer is Required')
    await LoginDao.changePassword({ Email, ...passwords.change(), Que: typed(question), Ans: typed(answer) })
    await onChanged()
  }

  const hint = note('The old password is the one that you have just signed in with.')
  const content = [hint, ...passwords.inputs, caption('Security Questions'), question, answer]
  return panel('Choose your password', content, ['Submit', doResetPassword])
}

function questionPanel(email: string, asked: string, goBack: () => void) {
  const question = shownText('securityQuestion1', 'Enter Security Question', asked)
  const answer = field('answer1', 'Enter Answer', 'text')

  async function DoSumbitQuestion() {
    if (!answer.value) return showAlert('Please Enter Answer')
    await LoginDao.checkAnswer(email, answer.value)
    await showDone('Password has beed send to your Email A/c  please check and continue')
    goBack()
  }

  return panel('Recover your password', [question, answer], ['Submit', DoSumbitQuestion], ['Back', goBack])
}
