import { computed, proxyRefs, ref } from 'vue'
import { useLoader } from '@/core/loader'
import type { Product, ProductCategory } from '@/filters/contract'
import { findAllSKUByProduct } from '@/filters/FilterDao'
import type { TrackerLine } from './contract'
import { isListed } from './lines'

/** What a screen offers on the way to an SKU. */
export interface SkuOffer {
  categories: ProductCategory[]
  productsOf(category: string): Promise<Product[]>
  /** Their SKUs are not offered again. */
  lines: TrackerLine[]
}

/** Category, product, SKU. A choice whose list could not be read is taken back, so that it can be made again. */
export function useSkuChoice({ categories, productsOf, lines }: SkuOffer) {
  const [category, product, code] = [ref(''), ref(''), ref('')]
  const products = useLoader(productsOf)
  const skus = useLoader(findAllSKUByProduct)
  const unlisted = computed(() => (skus.data.value ?? []).filter((sku) => !isListed(lines, sku)))

  async function onProductChange(chosen: string) {
    product.value = chosen
    code.value = ''
    skus.clear()
    if (chosen) await skus.load(chosen).finally(() => skus.state.value === 'failed' && (product.value = ''))
  }

  async function onCategoryChange(chosen: string) {
    category.value = chosen
    await onProductChange('')
    products.clear()
    await products.load(chosen).finally(() => products.state.value === 'failed' && (category.value = ''))
  }

  return proxyRefs({
    categories,
    products: computed(() => products.data.value ?? []),
    skus: unlisted,
    category,
    product,
    code,
    sku: computed(() => unlisted.value.find(({ Material_Code }) => Material_Code === code.value)),
    onCategoryChange,
    onProductChange,
    onSkuChange: (chosen: string) => void (code.value = chosen),
  })
}

export type SkuChoice = ReturnType<typeof useSkuChoice>
