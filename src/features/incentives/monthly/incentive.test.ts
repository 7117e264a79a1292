import { expect, test } from 'vitest'
import { getIncentive } from './incentive'

const low = { start: 0, end: 1000, overall_incentive: 0.125, ss_incentive: 0.125 }
const high = { start: 1000, end: 5000, overall_incentive: 0.25, ss_incentive: 0.5 }

test('the net collection chooses the slab, the later one at a boundary, and the full collection earns', () => {
  expect(getIncentive(1100, 200, 2000, [low, high], 0.5, 10)).toEqual({
    overall_incentive: 137.5,
    addon_incentive: 50,
    od_impact: 25,
    total_incentive: 162.5,
    p_factor_impact: 81.25,
    slab: high,
  })
})

test('a slab may come as texts with grouped digits', () => {
  const grouped = { start: '1,000', end: '9,99,999', overall_incentive: '1,200', ss_incentive: '20' }
  expect(getIncentive(1100, 200, 0, [grouped], 1, 10)).toMatchObject({
    overall_incentive: 1_320_000,
    addon_incentive: 4000,
  })
})

test.each([
  ['no net collection', 100],
  ['a collection beyond every slab', 9000],
])('%s earns nothing', (_name, collection) => {
  const { slab, ...amounts } = getIncentive(collection, 50, 2000, [low, high], 1.5, 10)
  expect(slab).toBeNull()
  expect(Object.values(amounts)).toEqual([0, 0, 0, 0, 0])
})
