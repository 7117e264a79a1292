import { askBeforeLoss } from '@/core/feedback'
import { leaveForSignIn } from '@/core/session'
import { unsent } from '@/core/unsent'
import { waitingText } from '@/core/waiting'

/** In the place of the browser's own warning, which can't name what waits. */
export async function logOff() {
  const waiting = waitingText(unsent.value ?? [])
  const question = 'Log off? What you have entered and not saved will be lost.'
  const reminder = `Not sent yet: ${waiting}. This stays on the device, and you can send it after your next sign-in.`
  if (!(await askBeforeLoss(waiting ? `${question}\n\n${reminder}` : question))) return
  leaveForSignIn()
}
