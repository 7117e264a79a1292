/*
 * Drives the paging and label choices of a grid without drawing it. The dialog is replaced by one
 * that answers at once with whatever codes a test has put in place.
 */
import { expect, test, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import { lastPageOf, useHeatGrid } from './heatGrid'

/**
 * Hoisted because the mock factories are lifted above the imports and need this object to exist by
 * then.
 */
const confirmed = vi.hoisted(() => ({ codes: [] as string[] }))
vi.mock('../dialogs/ChoiceDialog.vue', () => ({ default: {} }))
vi.mock('../dialogs/dialogs', () => ({ openDialog: async () => confirmed.codes }))

test.each([
  [0, 0],
  [4, 0],
  [5, 1],
  [8, 1],
  [9, 2],
])('%i labels, four to a page, end on page %i', (count, last) => expect(lastPageOf(count, 4)).toBe(last))

/**
 * Two rows fit on a page until a width is given, which then is itself the page size.
 */
function gridOf(rowCount: number) {
  const count = ref(rowCount)
  const axis = (length: number) => ({
    name: '',
    press() {},
    labels: Array.from({ length }, (_, index) => ({ code: String(index), title: 'Label' })),
  })
  const grid = useHeatGrid({
    axes: () => ({ rows: axis(count.value), columns: axis(3) }),
    paged: () => 'rows',
    pageSize: (width) => width || 2,
    cellOf: () => undefined,
  })
  return { grid, count, shown: () => grid.rows.map(({ label }) => label.code).join() }
}

// Nine labels end on page 4, three on page 1. The tick lets the watcher move the grid there.
test('a page beyond the last of a new reply becomes the last', async () => {
  const { grid, count, shown } = gridOf(9)
  grid.turnTo(4)
  count.value = 3
  await nextTick()
  expect([grid.page, shown()]).toEqual([1, '2'])
})

// Page 3 of two starts at label 6, and that place is kept: widths 5, 4 and 2 show the pages that
// begin at 5, 4 and 6.
test('a grid that becomes wider or narrower keeps its first label in sight, also when it was so before', () => {
  const { grid, shown } = gridOf(9)
  grid.turnTo(3)
  const seen = [5, 4, 2].map((width) => {
    grid.fitInto(width)
    return shown()
  })
  expect(seen).toEqual(['5,6,7,8', '4,5,6,7', '6,7'])
})

test('a choice on the paged axis pages only the chosen, from the first page; one on the other keeps the page', async () => {
  const { grid, shown } = gridOf(9)
  grid.turnTo(2)
  confirmed.codes = ['2']
  await grid.pick('columns')
  expect([grid.page, grid.columns.length]).toEqual([2, 1])
  confirmed.codes = ['8', '1', '5']
  await grid.pick('rows')
  expect([grid.page, grid.lastPage, shown()]).toEqual([0, 1, '1,5'])
})
