// The one way to a file that the service names by its address. Only http and https addresses are followed.
import { Config } from '@/core/Config'
import { Handled, stopWith } from '@/core/failures'
import { showDone, whileBusy } from '@/core/feedback'
import { Log } from '@/core/log'
import { downloadFile } from '@/core/native'
import { endLostSession } from '@/core/session'
import { NO_WEB_ADDRESS, openTab, webAddress } from '@/device/downloads'
import { saveFile } from '@/device/files'
import { NOT_SIGNED_IN, SIGNED_OUT, UNREACHED, meaningOf } from '@/device/http'
import { hasConnection } from '@/device/network'

/** The whole address; it may be given from the service's own. Any other is explained, and stops the caller. */
export function checkedAddress(address: string) {
  const whole = webAddress(address, Config.serviceUrl)
  if (whole) return whole
  stopWith(NO_WEB_ADDRESS)
}

/** A large report takes longer than the browser remembers the press that asked for it. */
async function openWith(opener: (url: string) => boolean | Promise<boolean>, address: string) {
  const url = checkedAddress(address)
  if (await opener(url)) return
  await showDone('The file is ready. Press OK to open it.')
  await opener(url)
}

export const openAddress = (address: string) => openWith(openTab, address)

export const downloadAddress = (address: string) => openWith(Config.isApp ? downloadFile : openTab, address)

export const isOfService = (address: string) =>
  new URL(address, Config.serviceUrl).origin === new URL(Config.serviceUrl).origin

/** Nothing where no answer came. For any other failure the user is told why, and the caller stops. */
async function answerFor(url: string, signal?: AbortSignal) {
  // The sign-in is for the service alone, and a file store elsewhere may refuse a request that brings one.
  const credentials = isOfService(url) ? 'include' : 'same-origin'
  const response = await fetch(url, { credentials, signal }).catch(Log.d)
  signal?.throwIfAborted()
  if (!response) return undefined
  if (response.status === SIGNED_OUT && isOfService(url)) {
    void endLostSession()
    throw new Handled(NOT_SIGNED_IN)
  }
  if (!response.ok) stopWith(meaningOf(response.status))
  return response
}

/** The file itself. Tells the user why it can't be had, and stops the caller; he may then try again. */
export async function fetchAddress(address: string, signal?: AbortSignal) {
  const response = await answerFor(checkedAddress(address), signal)
  const content = await response?.blob().catch(Log.d)
  signal?.throwIfAborted()
  return content ?? stopWith(UNREACHED)
}

/** Neither a tab nor the browser's own download says why a file of last week stays away, so the service is asked first. */
const onceGranted = (open: typeof openAddress) => async (address: string) => {
  const url = checkedAddress(address)
  if (!hasConnection()) stopWith(UNREACHED)
  // Without an answer the browser may still get the file: not every server lets a script read.
  const response = isOfService(url) && (await whileBusy(() => answerFor(url), 'reading'))
  if (response) await response.body?.cancel()
  await open(url)
}

export const openStored = onceGranted(openAddress)
export const downloadStored = onceGranted(downloadAddress)

/** For a file that no browser shows. It is named after the address's last part. */
export async function saveAddress(address: string) {
  const content = await whileBusy(() => fetchAddress(address), 'reading')
  const name = new URL(checkedAddress(address)).pathname.split('/').at(-1)!
  saveFile(decodeURIComponent(name), content, 'application/octet-stream')
}
