/*
 * Sorts three rows by name and by points, turning the columns alternately to see which direction
 * each takes.
 */
import { expect, test } from 'vitest'
import type { Column } from './column'
import { sortedRows, useSorting } from './sorting'

/**
 * Chosen to expose a wrong comparison: by character code "arun" would follow "Zoya", and as text
 * 100 would come before 9.
 */
const rows = [
  { name: 'Meera', points: 9 },
  { name: 'arun', points: 100 },
  { name: 'Zoya', points: 20 },
]
const name: Column<(typeof rows)[number]> = { key: 'name', title: '', sortValue: (row) => row.name }
const points: typeof name = { key: 'points', title: '', isFigure: true, sortValue: (row) => row.points }

// Points start with the highest and names with A; a second turn reverses each, even after the
// order has been cleared.
test('every column keeps its own direction, whatever is sorted in between', () => {
  const { order, turn } = useSorting()
  const shown = () => sortedRows(rows, [name, points], order.value).map((row) => row.name)
  const after = (column: typeof name) => (turn(column), shown().join())

  expect(after(points)).toBe('arun,Zoya,Meera')
  expect(after(name)).toBe('arun,Meera,Zoya')
  expect(after(points)).toBe('Meera,Zoya,arun')

  order.value = undefined
  expect(shown()).toEqual(['Meera', 'arun', 'Zoya'])
  expect(after(name)).toBe('Zoya,Meera,arun')
})
