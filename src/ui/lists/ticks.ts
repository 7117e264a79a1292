import { shallowRef } from 'vue'
import { showAlert } from '@/core/feedback'

/** The codes that are ticked in a list, in the order of ticking. One more than `most` is refused with `tooMany`. */
export function useTicks(tooMany: string, most = 10) {
  const codes = shallowRef<readonly string[]>([])
  const has = (code: string) => codes.value.includes(code)

  return {
    get codes() {
      return codes.value
    },
    has,
    toggle(code: string) {
      if (has(code)) codes.value = codes.value.filter((other) => other !== code)
      else if (codes.value.length < most) codes.value = [...codes.value, code]
      else void showAlert(tooMany)
    },
    /** Unticks what is no longer among the `listed`. */
    keep: (listed: readonly string[]) =>
      void (codes.value = codes.value.filter((code) => listed.includes(code))),
    clear: () => void (codes.value = []),
  }
}

export type Ticks = ReturnType<typeof useTicks>
