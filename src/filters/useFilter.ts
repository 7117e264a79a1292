import { openDialog } from '@/ui/dialogs/dialogs'
import type { FilterDescription, FilterHeading, FilterSelection } from './description'
import FilterDialog from './FilterDialog.vue'
import { createFilterForm } from './form'

/** A screen's own filter dialog. It keeps its choices between openings, until `reset`. */
export function useFilter<Name extends string>(description: FilterDescription<Name>) {
  const form = createFilterForm(description)
  return {
    /** Resolves with the selection on Apply, and with nothing when the dialog was closed. */
    async open(heading?: FilterHeading): Promise<FilterSelection<Name> | undefined> {
      const isApplied = openDialog(FilterDialog<Name>, { form, heading })
      // After the opening, so that the lists' reads are the dialog's and end with it.
      void form.update()
      return (await isApplied) && form.selection()
    },
    reset: form.reset,
  }
}
