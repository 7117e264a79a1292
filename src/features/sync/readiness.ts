import { shallowRef } from 'vue'
import { getSharedPref } from '@/core/native'
import { screensStored } from '@/device/installation'
import { isFilled } from './LocalSyncDao'

/** Until then, one that hasn't been opened yet may not open without a signal. */
export const areScreensStored = shallowRef(false)
void screensStored().then(() => (areScreensStored.value = true))

/** Whether the first download has ever come to its end. */
export const hasData = shallowRef(true)
export async function checkData() {
  // The preference answers at once. The database knows better, but takes seconds to open for the first time.
  hasData.value = !!(await getSharedPref('daily_sync_status'))
  hasData.value = await isFilled()
}
