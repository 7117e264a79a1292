import { shallowRef } from 'vue'
import { openDialog } from '@/ui/dialogs/dialogs'
import type { FilterDescription, FilterField, FilterHeading, FilterSelection } from './description'
import FilterDialog from './FilterDialog.vue'
import { createFilterForm, type Beginning } from './form'

/**
 * A screen's own filter dialog. It opens on what the screen shows: on what was last applied, and until then, or after
 * `reset`, on `shown`. "Reset" gives what the screen `first` opened with. What these leave out or have as "NA"
 * starts as the description says.
 */
export function useFilter<Name extends string>(
  description: FilterDescription<Name>,
  first?: Beginning<Name>,
  shown?: Beginning<Name>,
) {
  const form = createFilterForm(description, first, shown)
  const chosen = shallowRef<FilterSelection<Name>>()
  return {
    /**
     * What the user has narrowed the screen to, for the `of` of its list. The first request may name the same by other
     * codes than the selection does.
     */
    chosen,
    /**
     * `show` gets the selection on Apply. If it fails, the screen has stayed as it was, and so do the choices.
     * Resolves with whether the filter was applied.
     */
    async open(show: (selection: FilterSelection<Name>) => unknown, heading?: FilterHeading) {
      form.restore()
      const isApplied = openDialog(FilterDialog<Name>, { form, heading })
      // After the opening, so that the lists' reads are the dialog's and end with it.
      void form.update()
      if (!(await isApplied)) return false
      const keep = form.noteApplied()
      const selection = form.selection()
      const isTouched = form.isTouched()
      await show(selection)
      keep()
      if (isTouched) chosen.value = selection
      return true
    },
    /** What was applied last, if anything. The days that nobody chose are today's. */
    applied() {
      form.restore()
      return form.isApplied() ? form.selection() : undefined
    },
    reset() {
      form.reset()
      chosen.value = undefined
    },
    /** Without it there is nothing to open. */
    offersChoice: () =>
      Object.values<FilterField<Name>>(description()).some(
        (field) => field.kind !== 'fixed' && !('isHidden' in field && field.isHidden),
      ),
  }
}
