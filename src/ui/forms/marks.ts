import { nextTick, shallowReactive } from 'vue'
import { showAlert } from '@/core/feedback'
import type { RecordCheck } from './description'

/** Which fields are in error, and the way into each. `MarkedField` shows it, for the kit's fields and any others. */
export function useMarks() {
  /** What is wrong with each field that failed, by its path. It says nothing once another entry has put it right. */
  const marks = shallowReactive(new Map<string, () => string | undefined>())
  /** How to put the cursor into each field that is on show, by its path. */
  const inputs = new Map<string, () => void>()

  async function focus(path: string) {
    await nextTick()
    inputs.get(path)?.()
  }

  /**
   * Gives whether the record passes. The first check that fails ends the run: its message is shown, then the cursor
   * is put into its field, for which `reveal` can open a tab.
   */
  async function passes<Form>(checks: readonly RecordCheck<Form>[], record: () => Form, reveal?: () => void) {
    for (const { path, problem } of checks) {
      const message = problem(record())
      if (path) marks.delete(path)
      if (!message) continue
      if (path) marks.set(path, () => problem(record()))
      await showAlert(message)
      reveal?.()
      if (path) await focus(path)
      return false
    }
    return true
  }

  return { marks, inputs, focus, passes }
}

export type Marks = Pick<ReturnType<typeof useMarks>, 'marks' | 'inputs'>
