import { computed, ref, type Ref } from 'vue'
import type { TogglerState } from '@/ui/colours/colour'
import type { ColourEdges } from '../figures'
import type { Approval } from './approval'
import type { LocationRow } from './contract'
import { standingOf, type Reference } from './figures'

/** A row for each location, with its figures of the month that is decided, against the budget or last year. */
export function useLocationList(approval: Approval, edges: Readonly<Ref<ColourEdges>>) {
  const { decisions } = approval
  const reference = ref<Reference>('AOPB')
  const colour = ref<TogglerState>('All')

  const standing = (row: LocationRow) => standingOf(row, approval.decidedMonth, reference.value, edges.value)

  function compareWith(next: Reference) {
    reference.value = next
    colour.value = 'All'
  }

  return {
    reference,
    colour,
    shown: computed(() =>
      decisions.children.filter(({ row }) => ['All', standing(row).colorType].includes(colour.value)),
    ),
    figuresOf: (row: LocationRow) => standing(row).figures,
    percentages: () => decisions.children.map(({ row }) => standing(row).percentage),
    switchReference: () => compareWith(reference.value === 'AOPB' ? 'LY Sales' : 'AOPB'),
    reset: () => compareWith('AOPB'),
  }
}

export type LocationList = ReturnType<typeof useLocationList>
