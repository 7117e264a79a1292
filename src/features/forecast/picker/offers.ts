import { toNumber } from '@/core/money'
import { contains } from '@/core/text'
import { textChoices, type Choice } from '@/ui/fields/choice'
import type { OfferedProduct, OfferedSku, ProductWithSkus } from '../contract'
import { isSet } from '../figures'

const MARKERS: Record<string, { text: string; holds: (offer: OfferedProduct | OfferedSku) => boolean }> = {
  ProductIsRPR: { text: 'RPR', holds: ({ Is_RPR }) => isSet(Is_RPR) },
  ProductIsAOPB: { text: 'With AOPB', holds: ({ AOPB_Qty }) => toNumber(AOPB_Qty) > 0 },
  ProductIsScheme: { text: 'With scheme', holds: ({ Is_Scheme }) => isSet(Is_Scheme) },
}

/** Under a marker, only the SKUs that bear it themselves. */
export const skusInGroup = ({ Material_List }: ProductWithSkus, group: string) =>
  Material_List.filter((sku) => MARKERS[group]?.holds(sku) ?? true)

export const nameOf = (product: OfferedProduct) => product.Product_Name ?? product.Product_Code

/** All, the three markers, and the categories of the products. */
export const groupsOf = (products: readonly OfferedProduct[]): Choice[] => [
  { key: '', text: 'All' },
  ...Object.entries(MARKERS).map(([key, { text }]) => ({ key, text })),
  ...textChoices([...new Set(products.flatMap(({ Category }) => Category || []))].sort()),
]

export function filterByNameCategory<Product extends OfferedProduct>(
  products: readonly Product[],
  group: string,
  sought: string,
) {
  const isInGroup = MARKERS[group]?.holds ?? (({ Category }: OfferedProduct) => contains(Category, group))
  return products
    .filter((product) => isInGroup(product) && contains(nameOf(product), sought))
    .sort((a, b) => nameOf(a).localeCompare(nameOf(b)))
}
