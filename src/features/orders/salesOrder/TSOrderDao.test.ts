import { afterEach, expect, test, vi } from 'vitest'
import { recordFeedback } from '@/core/testing'
import { createCartArray } from './cart'
import { GetProductList } from './TSOrderDao'

afterEach(() => vi.unstubAllGlobals())

test.each([
  ['its other one', ' Tejvolin 1 L ', 'Tejvolin 1 L'],
  ['its id', null, '300101'],
])('a product without its name is ordered by %s', async (_, sProductName, materialName) => {
  recordFeedback()
  const Data = [{ iProductModelId: 300101, Material_Name: null, sProductName }]
  vi.stubGlobal('fetch', async () => Response.json({ Code: 200, Data }))
  const [product] = await GetProductList('C1', '01')
  expect(createCartArray([{ ...product!, qty: 1 }])).toMatchObject([{ materialName }])
})
