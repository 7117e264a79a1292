import { shallowRef } from 'vue'
import { screensStored } from '@/device/installation'
import { isFilled } from './LocalSyncDao'

/** Until then, one that hasn't been opened yet may not open without a signal. */
export const areScreensStored = shallowRef(false)
void screensStored().then(() => (areScreensStored.value = true))

/** Whether the first download has ever come to its end. */
export const hasData = shallowRef(true)
export const checkData = async () => void (hasData.value = await isFilled())
