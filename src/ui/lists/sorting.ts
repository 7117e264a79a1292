import { shallowRef } from 'vue'
import type { Column } from './column'

export type Direction = 'ascending' | 'descending'

export interface Order {
  /** The column's. */
  key: string
  direction: Direction
}

const reverseOf = (direction: Direction): Direction =>
  direction === 'ascending' ? 'descending' : 'ascending'

/** The order of a table. Every column remembers its own direction. */
export function useSorting() {
  /** Without one the rows stand as they came. Setting it leaves the columns' own directions alone. */
  const order = shallowRef<Order>()
  const nextDirections = new Map<string, Direction>()

  /** Names start at the first and figures at the largest; every further press turns the column over. */
  function turn({ key, isFigure }: { key: string; isFigure?: boolean }) {
    const direction = nextDirections.get(key) ?? (isFigure ? 'descending' : 'ascending')
    nextDirections.set(key, reverseOf(direction))
    order.value = { key, direction }
  }

  const sortBy = (given: Order | undefined) => void (order.value = given)

  return { order, turn, sortBy }
}

export type Sorting = ReturnType<typeof useSorting>

const alphabet = new Intl.Collator('en')

const compare = (a: string | number, b: string | number) =>
  typeof a === 'number' && typeof b === 'number' ? a - b : alphabet.compare(String(a), String(b))

/** Leaves the given list as it is. */
export function sortedRows<Row>(rows: readonly Row[], columns: readonly Column<Row>[], order?: Order) {
  const valueOf = columns.find(({ key }) => key === order?.key)?.sortValue
  if (!valueOf) return rows
  const sign = order?.direction === 'descending' ? -1 : 1
  return [...rows].sort((a, b) => sign * compare(valueOf(a), valueOf(b)))
}
