import { computed, proxyRefs, ref, watch } from 'vue'
import { contains } from '@/core/text'
import type { TogglerState } from './colour'

/** A list under its search and its colour toggler. */
export interface ColouredRows<Row> {
  sought: string
  colour: TogglerState
  readonly shown: readonly Row[]
  highlights?(row: Row): boolean
  reset(): void
}

function useSearchAndColour() {
  const sought = ref('')
  const colour = ref<TogglerState>('All')
  function reset() {
    sought.value = ''
    colour.value = 'All'
  }
  return { sought, colour, reset }
}

const ofColour = <Row extends { colorType?: string }>(rows: readonly Row[], colour: TogglerState) =>
  colour === 'All' ? rows : rows.filter((row) => row.colorType === colour)

/** The rows whose name contains the text, then the others; each group keeps its order. */
function liftMatches<Row>(rows: readonly Row[], sought: string, nameOf: (row: Row) => string) {
  const matches: Row[] = []
  const others: Row[] = []
  for (const row of rows) (contains(nameOf(row), sought) ? matches : others).push(row)
  return [...matches, ...others]
}

/**
 * The search hides nothing: each text lifts its matches out of the order on show, and the empty one
 * brings back the order of `rows`.
 */
export function useColouredRows<Row extends { colorType?: string }>(
  rows: () => readonly Row[],
  nameOf: (row: Row) => string,
): ColouredRows<Row> {
  const { sought, colour, reset } = useSearchAndColour()
  const built = computed(rows)
  let liftedFrom: readonly Row[] | undefined

  const lifted = computed<readonly Row[]>((present) => {
    const start = present && liftedFrom === built.value ? present : built.value
    liftedFrom = built.value
    return sought.value.trim() ? liftMatches(start, sought.value.trim(), nameOf) : built.value
  })

  return proxyRefs({ sought, colour, reset, shown: computed(() => ofColour(lifted.value, colour.value)) })
}

/** Both hide rows, and the one that was used last puts the other aside. */
export const useNarrowedRows: typeof useColouredRows = (rows, nameOf) => {
  const { sought, colour, reset } = useSearchAndColour()
  watch(sought, (text) => text && (colour.value = 'All'), { flush: 'sync' })
  watch(colour, (state) => state !== 'All' && (sought.value = ''), { flush: 'sync' })
  const shown = computed(() =>
    ofColour(rows(), colour.value).filter((row) => contains(nameOf(row), sought.value)),
  )
  return proxyRefs({ sought, colour, reset, shown })
}

/** The search hides rows; the toggler only highlights those of its colour. */
export const useHighlightedRows: typeof useColouredRows = (rows, nameOf) => {
  const { sought, colour, reset } = useSearchAndColour()
  const shown = computed(() => rows().filter((row) => contains(nameOf(row), sought.value)))
  const highlights = ({ colorType }: { colorType?: string }) => colorType === colour.value
  return proxyRefs({ sought, colour, reset, shown, highlights })
}
