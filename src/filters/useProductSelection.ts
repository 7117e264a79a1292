import { openDialog } from '@/ui/dialogs/dialogs'
import ProductListSelection from './ProductListSelection.vue'
import { createProductSelection, type SelectionRules } from './productSelection'

/** A screen's own dialog for ticking materials, category by category. It keeps its choices until `reset`. */
export function useProductSelection(rules: SelectionRules) {
  const selection = createProductSelection(rules)
  return {
    /** Resolves with the ticked material codes on OK, and with nothing when the dialog was closed. */
    open: () => openDialog(ProductListSelection, { selection }),
    /** What is ticked, however the dialog was left. Unset until the user has ticked something. */
    codes: selection.codes,
    /** The categories, once the dialog has read them. */
    categories: selection.categories,
    forgetMaterials: selection.forgetMaterials,
    reset: selection.reset,
  }
}
