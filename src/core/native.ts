// The phone's side in plain operations. A failure is shown here and stops the caller.
import { exec } from '@/device/plugin'
import { Handled, messageOf } from './failures'
import { showAlert } from './feedback'

export async function reported<T>(action: Promise<T>, prefix = 'Error '): Promise<T> {
  try {
    return await action
  } catch (cause) {
    void showAlert(prefix + messageOf(cause))
    throw new Handled(messageOf(cause), { cause })
  }
}

export const setSharedPref = (key: string, value: string | object) =>
  reported(exec('Hello', 'setSharedPrefCall', { key, value }), 'Error :')

export const getSharedPref = (key: string) => reported(exec('Hello', 'getSharedPrefCall', { key }))

export async function getDeviceData(): Promise<{ reg_id: string; meid: string }> {
  return JSON.parse(await reported(exec('Hello', 'getDeviceData')))
}

export const resetDataBase = () => reported(exec('Hello', 'resetData'))
