import { expect, test } from 'vitest'
import type { OfferedSku, ProductWithSkus } from '../contract'
import { filterByNameCategory, isAllPlanned, unplannedFirst } from './offers'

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
