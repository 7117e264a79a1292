import {
  inject,
  markRaw,
  onScopeDispose,
  shallowReactive,
  watch,
  type Component,
  type InjectionKey,
  type VNodeProps,
} from 'vue'
import { askToLeave, holdEntries, type Entries } from '@/core/entries'
import { goOn, hasLeftScreen } from '@/core/failures'
import { currentMatch } from '@/core/navigation'
import { ServiceFailure } from '@/core/service'
import { noteShift } from '@/core/shift'
import { noteReads } from '@/core/visit'

export interface OpenDialog {
  key: number
  component: Component
  props: object
  isOpen: boolean
  entries?: Entries
  /** Closes it with what it emits as `done`, once that has been sent. */
  finish(result: unknown): Promise<void>
  /** Starts to close it, with its result or with none. */
  close(result?: unknown): void
  /** For when the user has left the screen: closes it, and stops the handler that opened it. */
  withdraw(): void
  /** The user's way out: closes it, and ends what it was reading. Asks first where entries would be lost. */
  dismiss(): Promise<void>
  /** Once it has faded out. */
  remove(): void
}

export const openDialogs = shallowReactive<OpenDialog[]>([])
export const ownDialog: InjectionKey<OpenDialog> = Symbol('dialog')

/**
 * Whether an open dialog lies over the one with this key, or over the screen. What is covered has to be inert: Android's
 * screen readers know nothing of `aria-modal`, and would go on there.
 */
export const isCovered = (key = 0) => openDialogs.some((dialog) => dialog.isOpen && dialog.key > key)

type PropsOf<C> = C extends new () => { $props: infer Props }
  ? Props
  : C extends (props: infer Props, ...rest: never[]) => unknown
    ? Props
    : never

type ResultOf<C> = PropsOf<C> extends { onDone?: (result: infer Result) => unknown } ? Result : never

/** For a dialog whose result goes to the service. It stays open, as filled in, until the service has accepted. */
export interface Sending<Result> {
  send(result: Result): Promise<unknown>
  /**
   * Reads the record again, and gives `false` once there is nothing left to decide, which closes the dialog. It runs
   * after a refusal, and when the user gives up after no answer.
   */
  reread?(): Promise<unknown>
}

let lastKey = 0

/**
 * Shows a component whose root is a `DialogFrame`. Resolves with what it emits as `done`, or with
 * nothing when it was dismissed. Leaving the screen stops the handler that waits. Every opening starts afresh.
 * What goes to the service is sent by `sending`, and never after the dialog has closed.
 */
export function openDialog<C extends Component>(
  component: C,
  props: Omit<PropsOf<C>, 'onDone' | keyof VNodeProps>,
  sending?: Sending<ResultOf<C>>,
): Promise<ResultOf<C> | undefined> {
  return new Promise((resolve, reject) => {
    const stopOwnReads = noteReads()
    let isUnanswered = false

    async function send(result: ResultOf<C>) {
      try {
        await sending?.send(result)
      } catch (error) {
        if (!(error instanceof ServiceFailure)) throw error
        isUnanswered = !error.reply
        if (error.isRefusal && (await sending?.reread?.().catch(goOn)) === false) dialog.close()
        throw error
      }
    }

    const dialog: OpenDialog = shallowReactive({
      key: ++lastKey,
      component: markRaw(component),
      props,
      isOpen: true,
      async finish(result) {
        await send(result as ResultOf<C>)
        dialog.close(result)
      },
      close(result) {
        dialog.isOpen = false
        noteShift()
        resolve(result as ResultOf<C>)
      },
      withdraw() {
        dialog.isOpen = false
        reject(hasLeftScreen())
      },
      async dismiss() {
        if (!dialog.isOpen) return
        if (dialog.entries?.isFilled() && !(await askToLeave(dialog.entries))) return
        stopOwnReads()
        dialog.close()
        if (isUnanswered) await sending?.reread?.()
      },
      remove() {
        const index = openDialogs.indexOf(dialog)
        if (index >= 0) openDialogs.splice(index, 1)
        noteShift()
      },
    })
    openDialogs.push(dialog)
    noteShift()
  })
}

/** For a dialog's entries, of which more than a single figure would be lost: asks before it is closed. */
export function askBeforeClosing(entries: Entries) {
  const dialog = inject(ownDialog)!
  dialog.entries = entries
  onScopeDispose(holdEntries({ ...entries, isFilled: () => dialog.isOpen && entries.isFilled() }))
}

// Nothing of one screen's customer may stay open over the next screen.
watch(currentMatch, () => openDialogs.splice(0).forEach((dialog) => dialog.withdraw()), { flush: 'sync' })
