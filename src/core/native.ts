// The phone's side in plain operations. A failure is shown here and stops the caller.
import { exec } from '@/device/plugin'
import { HOW_TO_ALLOW_LOCATION, fixPosition } from '@/device/position'
import { Handled, messageOf } from './failures'
import { showAlert, showToast, whileBusy } from './feedback'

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

/** "false" when the position can't be had. */
export const checkGPS = () => reported(exec('Hello', 'checkGPS'))

/** No page may open the phone's settings, so the user is told the way. */
export const startkGPSSettings = () => showAlert(HOW_TO_ALLOW_LOCATION)

export const getGeoLocation = () => reported(fixPosition(), 'geolocation error :')

/** Phones take a while to show the camera, and a second press would open another. */
const CAMERA_OPENING_TIME = 5000
let cameraOpenedAt = -Infinity

/** A JPEG data URL, or nothing when no photo was taken. Await nothing slow between the user's press and this. */
export async function getPictureFromCamera() {
  // Not every browser tells of a camera that was closed, so a later press isn't held back.
  if (performance.now() - cameraOpenedAt < CAMERA_OPENING_TIME) throw new Handled('The camera is opening')
  cameraOpenedAt = performance.now()
  try {
    // Busy, so that a form can't be sent without the photo that was just taken.
    return await reported(exec('Hello', 'openCamera', whileBusy), 'error :')
  } finally {
    cameraOpenedAt = -Infinity
  }
}

/** A browser doesn't tell a camera that was refused from one that was closed. */
export const sayNoPhotoWasTaken = () =>
  showToast("No photo was taken. If the camera didn't open, allow it in the phone's settings.")

/** Takes http and https addresses only. */
export const downloadFile = (url: string) => reported(exec('Hello', 'downloadFile', url))

export async function getDeviceData(): Promise<{ reg_id: string; meid: string }> {
  return JSON.parse(await reported(exec('Hello', 'getDeviceData')))
}

export const resetDataBase = () => reported(exec('Hello', 'resetData'))
