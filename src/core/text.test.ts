import { expect, test } from 'vitest'
import { roleChoiceName, roleName, withRoleNames } from './roles'
import { byName, contains, splitAtFigures, storedTexts } from './text'

test.each([
  ['agro centre ', true],
  ['  KALE', true],
  [' ', true],
  ['agro  centre', false],
])('a search for %j', (sought, isFound) => {
  expect(contains('Kale Agro\u00a0Centre', sought)).toBe(isFound)
})

test.each([
  ['Requested on 05-04-2024, due 2024-05-01.', ['05-04-2024', '2024-05-01']],
  ['5 Apr 2024 or 05-Apr-2024', ['5 Apr 2024', '05-Apr-2024']],
  ['-₹12,34,567.80 of ₹ 1.5 Cr, $1,200.00', ['-₹12,34,567.80', '₹ 1.5 Cr', '$1,200.00']],
  [
    '600 L at 12.5 % on 1.5 acres for 3 Lines, 1,200 kg / L',
    ['600 L', '12.5 %', '1.5 acres', '1,200 kg / L'],
  ],
  ['Quantity in kg / L', ['kg / L']],
  ['12345678901234567890123456789012345678901234567890', []],
])('what stays on one line in %j', (text, figures) => {
  const pieces = splitAtFigures(text)
  expect(pieces.filter(({ isFigure }) => isFigure).map((piece) => piece.text)).toEqual(figures)
  expect(pieces.map((piece) => piece.text).join('')).toBe(text)
})

test('packs are listed by their size, whatever its unit', () => {
  const packs = ['Vanvezor 35 SL 250 ml', 'Vanvezor 35 SL 1 L', 'Vanvezor 35 SL 1.5L', 'Vanvezor 35 SL 5 Ltr']
  const powders = [
    'Vanvezor 40 SP 50 g',
    'Vanvezor 40 SP 500 g',
    'Vanvezor 40 SP 1 KG',
    'Vanvezor 100 SP 1 g',
  ]
  const names = [...packs, ...powders]
  expect(names.toSorted().sort(byName.compare)).toEqual(names)
})

test('roles read as people say them, and a choice tells the two lines apart', () => {
  expect(withRoleNames('Pending with RSM_IBEX for ORD_17')).toBe('Pending with RSM for ORD_17')
  expect(roleName('Sales_Display')).toBe('Sales Display')
  expect(['ZM', 'ZM_IBEX'].map(roleChoiceName)).toEqual(['ZM', 'ZM (IB/EX)'])
})

test('a form takes its texts from a stored record, whatever they came as', () => {
  const blank = { Village_Id: '', Taluk: '', Email: '', crops: [], isDaily: false }
  const stored = { Village_Id: 7, Taluk: null, crops: null, isDaily: 1, Farmer_Count: 3 }
  expect(storedTexts(blank, stored)).toEqual({ ...blank, Village_Id: '7' })
})
