import { shallowRef } from 'vue'
import { showAlert } from '@/core/feedback'
import { getAllProductCategoryFilter } from '@/filters/FilterDao'
import { noteNames } from '@/filters/names'
import { askChoice } from '@/ui/dialogs/askChoice'
import { choicesOf, type Choice } from '@/ui/fields/choice'
import type { HeatMapRequest } from './contract'

type Scope = Pick<HeatMapRequest, 'LOB' | 'Product_Category'>

/** A map's product category. SKUs are always those of one; products only where the filter says so. */
export function useCategories() {
  const offered = shallowRef<Choice[]>([])
  /** The category that the filter has set, and to which the map returns from the SKUs of another. */
  let filtered = 'NA'

  async function read(LOB: string) {
    offered.value = choicesOf(await getAllProductCategoryFilter({ LOB }), 'PC_Code', 'PC_Name')
    noteNames('productCategory', offered.value)
  }

  const named = (code: string) => ({
    Product_Category: code,
    Product_Category_Name: offered.value.find(({ key }) => key === code)?.text ?? '',
  })

  async function ask({ LOB, Product_Category }: Scope) {
    await read(LOB)
    if (!offered.value.length) {
      await showAlert('There is no product category for these lines of business.')
      return undefined
    }
    return askChoice({
      title: 'Product Category',
      choices: offered.value,
      chosen: Product_Category === 'NA' ? undefined : Product_Category,
      missing: 'Please select a product category.',
    })
  }

  return {
    offered,
    named,
    /** For a map that opens on this request. */
    async begin({ LOB, Product_Category, Product_Type }: Scope & { Product_Type: string }) {
      const isSku = Product_Type === 'SKU'
      filtered = isSku ? 'NA' : Product_Category
      if (isSku) await read(LOB)
    },

    /** Nothing when the user chose no category for his SKUs. */
    async forType(Product_Type: string, scope: Scope) {
      const code = Product_Type === 'SKU' ? await ask(scope) : filtered
      return code ? named(code) : undefined
    },

    async afterFilter(before: Scope & { Product_Type: string }, { LOB, Product_Category }: Scope) {
      const isSku = before.Product_Type === 'SKU'
      if (isSku || Product_Category !== 'NA') await read(LOB)
      // The dialog opens on the category of the SKUs on show, which is no choice of its user.
      if (Product_Category !== before.Product_Category) filtered = Product_Category
      const kept = offered.value.find(({ key }) => key === before.Product_Category) ?? offered.value[0]
      return named(isSku && Product_Category === 'NA' ? (kept?.key ?? 'NA') : Product_Category)
    },
  }
}
