import { shallowRef } from 'vue'
import { screensStored } from '@/device/installation'

/** Until then, one that hasn't been opened yet may not open without a signal. */
export const areScreensStored = shallowRef(false)
void screensStored().then(() => (areScreensStored.value = true))
