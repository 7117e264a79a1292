import { computed, shallowRef, type Ref } from 'vue'
import { useColouredRows, type ColouredRows } from '@/ui/colours/colouredRows'
import type { FigureColumn } from '@/ui/lists/figureGrid'
import { useTicks, type Ticks } from '@/ui/lists/ticks'
import type { ViewSettings } from '../contract'
import type { GridColumn } from '../grid/columns'
import { totalOf, type GridRow } from '../grid/rows'
import type { ViewMenu } from '../grid/view'

interface PlanListDescription<View> {
  /** What its rows are. */
  things: 'products' | 'SKUs'
  listId: string
  togglerId: string
  menus: readonly ViewMenu<View>[]
}

/** What a `PlanList` shows. */
export interface FigureTab<View, Row> {
  description: PlanListDescription<View>
  view: Ref<View>
  ticks: Ticks
  list: ColouredRows<Row>
  columns: Readonly<Ref<readonly FigureColumn<Row>[]>>
  total?: Readonly<Ref<Row>>
}

export interface TabDescription extends PlanListDescription<ViewSettings> {
  tooMany: string
  start: ViewSettings
  columnsOf(view: ViewSettings): GridColumn[]
  rowsOf(view: ViewSettings): GridRow[]
}

/** One tab of the plan: its view settings, ticks, search and toggler. None of them asks the service. */
export function usePlanTab(description: TabDescription): PlanTab {
  const view = shallowRef(description.start)
  const list = useColouredRows(
    () => description.rowsOf(view.value),
    (row) => row.display_Name,
  )
  return {
    description,
    view,
    list,
    ticks: useTicks(description.tooMany),
    columns: computed(() => description.columnsOf(view.value)),
    total: computed(() => totalOf(`Total of ${list.shown.length}`, list.shown)),
  }
}

export type PlanTab = FigureTab<ViewSettings, GridRow>
