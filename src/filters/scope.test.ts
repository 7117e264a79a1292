import { afterEach, expect, test } from 'vitest'
import { signInAs } from '@/core/testing'
import { textChoices } from '@/ui/fields/choice'
import type { LocationRow } from './contract'
import { locationFilter } from './FilterDao'
import { noteNames } from './names'
import { areaText, placeTitle } from './scope'

const own = (...keys: string[]) => keys.map((Id) => ({ Id, Title: `${Id} place` }))

afterEach(() => void (locationFilter.value = undefined))

const row = (path: string) => {
  const [Z_Id = '', S_Id = '', R_Id = '', T_Id = '', D_Id = ''] = path.split(' ')
  const titles = { Z_Title: Z_Id, S_Title: S_Id, R_Title: R_Id, T_Title: T_Id, D_Title: D_Id }
  return { Z_Id, S_Id, R_Id, T_Id, D_Id, ...titles } as LocationRow
}

const TREE = ['West S1 R1 T1 D1', 'West S1 R1 T2 D2', 'West S1 R2 T3 D2', 'East S2 R3 T4 D3']

test.each([
  ['DS', {}, 'All lines · All territories'],
  ['DS', { LOB: '01,05', Zone: 'West,East' }, 'All lines · All territories'],
  ['DS', { LOB: '01', Zone: 'West', State: 'NA' }, 'Seeds · West place Zone'],
  ['DS', { Zone: 'West', State: 'S1', Region: 'R1', Territory: 'T2' }, 'All lines · T2'],
  ['DS', { Zone: 'West', Territory: 'T1,T3' }, 'All lines · T1, T3'],
  ['DS', { Zone: 'West', Territory: 'T1,T3,T4' }, 'All lines · 3 territories'],
  // Reports are asked for by territories alone.
  ['DS', { Territory: 'T1,T2,T3' }, 'All lines · West place Zone'],
  ['DS', { Territory: 'T1,T2' }, 'All lines · R1'],
  ['RSM', { Zone: 'West', State: 'S1', Region: 'R1', Territory: 'T1,T2' }, 'All lines · R1 place'],
  ['RSM', { Region: 'R1', Territory: 'T2' }, 'All lines · T2 place'],
  ['DS', { Zone: 'West', Depot: 'D2' }, 'All lines · D2'],
  ['DS', { Region: 'R1', Territory: 'T2', Depot: 'D2' }, 'All lines · T2 · D2'],
  ['DS', { productCategory: 'C' }, 'All lines · All territories · Fungicides'],
  ['DS', { initiatives: 'Field Day' }, 'All lines · All territories · Field Day'],
  ['DS', { initiatives: 7 as unknown as string }, 'All lines · All territories · 7'],
  ['DS', { productCategory: 'C', products: 'P,Q' }, 'All lines · All territories · 2 products'],
  ['DS', { products: 'P,2,4-D Amine 58 SL,Q' }, 'All lines · All territories · 3 products'],
])('%s reads %j as "%s"', (Role, request, text) => {
  locationFilter.value = TREE.map(row)
  noteNames('productCategory', [{ key: 'C', text: 'Fungicides' }])
  noteNames('products', textChoices(['2,4-D Amine 58 SL', null as unknown as string]))
  signInAs({
    Role,
    MktTerritory: [],
    Depot: [],
    LOB: [
      { Id: '01', Title: 'Seeds' },
      { Id: '05', Title: 'Vessa' },
    ],
    ...(Role === 'DS'
      ? { Zone: own('West', 'East'), State: own('S1', 'S2') }
      : { Zone: own('West'), State: own('S1'), Region: own('R1'), Territory: own('T1', 'T2') }),
  })
  expect(areaText(request)).toBe(text)
})

test.each([
  ['Region', 'R1', { Territory: 'T2' }, 'R1 (part)'],
  ['Region', 'R1', { Region: 'R1', Territory: 'T1,T2' }, 'R1'],
  ['Zone', 'West', { Zone: 'West', Region: 'R1' }, 'West (part)'],
  ['Zone', 'East', { Region: 'R3' }, 'East'],
  ['Territory', 'T2', { Region: 'R1', Territory: 'T2' }, 'T2'],
  ['Region', 'R1', { Region: 'NA', Territory: 'NA' }, 'R1'],
  ['Product', 'R1', { Territory: 'T2' }, 'R1'],
])('the figures of %s %s under %j stand under "%s"', (level, code, places, title) => {
  locationFilter.value = TREE.map(row)
  expect(placeTitle(code, level, code, places)).toBe(title)
})
