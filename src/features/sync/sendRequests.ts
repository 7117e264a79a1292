import { messageOf } from '@/core/failures'
import { whileBusy } from '@/core/feedback'
import { endLostSession } from '@/core/session'
import { NOT_SIGNED_IN } from '@/device/http'
import { startRun, tellEnd } from './LocalSyncDao'
import { tellPhotoFailures } from './photos'

/** For a screen that doesn't follow the run. Resolves with false when the sign-in has ended. */
export async function sendRequests() {
  const text = await whileBusy(() => startRun('outboundSync')).catch(
    (error: unknown) => `Error ${messageOf(error)}`,
  )
  if (text === `Error ${NOT_SIGNED_IN}`) {
    await endLostSession()
    return false
  }
  void tellEnd(text)
  void tellPhotoFailures()
  return true
}
