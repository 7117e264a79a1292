import { expect, test } from 'vitest'
import type { PlannedProducts, PlannedSkus } from '../contract'
import { balanceOf } from './submission'

test('SKUs left over from a deleted product hide no product that still lacks its own', () => {
  const line = (Product_Code: string, Is_Forecasted: boolean) => ({ Product_Code, Is_Forecasted })
  const products = { Product_Details: [line('A', true), line('B', true), line('Deleted', false)] }
  const skus = {
    Total_RPR_Material: 0,
    Material_Detail: [line('A', true), line('A', true), line('B', false), line('Deleted', true)],
  }
  expect(balanceOf(products as PlannedProducts, skus as PlannedSkus)).toMatchObject({
    Total_Material: 2,
    Planned_Material: 1,
    Balance_Pending_Total: 1,
  })
})

test.each([undefined, null, 'NA'])(
  'without a number of RPR SKUs, as in %j, nobody has forecast them all',
  (total) => {
    const skus = { Total_RPR_Material: total as unknown, Material_Detail: [] }
    expect(
      balanceOf({ Product_Details: [] } as unknown as PlannedProducts, skus as unknown as PlannedSkus),
    ).toMatchObject({
      isComplete: false,
    })
  },
)
