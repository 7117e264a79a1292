import { beforeEach, expect, test } from 'vitest'
import { signInAs } from '@/core/testing'
import type { LocationRow } from '@/filters/contract'
import { locationFilter } from '@/filters/FilterDao'
import { currencyFormat } from './columns'
import { requestOf, scaleOf, widestSelection } from './ForecastFilterHelper'

beforeEach(() => {
  signInAs({ Role: 'DS' })
  locationFilter.value = ['Z1 R1 T1', 'Z1 R1 T1', 'Z1 R1 T2', 'Z1 R2 T3', 'Z2 R3 T4'].map((path) => {
    const [Z_Id, R_Id, T_Id] = path.split(' ')
    return { Z_Id, R_Id, T_Id } as LocationRow
  })
})

test.each([
  ['Z1', 'R1', 'T2', 'T2', 'Values In Lakhs'],
  ['Z1', 'R1', 'NA', 'T1,T2', 'Values In Lakhs'],
  ['Z1', 'NA', 'NA', 'T1,T2,T3', 'Values In Crores'],
  ['NA', 'NA', 'NA', 'T1,T2,T3,T4', 'Values In Crores'],
])('%s, %s, %s asks for %s, with "%s"', async (Zone, Region, Territory, territories, scale) => {
  const selection = { lob: '01', startDate: '1', Zone, Region, Territory }
  expect(await requestOf(selection)).toMatchObject({ Zone, Region, Territory: territories, Current_Month: 1 })
  expect(scaleOf(selection).Text).toBe(scale)
})

test('the first request names every place once', async () => {
  expect(await widestSelection()).toMatchObject({
    Zone: 'Z1,Z2',
    Region: 'R1,R2,R3',
    Territory: 'T1,T2,T3,T4',
  })
})

test.each([
  [1234567.891, '12,34,567.891'],
  [999, '999'],
  [-123456, '-1,23,456'],
  [1000000, '10,00,000'],
  [12.5, '12.5'],
  ['1000.12340', '1,000.12340'],
])('%s is written %s', (amount, text) => {
  expect(currencyFormat(amount)).toBe(text)
})
