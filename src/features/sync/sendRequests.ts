import { messageOf } from '@/core/failures'
import { untilGivenUp } from '@/core/feedback'
import { endLostSession } from '@/core/session'
import { NOT_SIGNED_IN } from '@/device/http'
import { startRun, stopSending, tellEnd } from './LocalSyncDao'
import { tellPhotoFailures } from './photos'

const STILL_SENDING = 'Whatever waits on this device is being sent. This closes by itself at the end.'

const send = (givenUp: AbortSignal) => {
  givenUp.addEventListener('abort', stopSending)
  return startRun('outboundSync').finally(() => givenUp.removeEventListener('abort', stopSending))
}

/** For a screen that doesn't follow the run. Resolves with false when the sign-in has ended. */
export async function sendRequests() {
  const text = await untilGivenUp(send, STILL_SENDING).catch((error: unknown) => `Error ${messageOf(error)}`)
  if (text === `Error ${NOT_SIGNED_IN}`) {
    await endLostSession()
    return false
  }
  void tellEnd(text)
  void tellPhotoFailures()
  return true
}
