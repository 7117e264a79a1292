import { expect, test } from 'vitest'
import { shallowRef } from 'vue'
import { roundedUpColour } from './colour'
import { useColouredRows } from './colouredRows'
import { parseThresholds, redSliderChange, slidersFor, yellowSliderChange } from './sliders'

const DEFAULTS = { redbar: 85, yellowbar: 95, greenbar: 100 }

test.each([
  [[12, 87], 0, 98, 100],
  [[-30, NaN, 140], -30, 138, 140],
  [[], 0, 98, 100],
])('with %j on show, red runs from %i to %i and amber to %i', (onShow, redStart, redEnd, yellowEnd) => {
  expect(slidersFor(DEFAULTS, onShow)).toMatchObject({ redStart, redEnd, yellowStart: 85, yellowEnd })
})

test.each([
  [redSliderChange, 96.7, { red: 96, yellow: 97, yellowStart: 97 }],
  [redSliderChange, 95, { red: 95, yellow: 95, yellowStart: 96 }],
  [redSliderChange, 50, { red: 50, yellow: 95, yellowStart: 51 }],
  [yellowSliderChange, 70, { red: 85, yellow: 70, yellowStart: 86 }],
])('%o to %d', (move, value, expected) => {
  expect(move(slidersFor(DEFAULTS, []), value)).toMatchObject(expected)
})

test.each([
  ['{"redbar":"60","yellowbar":70,"greenbar":5}', { redbar: 60, yellowbar: 70 }],
  ['{"redbar":60}', undefined],
  ['null', undefined],
  ['', undefined],
])('the stored text %s', (text, thresholds) => expect(parseThresholds(text)).toEqual(thresholds))

test.each([
  [84, 'Red'],
  [84.1, 'Amber'],
  ['95', 'Amber'],
  [95.01, 'Green'],
  ['1,250.5', 'Green'],
  ['', 'Red'],
  [null, 'Red'],
  ['n/a', undefined],
  [undefined, undefined],
])('%j percent, rounded up, is %s', (percentage, colour) => {
  expect(roundedUpColour(percentage, DEFAULTS)).toBe(colour)
})

test('a search lifts matches out of the order on show, within the colour, and hides nothing', () => {
  const row = (name: string, colorType: string) => ({ name, colorType })
  const rows = shallowRef([row('Xab', 'Red'), row('Pq', 'Red'), row('Ab1', 'Green')])
  const list = useColouredRows(
    () => rows.value,
    ({ name }) => name,
  )
  function shownAfter(change: Partial<typeof list>) {
    Object.assign(list, change)
    return list.shown.map(({ name }) => name).join()
  }

  expect(shownAfter({ sought: 'aB ' })).toBe('Xab,Ab1,Pq')
  expect(shownAfter({ sought: 'x' })).toBe('Xab,Ab1,Pq')
  expect(shownAfter({ sought: 'q', colour: 'Red' })).toBe('Pq,Xab')
  rows.value = [row('New', 'Red'), row('Qr', 'Red')]
  expect(shownAfter({})).toBe('Qr,New')
  expect(shownAfter({ sought: '' })).toBe('New,Qr')
})
