// The two pages and the ways between them.
import { NOT_SIGNED_IN, fetchForm } from '@/device/http'
import { settings } from '@/device/settings'
import { stopWarningAtLeaving } from './entries'
import { goOn } from './failures'
import { showLastWord } from './feedback'
import { Log } from './log'
import { getSharedPref, setSharedPref } from './native'
import { parseUserRecord } from './userRecord'

export const readStoredUser = async (key: 'user_data' | 'prev_user_data' = 'user_data') =>
  parseUserRecord(await getSharedPref(key))

// Both replace the history entry, so that going back never lands on a page that leads forward again.
export const openHostPage = (hash = '') => location.replace(`app.html${hash}`)
export const openSignInPage = () => location.replace('index.html')

/** Logging off must work without signal, so the service is told but hardly waited for. */
export const endSignInAtService = () =>
  fetchForm(`${settings.serviceUrl}Login/LogOff`, {}, { signal: AbortSignal.timeout(1500) }).catch(Log.d)

/** "prev_user_data" and the requests that wait on the device stay. */
async function forgetUser() {
  await setSharedPref('user_data', '').catch(goOn)
  sessionStorage.removeItem('userData')
  await endSignInAtService()
}

const LOG_OFF = '#logOff'

/** It is the sign-in page that logs the user off, once he has reached it. */
const doLogout = () => location.replace(`index.html${LOG_OFF}`)

/** True if he has just logged off, also where a full disk has kept his record. */
export async function completeLogout() {
  if (location.hash !== LOG_OFF) return false
  await forgetUser()
  history.replaceState(null, '', location.pathname)
  return true
}

/** In this order: cut off between the two, the device must not hold a user whom the next sign-in doesn't know of. */
export async function storeUser(record: string) {
  await setSharedPref('prev_user_data', record)
  await setSharedPref('user_data', record)
}

export function leaveForSignIn() {
  stopWarningAtLeaving()
  doLogout()
}

/** Says why the user can't go on, then logs off. */
export async function endSession(title: string, text: string) {
  await showLastWord({ title, text, icon: 'warning', buttons: ['Log Off'] })
  leaveForSignIn()
}

/** For a device on which the page can't work as it is. */
export async function giveUpStart(reason: string) {
  await showLastWord({ title: 'Tova Cannot Start', icon: 'warning', text: reason, buttons: ['Try Again'] })
  stopWarningAtLeaving()
  location.reload()
}

type Renewal = () => Promise<unknown>
let renewal: Renewal = () => endSession('Signed Out', NOT_SIGNED_IN)
let underWay: Promise<unknown> | undefined

/** How a page lets the user sign in again without leaving what he has on screen. */
export const renewSessionsBy = (ask: Renewal) => void (renewal = ask)

/** Several requests may find out at once that the sign-in has ended. */
export function endLostSession(): Promise<unknown> {
  underWay ??= renewal().finally(() => (underWay = undefined))
  return underWay
}
