import { computed, shallowRef } from 'vue'
import { goOn } from '@/core/failures'
import { useLoader } from '@/core/loader'
import type { Figure } from '@/core/money'
import { contains } from '@/core/text'
import { findAllLobData, getAllProductGroupFilter } from '@/filters/FilterDao'
import { PlaceOrderFilter } from '@/filters/PlaceOrderFilter'
import { useFilter } from '@/filters/useFilter'
import { choicesOf, type Choice } from '@/ui/fields/choice'
import type { LineType } from './lineKinds'

export interface ListedProduct {
  Material_Name: string
  PG_Code: string
  /** Where the list shows it beside the name. */
  iProductModelId?: Figure
}

/** What the list marks of a cart's line. */
export interface CartMark {
  type: LineType
  /** 0 while none has been set. */
  quantity: Figure
}

/** How a flow shows a product. */
export interface ProductLook {
  /** In place of its name. */
  title?: string
  price: string
  details: string
  /** A line of its own, for a discount. */
  offer?: string
  /** Shows the product in red, with this word. */
  warning?: string
}

/** What the user hasn't chosen is left out. */
export interface ProductSelection {
  lob?: string
  productCategory?: string
}

export type Catalogue<Product extends ListedProduct> = ReturnType<typeof useCatalogue<Product>>

/**
 * A customer's products, and how the user has narrowed them. `read` gets nothing for the unfiltered list. The filter
 * offers all of the user's lines of business until `lobs` gives those that the customer can order.
 */
export function useCatalogue<Product extends ListedProduct>(
  read: (selection?: ProductSelection) => Promise<Product[]>,
  lobs: () => readonly string[] | undefined = () => undefined,
  isHidden: (product: Product) => boolean = () => false,
) {
  const { data: products, state, load, clear } = useLoader(read)
  const filter = useFilter(() => PlaceOrderFilter(lobs()))
  const selection = shallowRef<ProductSelection>()
  const groupNames = shallowRef<Choice[]>([])

  // The search and the group take the same place: each ends the other.
  const narrowing = shallowRef({ sought: '', group: '' })
  const sought = computed({
    get: () => narrowing.value.sought,
    set: (sought) => (narrowing.value = { sought, group: '' }),
  })
  const group = computed({
    get: () => narrowing.value.group,
    set: (group) => (narrowing.value = { sought: '', group }),
  })

  const shown = computed(() =>
    (products.value ?? []).filter(
      (product) =>
        [product.Material_Name, product.iProductModelId].some((text) => contains(text, sought.value)) &&
        contains(product.PG_Code, group.value) &&
        !isHidden(product),
    ),
  )

  const groups = computed(() => {
    const listed = new Set(products.value?.map(({ PG_Code }) => String(PG_Code)))
    return groupNames.value.filter(({ key }) => listed.has(key))
  })

  /** By name, as far as the user knows them. */
  const listedLines = computed(() => {
    const listed = selection.value?.lob?.split(',') ?? lobs()
    return findAllLobData().flatMap(({ Id, Title }) => (listed?.includes(Id) ? Title : []))
  })

  async function reload(chosen?: ProductSelection) {
    await load(chosen)
    selection.value = chosen
    if (group.value) group.value = ''
    if (groupNames.value.length) return
    const named = await getAllProductGroupFilter({ LOB: 'NA' }).catch(goOn)
    groupNames.value = choicesOf(named ?? [], 'PG_Code', 'PG_Name')
  }

  /** With nothing chosen the list is the unfiltered one. */
  function applyFilter(codes: Required<ProductSelection>) {
    const chosen = Object.entries(codes).filter(([, code]) => code !== 'NA')
    return reload(chosen.length ? Object.fromEntries(chosen) : undefined)
  }

  function showAll() {
    filter.reset()
    return reload()
  }

  function empty() {
    clear()
    sought.value = ''
    selection.value = undefined
  }

  return {
    state,
    sought,
    group,
    groups,
    shown,
    listedLines,
    hasProducts: computed(() => !!products.value?.length),
    isFiltered: computed(() => !!selection.value),
    /** What `shown` lists. */
    shownOf: computed(() => [selection.value, narrowing.value]),
    showAll,
    clear: empty,
    /** For another customer: nothing of the last one stays, whether or not his list arrives. */
    start() {
      empty()
      return showAll()
    },
    openFilter: () => filter.open(applyFilter),
  }
}
