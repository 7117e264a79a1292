import { expect, test } from 'vitest'
import { choicesToldApart } from './choice'

test('choices of one name are told apart by a further fact, where it is known', () => {
  const villages = [
    ['Devpura', 'North'],
    ['Motikheda', 'North'],
    ['Motikheda', 'South'],
    ['Motikheda', ''],
  ].map(([name, place], id) => ({ id, name, place }))
  const choices = choicesToldApart(villages, 'id', 'name', ({ place }) => place)
  expect(choices.map(({ key, text }) => [key, text])).toEqual([
    ['0', 'Devpura'],
    ['1', 'Motikheda (North)'],
    ['2', 'Motikheda (South)'],
    ['3', 'Motikheda'],
  ])
})
