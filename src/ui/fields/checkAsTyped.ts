import { nextTick } from 'vue'
import { showAlert } from '@/core/feedback'
import type { CheckedNumber } from './numberRule'

/** For a field that is checked at every keystroke. `show` puts a text into its model. */
export async function checkAsTyped(
  typed: string,
  check: (typed: string) => CheckedNumber,
  show: (text: string) => unknown,
) {
  show(typed)
  const { text, messages } = check(typed)
  for (const message of messages) void showAlert(message)
  if (text === typed) return
  // An input takes a correction only if it has been told of the value that it shows.
  await nextTick()
  show(text)
}
