// What the second-generation order adds to a pack: its GST rate and its discounts.
import type { DiscountRecord, TSProduct } from '@/features/orders/salesOrder/contract'
import { DISCOUNT_LEVELS } from '@/features/orders/salesOrder/pricing'
import { createRandom, type Company, type Customer, type Material } from '../../../company'
import { stockAt } from '../common'

/** The same setting as the application's. */
export const OVERDUE_CATEGORY = process.env.VITE_OVERDUE_CATEGORY || '30'

/**
 * The undefined in the type makes offerOf supply the rate of 18 for the categories not named here.
 */
const GST_BY_CATEGORY: Record<string, number | undefined> = { Nutrients: 5, 'Growth Regulators': 12 }

export interface Discount {
  description: string
  unit: '%' | 'INR'
  amount: number
}

export interface Offer {
  material: Material
  /** 0 for a pack that is not on sale. */
  price: number
  gstPerc: number
  discounts: Discount[]
}

/**
 * Seeded by the product and not the pack, so packs of one product share their discounts. Two of
 * the six entries in the last pick are 0, so about a third of the products have none.
 */
function discountsOf({ product }: Material): Discount[] {
  const random = createRandom(`discounts ${product.code}`)
  const levels: Discount[] = [
    { description: 'Trade discount', unit: '%', amount: random.pick([2.5, 4, 5, 7.5, 10]) },
    { description: 'Season scheme', unit: 'INR', amount: random.pick([2, 5, 7.5, 12]) },
    { description: 'Cash discount', unit: '%', amount: random.pick([1, 1.5, 2]) },
  ]
  return random.sample(levels, random.pick([0, 0, 1, 1, 2, 3]))
}

export function offerOf({ depot }: Customer, material: Material): Offer {
  // Only a pack without stock can be withdrawn, about one in four of them. The seed is the pack's
  // code, so that the product list and the order placed from it agree on the price.
  const isWithdrawn = !stockAt(depot, material.code) && createRandom(`sale ${material.code}`).chance(0.25)
  return {
    material,
    price: isWithdrawn ? 0 : (depot.prices.get(material.code) ?? 0),
    gstPerc: GST_BY_CATEGORY[material.product.category.name] ?? 18,
    discounts: isWithdrawn ? [] : discountsOf(material),
  }
}

export const offersFor = (company: Company, customer: Customer) =>
  [...company.materials.values()]
    .filter(({ lob }) => lob === customer.lob)
    .map((material) => offerOf(customer, material))

/**
 * The product list asks for positive amounts and a stored order for negative ones: a discount of 5
 * becomes '5' or '-5'. Levels beyond the last discount get empty texts and '0', but a pack without
 * discounts gets no record.
 */
export function discountDataOf({ discounts }: Offer, sign: 1 | -1): DiscountRecord[] {
  if (!discounts.length) return []
  const members = DISCOUNT_LEVELS.flatMap((level) => {
    const { description = '', unit = '', amount = 0 } = discounts[level - 1] ?? {}
    return [
      [`discDesp${level}`, description],
      [`discUnit${level}`, unit],
      [`discAmt${level}`, String(sign * amount)],
    ]
  })
  return [Object.fromEntries(members)]
}

/**
 * The GST rate is halved between cgst and sgst, so 5 gives 2.5 each. The stock is that of the
 * customer's own depot, whichever depots an order draws on.
 */
export function listedProduct({ depot }: Customer, offer: Offer): TSProduct {
  const { material, price, gstPerc } = offer
  return {
    iProductModelId: material.code,
    Material_Name: material.name,
    sProductName: material.name,
    sProductPrice: price,
    Current_Stock: stockAt(depot, material.code),
    PC_Code: material.product.category.code,
    PG_Code: material.product.group.code,
    packSize: String(material.conversionFactor),
    gstPerc,
    cgst: gstPerc / 2,
    sgst: gstPerc / 2,
    productCode: material.product.code,
    discountData: discountDataOf(offer, 1),
  }
}
