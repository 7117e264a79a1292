// What a record is about: line of business, then product group, then product.
import { sortBy } from '@/core/lists'
import { GetProductByPG } from '@/features/liquidity/LiquidityTrackerDao'
import type { Product } from '@/filters/contract'
import { findAllLobData, getAllProductCategoryFilter } from '@/filters/FilterDao'
import { choicesOf } from '@/ui/fields/choice'
import { pleaseSelect, type Field, type PathTo } from '@/ui/forms/description'
import { useOffer } from '@/ui/forms/offer'

interface Grouped {
  LOB_ID?: string
  PC_Code: string
}

/** Each list follows the choice above it. `onProducts` runs whenever other products are on offer. */
export function useProductChain<Form extends Grouped>(onProducts?: (form: Form) => unknown) {
  /** Every product that was ever offered, so that a chosen one keeps its name under another group. */
  const listed = new Map<string, Product>()

  async function productsOf(PC_Code: string) {
    // Codes are compared with those of the form, which are texts however the service wrote them.
    const found = (await GetProductByPG({ Product_Category: PC_Code })).map((product) => ({
      ...product,
      Product_Code: String(product.Product_Code),
    }))
    for (const product of found) listed.set(product.Product_Code, product)
    return sortBy(found, 'Product_Name')
  }

  const groups = useOffer((LOB: string) => getAllProductCategoryFilter({ LOB }), 'PC_Code', 'PC_Name')
  const products = useOffer(productsOf, 'Product_Code', 'Product_Name')
  const named = (codes: readonly string[]) => codes.flatMap((code) => listed.get(code) ?? [])

  async function followGroup(form: Form) {
    if (form.PC_Code) await products.load(form.PC_Code)
    else products.clear()
    onProducts?.(form)
  }

  async function followLine(form: Form, lines: string) {
    if (lines) await groups.load(lines)
    else groups.clear()
    if (groups.has(form.PC_Code)) return
    form.PC_Code = ''
    await followGroup(form)
  }

  return {
    groups,
    products,
    productsOf,
    named,

    clear() {
      groups.clear()
      products.clear()
    },

    /** The group's products, after those of `kept` that it doesn't hold. */
    choicesWith: (kept: readonly string[]) => [
      ...choicesOf(named(kept.filter((code) => !products.has(code))), 'Product_Code', 'Product_Name'),
      ...products.choices.value,
    ],

    /** While no line is chosen, the groups are those of `usualLines`. */
    lineField: (usualLines = ''): Field<Form> => ({
      kind: 'choice',
      path: 'LOB_ID' as PathTo<Form, string>,
      label: 'Line of Business',
      ...pleaseSelect(choicesOf(findAllLobData(), 'Id', 'Title')),
      onChange: (form) => followLine(form, form.LOB_ID || usualLines),
    }),

    groupField: (empty = 'Choose a line of business first'): Field<Form> => ({
      kind: 'choice',
      path: 'PC_Code' as PathTo<Form, string>,
      label: 'Product Group',
      ...groups.field(),
      empty,
      onChange: followGroup,
    }),
  }
}

export const NO_PRODUCTS = 'Choose a product group that has products'
