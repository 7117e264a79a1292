import { expect, test } from 'vitest'
import { choicesToldApart } from './choice'

test('choices of one name are told apart by a further fact, where it is known, or by their keys', () => {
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
  expect(choicesToldApart(villages, 'id', 'name').map(({ text }) => text)).toEqual([
    'Devpura',
    'Motikheda (1)',
    'Motikheda (2)',
    'Motikheda (3)',
  ])
})
