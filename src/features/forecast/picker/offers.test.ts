import { expect, test } from 'vitest'
import type { OfferedSku, ProductWithSkus } from '../contract'
import type { UnplannedProduct } from '../first/contract'
import { offeredProducts } from '../first/plan/rows'
import { filterByNameCategory, isAllPlanned, nameOf, skuRows, skusInGroup, unplannedFirst } from './offers'

test('what is still to be planned comes first: among the products, and within each', () => {
  const product = (Product_Name: string, ...skus: string[]) => ({
    Product_Name,
    Category: 'Seeds',
    Material_List: skus.map((text) => {
      const [Material_Name, mark] = text.split(' ')
      return { Material_Name, Is_Planned: mark ? '1' : '0' } as OfferedSku
    }),
  })
  const products = [
    product('C', 'c1', 'c2'),
    product('A', 'a1 planned', 'a2 planned'),
    product('B', 'b1 planned', 'b2', 'b3 planned', 'b4'),
  ] as ProductWithSkus[]
  const shown = filterByNameCategory(products, '', '', isAllPlanned).flatMap(unplannedFirst)
  expect(shown.map(({ Material_Name }) => Material_Name).join(' ')).toBe('b2 b4 b1 b3 c1 c2 a1 a2')
})

const named = { Product_Code: 'P1', Product_Name: 'Ankrudar' }

test.each<[Omit<UnplannedProduct, 'Materials'>, string, string]>([
  [named, '', '[Ankrudar] Gold Silver'],
  [named, 'ank', '[Ankrudar] Gold Silver'],
  [named, 'gold', ''],
  [{}, '', 'Gold Silver'],
  [{}, 'gold', 'Gold'],
  [{}, 'ank', ''],
  [{ Product_Code: null, Product_Name: null, Category: null }, 'gold', 'Gold'],
  [{ Product_Code: 'P1' }, 'gold', '[P1] Gold'],
])('of the SKUs of %o, a search for "%s" shows %s', (product, sought, shown) => {
  const Materials = ['Gold', 'Silver'].map((name) => ({
    Material_Code: name,
    Material_Name: name,
    Aopb_Qty: 1,
    Material_Is_RMR: 0,
    Material_Scheme_Array: [],
  }))
  const products = offeredProducts({ Current_Month: 'JAN', Products: [{ ...product, Materials }] })
  const rows = filterByNameCategory(products, '', sought).flatMap((offered) =>
    skuRows(offered, skusInGroup(offered, ''), sought),
  )
  expect(rows.map(({ product, sku }) => sku?.Material_Name ?? `[${nameOf(product)}]`).join(' ')).toBe(shown)
})

test.each([
  ['', 'Gold Silver Copper Tin'],
  ['ProductIsAOPB', 'Gold'],
  ['ProductIsRPR', 'Silver'],
  ['ProductIsScheme', 'Copper'],
])('under the marker "%s" are the SKUs %s', (group, shown) => {
  const marks = {
    Gold: { Aopb_Qty: 1 },
    Silver: { Material_Is_RMR: 1 },
    Copper: { Material_Scheme_Array: [{ Scheme_Name: 'Rabi' }] },
    Tin: {},
  }
  const Materials = Object.entries(marks).map(([name, mark]) => ({
    Material_Code: name,
    Material_Name: name,
    Aopb_Qty: 0,
    Material_Is_RMR: 0,
    Material_Scheme_Array: [],
    ...mark,
  }))
  const products = offeredProducts({ Current_Month: 'JAN', Products: [{ ...named, Materials }] })
  const skus = filterByNameCategory(products, group, '').flatMap((offered) => skusInGroup(offered, group))
  expect(skus.map(({ Material_Name }) => Material_Name).join(' ')).toBe(shown)
})
