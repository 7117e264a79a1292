import { computed, ref, type Ref } from 'vue'
import { showAlert } from '@/core/feedback'
import { keepAtPlace } from '@/core/navigation'
import { openDialog } from '@/ui/dialogs/dialogs'
import { useTicks } from '@/ui/lists/ticks'
import type { ColourEdges } from '../figures'
import { unitsCaption } from '../grid/columns'
import { sortedByName, totalOf } from '../grid/rows'
import type { Approval } from './approval'
import { approvalColumns, gridRowsOf } from './figures'
import { gridViewOf, isOverall } from './menus'
import TickedSkusDialog from './TickedSkusDialog.vue'

/** The SKUs of one location, paged from one to the next, or of all of them together. */
export function useSkuGrid(approval: Approval, edges: Readonly<Ref<ColourEdges>>) {
  const { flow, decisions } = approval
  const ticks = useTicks("Max 10 SKU's Allowed.")
  /** By the location above them, so that the way up leads back to the one whose locations were looked at. */
  const pagedCodes = ref<Record<string, string>>({})
  keepAtPlace(flow.route, pagedCodes)
  const above = () => approval.request?.Employee_Parent_Location_Code ?? ''
  const showLocation = (code: string) => void (pagedCodes.value = { ...pagedCodes.value, [above()]: code })

  const position = computed({
    get: () =>
      Math.max(
        0,
        decisions.children.findIndex(({ code }) => code === pagedCodes.value[above()]),
      ),
    set: (next) => showLocation(decisions.children[next]!.code),
  })
  const paged = computed(() => (isOverall(approval.view) ? undefined : decisions.children[position.value]))
  // Apart from the rows, so that a decision doesn't rebuild the list and scroll it to its top.
  const lines = computed(() =>
    isOverall(approval.view) ? decisions.page?.Overall_Materials : paged.value?.row.Location_Wise_Materials,
  )
  const rows = computed(() => gridRowsOf(lines.value ?? [], approval.view, edges.value))
  const list = flow.useRows(
    () => rows.value,
    ({ display_Name }) => display_Name,
  )
  const columns = computed(() => approvalColumns(approval.view))
  const caption = computed(
    () => `${approval.monthName(approval.view.Month_Type)} · ${unitsCaption(gridViewOf(approval.view))}`,
  )

  return {
    ticks,
    list,
    rows,
    columns,
    caption,
    total: computed(() => totalOf('Total', list.shown)),
    position,
    /** Absent while all locations are on show together. */
    paged,
    percentages: () => rows.value.flatMap((row) => row.percentage ?? []),
    showLocation,

    reset() {
      ticks.clear()
      list.reset()
    },

    onShowMaterial() {
      if (!ticks.codes.length) return showAlert(flow.nothingTicked)
      const byLocation = decisions.children.flatMap(({ name, row }) => {
        const ticked = row.Location_Wise_Materials.filter(({ Material_Code }) =>
          ticks.has(Material_Code ?? ''),
        )
        const own = gridRowsOf(ticked, { ...approval.view, Product_Type: 'SKU' }, edges.value)
        return own.map((sku) => ({ ...sku, mark: { text: name, tone: 'info' as const } }))
      })
      return openDialog(TickedSkusDialog, {
        rows: sortedByName(byLocation),
        columns: columns.value,
        caption: caption.value,
      })
    },
  }
}

export type SkuGrid = ReturnType<typeof useSkuGrid>
