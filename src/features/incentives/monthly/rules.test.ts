import { expect, test } from 'vitest'
import { clusterImageOf, formatUnrounded, gaugeOf, sliderMaxOf, stepped } from './rules'

test.each([
  [0, 100, 0.1],
  [undefined, 100, 0.1],
  ['', 100, 0.1],
  ['62.5', 100, 62.5],
  [100, 100, 100],
  [135, 135, 135],
])('the gauge of %j percent ends at %d and stands at %d', (achieved, max, value) => {
  expect(gaugeOf(achieved)).toEqual({ max, value })
})

test.each([
  [3, 50],
  [5, 50],
  ['7.5', 75],
  [69.07, 690.7],
  ['none', 50],
])('the slider of %j ends at %d', (value, max) => expect(sliderMaxOf(value)).toBe(max))

test.each([
  [50, 1, undefined],
  [0, -1, undefined],
  [49.5, 1, 50],
  [0.4, -1, 0],
  [1.3, -1, 0.3],
  [31.02, 1, 32.02],
] as const)('a slider up to 50 goes from %d by %d to %j', (value, step, next) => {
  expect(stepped(value, step, 50)).toBe(next)
})

test.each([
  [0.1 + 0.2, '0.30'],
  [810, '810.00'],
  [1234.56789, '1,234.56789'],
  [20_123.45 * 330 * 0.9, '59,76,664.65'],
  [0.3 - (0.1 + 0.2), '0.00'],
])('the result %d reads %s', (result, text) => expect(formatUnrounded(result)).toBe(text))

test.each(['core', '', 'constructor'])('the cluster %j has no picture', (name) => {
  expect(clusterImageOf(name)).toBe('')
})
