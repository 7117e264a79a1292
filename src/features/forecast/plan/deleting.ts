// What leaves a plan by "Delete".
import type { Rows } from '@/core/entered'
import type { PlannedProducts, PlannedSkuLine, PlannedSkus } from '../contract'
import { productQuantities, skuQuantities, type Quantity } from '../entry/entries'
import { quantityRows } from '../entry/entrySheet'

export interface ShownPlan {
  products: PlannedProducts
  skus: PlannedSkus
}

interface Line {
  code: string
  name?: string | null
  quantities: Quantity[]
  /** Of a product: they leave the plan with it. */
  skus: Line[]
}

export const LINES: Rows<Line> = {
  nameOf: ({ code }) => code,
  captionOf: ({ code, name }) => name ?? code,
  isWhole: true,
  lists: { quantities: () => quantityRows(), skus: () => ({ ...LINES, isWhole: false }) },
}

const monthsOf = ({ NMonth, NNMonth, Year }: PlannedSkus) => ({ NMonth, NNMonth, NYear: Year })

const skuLines = (plan: PlannedSkus, isGoing: (sku: PlannedSkuLine) => boolean): Line[] =>
  plan.Material_Detail.filter(isGoing).map((sku) => ({
    code: sku.Material_Code,
    name: sku.Material_Name,
    quantities: skuQuantities({ ...sku, ...monthsOf(plan) }),
    skus: [],
  }))

export const skusIn = ({ skus }: ShownPlan, codes: readonly string[]) =>
  skuLines(skus, ({ Material_Code }) => codes.includes(Material_Code))

export const productsIn = ({ products, skus }: ShownPlan, codes: readonly string[]) =>
  products.Product_Details.filter(({ Product_Code }) => codes.includes(Product_Code)).map(
    (product): Line => ({
      code: product.Product_Code,
      name: product.Product_Name,
      quantities: productQuantities({ ...product, ...monthsOf(skus) }),
      skus: skuLines(skus, ({ Product_Code }) => Product_Code === product.Product_Code),
    }),
  )
