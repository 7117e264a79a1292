// The one way to a file that the service names by its address. Only http and https addresses are followed.
import { Config } from '@/core/Config'
import { stopWith } from '@/core/failures'
import { showDone } from '@/core/feedback'
import { Log } from '@/core/log'
import { downloadFile } from '@/core/native'
import { NO_WEB_ADDRESS, openTab, webAddress } from '@/device/downloads'
import { saveFile } from '@/device/files'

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

/** For a file that no browser shows. It is named after the address's last part. */
export async function saveAddress(address: string) {
  const url = new URL(checkedAddress(address))
  try {
    const response = await fetch(url)
    if (!response.ok) throw new Error(`${url.pathname}: status ${response.status}`)
    const name = decodeURIComponent(url.pathname.split('/').at(-1)!)
    saveFile(name, await response.blob(), 'application/octet-stream')
  } catch (error) {
    Log.e(error)
  }
}
