import { nextTick, shallowReactive } from 'vue'
import { Handled } from '@/core/failures'
import { showAlert } from '@/core/feedback'
import type { RecordCheck } from './description'

interface Fault {
  path?: string
  message: string
}

/**
 * Which fields are in error, and the way into each. `MarkedField` shows it, for the kit's fields and any others.
 *
 * The first check that a record fails is told, and after its message the user stands where it is to be mended: in sight,
 * marked, and with the focus. `tell` resolves once he has closed it.
 */
export function useMarks(tell = showAlert) {
  /** What is wrong with each field that failed, by its path. It says nothing once another entry has put it right. */
  const marks = shallowReactive(new Map<string, () => string | undefined>())
  /** How to put the cursor into each field that is on show, by its path. */
  const inputs = new Map<string, () => void>()

  async function focus(path: string) {
    await nextTick()
    inputs.get(path)?.()
  }

  function firstFault<Form>(checks: readonly RecordCheck<Form>[], record: () => Form): Fault | undefined {
    for (const { path, problem } of checks) {
      const message = problem(record())
      if (path) marks.delete(path)
      if (!message) continue
      if (path) marks.set(path, () => problem(record()))
      return { path, message }
    }
  }

  async function lead({ path, message }: Fault, reveal?: () => unknown) {
    await tell(message)
    await reveal?.()
    if (path) await focus(path)
  }

  /** Gives whether the record passes. `reveal` brings a field on show that isn't yet: it opens a tab, say. */
  async function passes<Form>(
    checks: readonly RecordCheck<Form>[],
    record: () => Form,
    reveal?: () => unknown,
  ) {
    const fault = firstFault(checks, record)
    if (fault) await lead(fault, reveal)
    return !fault
  }

  /** Stops the handler unless the record passes, also in the midst of a sending. */
  function requireSound<Form>(
    checks: readonly RecordCheck<Form>[],
    record: () => Form,
    reveal?: () => unknown,
  ) {
    const fault = firstFault(checks, record)
    if (!fault) return
    void lead(fault, reveal)
    throw new Handled(fault.message)
  }

  return { marks, inputs, focus, passes, requireSound }
}

export type Marks = Pick<ReturnType<typeof useMarks>, 'marks' | 'inputs' | 'focus'>
