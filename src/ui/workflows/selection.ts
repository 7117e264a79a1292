import { computed, proxyRefs, shallowReactive, watch } from 'vue'
import type { RequestListsState } from './requestLists'

export interface RequestSelection<Row> {
  /** Whether the list on show is the one whose rows can be ticked. */
  readonly isOffered: boolean
  /** The ticked rows, in the order of their list. */
  readonly rows: Row[]
  has(row: Row): boolean
  toggle(row: Row): void
  clear(): void
}

/** The ticks in one of the lists. Another list on show, or another read, takes them away. */
export function useSelection<Key extends string, Row>(
  lists: Pick<RequestListsState<Key, Row>, 'shown' | 'state'>,
  list: NoInfer<Key>,
): RequestSelection<Row> {
  const ticked = shallowReactive(new Set<Row>())
  const clear = () => ticked.clear()
  watch([() => lists.shown?.key, () => lists.state], clear)

  return proxyRefs({
    isOffered: computed(() => lists.shown?.key === list),
    rows: computed(() => lists.shown?.lines.map(({ row }) => row).filter((row) => ticked.has(row)) ?? []),
    has: (row: Row) => ticked.has(row),
    toggle: (row: Row) => void (ticked.delete(row) || ticked.add(row)),
    clear,
  })
}
