import { shallowRef } from 'vue'
import { goOn } from '@/core/failures'
import { useLoader } from '@/core/loader'
import { byName } from '@/core/text'
import type { Sku } from './contract'
import { getAllProductCategoryFilter } from './FilterDao'

/** One that is planned already comes last, and is marked so. */
interface OfferedSku extends Sku {
  isPlanned?: boolean
}

const unplannedFirst = (a: OfferedSku, b: OfferedSku) =>
  Number(!!a.isPlanned) - Number(!!b.isPlanned) || byName.compare(a.Material_Name, b.Material_Name)

export interface SelectionRules {
  /** The empty text is the blank category, on which the dialog opens. */
  materialsOf: (category: string) => Promise<OfferedSku[]>
  /** The alert that keeps the dialog open at OK. `codes` is unset until the user has ticked something. */
  refusalOf: (codes: string[] | undefined) => string | undefined
}

/** What the product selection lists and what is ticked in it. It outlives the dialog's openings. */
export function createProductSelection({ materialsOf, refusalOf }: SelectionRules) {
  // The categories are those of line "01", whatever line the screen is on.
  const categories = useLoader(() => getAllProductCategoryFilter({ LOB: '01' }))
  const materials = useLoader(async (category: string) =>
    (await materialsOf(category)).toSorted(unplannedFirst),
  )
  const category = shallowRef('')
  const codes = shallowRef<string[]>()

  return {
    categories: categories.data,
    materials: materials.data,
    state: materials.state,
    category,
    codes,
    refusal: () => refusalOf(codes.value),

    /** Reads the lists that are missing or of an earlier day. */
    async update() {
      if (!categories.isOfToday()) await categories.load().catch(goOn)
      if (!materials.isOfToday()) await materials.load(category.value)
    },
    async chooseCategory(key: string) {
      category.value = key
      materials.clear()
      await materials.load(key)
    },
    toggle(code: string) {
      const ticked = codes.value ?? []
      codes.value = ticked.includes(code) ? ticked.filter((other) => other !== code) : [...ticked, code]
    },
    /** For when `materialsOf` would now give others. The ticks stay. */
    forgetMaterials: materials.clear,
    reset() {
      categories.clear()
      materials.clear()
      category.value = ''
      codes.value = undefined
    },
  }
}

export type ProductSelection = ReturnType<typeof createProductSelection>
