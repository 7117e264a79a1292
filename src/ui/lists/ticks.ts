import { shallowRef } from 'vue'
import { showAlert } from '@/core/feedback'

const MOST_TICKS = 10

/** The codes that are ticked in a list, in the order of ticking. An eleventh is refused with `tooMany`. */
export function useTicks(tooMany: string) {
  const codes = shallowRef<readonly string[]>([])
  const has = (code: string) => codes.value.includes(code)

  return {
    get codes() {
      return codes.value
    },
    has,
    toggle(code: string) {
      if (has(code)) codes.value = codes.value.filter((other) => other !== code)
      else if (codes.value.length < MOST_TICKS) codes.value = [...codes.value, code]
      else void showAlert(tooMany)
    },
    clear: () => void (codes.value = []),
  }
}

export type Ticks = ReturnType<typeof useTicks>
