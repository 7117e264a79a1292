import { isServiceInReach } from '@/core/connection'
import { askBeforeLoss, showDone, whileBusy } from '@/core/feedback'
import { resetDataBase } from '@/core/native'
import { describeWaiting } from '@/core/waiting'

const NO_CONNECTION =
  "There is no connection, and until there is one your customers, products and prices can't be fetched again."

/** Asks only where something would be lost. */
export async function resetData() {
  const waiting = await describeWaiting()
  const losses = [
    waiting && `Not sent yet: ${waiting}. A reset deletes what has not been sent.`,
    !(await whileBusy(isServiceInReach)) && NO_CONNECTION,
  ].filter(Boolean)
  if (losses.length && !(await askBeforeLoss(`${losses.join('\n\n')}\n\nReset all the same?`))) return false
  void showDone(await whileBusy(resetDataBase))
  return true
}
