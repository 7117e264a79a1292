import { computed, reactive, ref } from 'vue'
import { contains } from '@/core/text'
import type { TogglerState } from './colour'

/** The rows whose name contains the text, then the others; each group keeps its order. */
function liftMatches<Row>(rows: readonly Row[], sought: string, nameOf: (row: Row) => string) {
  const matches: Row[] = []
  const others: Row[] = []
  for (const row of rows) (contains(nameOf(row), sought) ? matches : others).push(row)
  return [...matches, ...others]
}

/**
 * A list under its search and its colour toggler. The search hides nothing: each text lifts its matches
 * out of the order on show, and the empty one brings back the order of `rows`.
 */
export function useColouredRows<Row extends { colorType?: string }>(
  rows: () => readonly Row[],
  nameOf: (row: Row) => string,
) {
  const sought = ref('')
  const colour = ref<TogglerState>('All')
  const built = computed(rows)
  let liftedFrom: readonly Row[] | undefined

  const lifted = computed<readonly Row[]>((present) => {
    const start = present && liftedFrom === built.value ? present : built.value
    liftedFrom = built.value
    return sought.value.trim() ? liftMatches(start, sought.value.trim(), nameOf) : built.value
  })

  const shown = computed(() =>
    colour.value === 'All' ? lifted.value : lifted.value.filter((row) => row.colorType === colour.value),
  )

  function reset() {
    sought.value = ''
    colour.value = 'All'
  }

  return reactive({ sought, colour, shown, reset }) as {
    sought: string
    colour: TogglerState
    readonly shown: readonly Row[]
    reset(): void
  }
}
