import { markRaw, shallowReactive, watch, type Component, type InjectionKey, type VNodeProps } from 'vue'
import { currentMatch } from '@/core/navigation'
import { noteReads } from '@/core/visit'

export interface OpenDialog {
  key: number
  component: Component
  props: object
  isOpen: boolean
  /** Starts to close it, with its result or with none. */
  close(result?: unknown): void
  /** The user's way out: closes it, and ends what it was reading. */
  dismiss(): void
  /** Once it has faded out. */
  remove(): void
}

export const openDialogs = shallowReactive<OpenDialog[]>([])
export const ownDialog: InjectionKey<OpenDialog> = Symbol('dialog')

type PropsOf<C> = C extends new () => { $props: infer Props }
  ? Props
  : C extends (props: infer Props, ...rest: never[]) => unknown
    ? Props
    : never

type ResultOf<C> = PropsOf<C> extends { onDone?: (result: infer Result) => unknown } ? Result : never

let lastKey = 0

/**
 * Shows a component whose root is a `DialogFrame`. Resolves with what it emits as `done`, or with
 * nothing when it was dismissed or the user has left the screen. Every opening starts afresh.
 */
export function openDialog<C extends Component>(
  component: C,
  props: Omit<PropsOf<C>, 'onDone' | keyof VNodeProps>,
): Promise<ResultOf<C> | undefined> {
  return new Promise((resolve) => {
    const stopOwnReads = noteReads()
    const dialog: OpenDialog = shallowReactive({
      key: ++lastKey,
      component: markRaw(component),
      props,
      isOpen: true,
      close(result) {
        dialog.isOpen = false
        resolve(result as ResultOf<C>)
      },
      dismiss() {
        if (dialog.isOpen) stopOwnReads()
        dialog.close()
      },
      remove() {
        const index = openDialogs.indexOf(dialog)
        if (index >= 0) openDialogs.splice(index, 1)
      },
    })
    openDialogs.push(dialog)
  })
}

// Nothing of one screen's customer may stay open over the next screen.
watch(currentMatch, () => openDialogs.splice(0).forEach((dialog) => dialog.close()), { flush: 'sync' })
