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

export const isPlanned = ({ Is_Planned }: OfferedProduct | OfferedSku) => isSet(Is_Planned)

export const isAllPlanned = ({ Material_List }: ProductWithSkus) => Material_List.every(isPlanned)

/** Gives the SKUs of a product, with those last that are done. */
export const undoneFirst =
  (isDone: (sku: OfferedSku) => boolean) =>
  ({ Material_List }: ProductWithSkus) =>
    Material_List.toSorted((a, b) => Number(isDone(a)) - Number(isDone(b)))

export const unplannedFirst = undoneFirst(isPlanned)

export const nameOf = (product: OfferedProduct) => product.Product_Name || product.Product_Code

const isSkuSought = ({ Material_Name }: OfferedSku, sought: string) => contains(Material_Name, sought)

/** One that came without a name is found by those of its SKUs. */
const isSought = (product: OfferedProduct | ProductWithSkus, sought: string) =>
  contains(nameOf(product), sought) ||
  (!product.Product_Name &&
    'Material_List' in product &&
    product.Material_List.some((sku) => isSkuSought(sku, sought)))

export interface SkuRow {
  product: ProductWithSkus
  /** Absent from the product's own row, which stands above those of its SKUs. */
  sku?: OfferedSku
}

/** `skus` are those of the product that the group shows. Where it was found by its SKUs, only these remain. */
export function skuRows(product: ProductWithSkus, skus: readonly OfferedSku[], sought: string): SkuRow[] {
  const found = contains(nameOf(product), sought) ? skus : skus.filter((sku) => isSkuSought(sku, sought))
  const rows = found.map((sku) => ({ product, sku }))
  return nameOf(product) ? [{ product }, ...rows] : rows
}

/** All, the three markers, and the categories of the products. */
export const groupsOf = (products: readonly OfferedProduct[]): Choice[] => [
  { key: '', text: 'All' },
  ...Object.entries(MARKERS).map(([key, { text }]) => ({ key, text })),
  ...textChoices([...new Set(products.flatMap(({ Category }) => Category || []))].sort()),
]

/** By name, but those that are done come last. */
export function filterByNameCategory<Product extends OfferedProduct>(
  products: readonly Product[],
  group: string,
  sought: string,
  isDone: (product: Product) => boolean = () => false,
) {
  const isInGroup = MARKERS[group]?.holds ?? (({ Category }: OfferedProduct) => contains(Category, group))
  return products
    .filter((product) => isInGroup(product) && isSought(product, sought))
    .sort((a, b) => Number(isDone(a)) - Number(isDone(b)) || nameOf(a).localeCompare(nameOf(b)))
}
