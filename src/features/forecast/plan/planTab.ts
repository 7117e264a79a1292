import { computed, shallowRef } from 'vue'
import { useColouredRows } from '@/ui/colours/colouredRows'
import { useTicks } from '@/ui/lists/ticks'
import type { ViewSettings } from '../contract'
import type { GridColumn } from '../grid/columns'
import type { GridRow } from '../grid/rows'
import type { ViewMenu } from '../grid/view'

export interface TabDescription {
  /** What its rows are. */
  things: 'products' | 'SKUs'
  listId: string
  togglerId: string
  tooMany: string
  start: ViewSettings
  menus: ViewMenu<ViewSettings>[]
  columnsOf(view: ViewSettings): GridColumn[]
  rowsOf(view: ViewSettings): GridRow[]
}

/** One tab of the plan: its view settings, ticks, search and toggler. None of them asks the service. */
export function usePlanTab(description: TabDescription) {
  const view = shallowRef(description.start)
  const rows = computed(() => description.rowsOf(view.value))
  return {
    description,
    view,
    ticks: useTicks(description.tooMany),
    list: useColouredRows(
      () => rows.value,
      (row) => row.display_Name,
    ),
  }
}

export type PlanTab = ReturnType<typeof usePlanTab>
