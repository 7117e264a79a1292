import { openDialog } from '@/ui/dialogs/dialogs'
import type { FilterDescription, FilterSelection } from './description'
import FilterDialog from './FilterDialog.vue'
import { createFilterForm } from './form'

/** A screen's own filter dialog. It keeps its choices between openings, until `reset`. */
export function useFilter<Name extends string>(description: FilterDescription<Name>) {
  const form = createFilterForm(description)
  return {
    /** Resolves with the selection on Apply, and with nothing when the dialog was closed. */
    async open(): Promise<FilterSelection<Name> | undefined> {
      void form.update()
      return (await openDialog(FilterDialog<Name>, { form })) && form.selection()
    },
    reset: form.reset,
  }
}
