import { computed, reactive, ref, watch } from 'vue'
import ChoiceDialog from '../dialogs/ChoiceDialog.vue'
import { openDialog } from '../dialogs/dialogs'

export interface Label {
  code: string
  title: string
  isTotal?: boolean
}

export interface Cell {
  text: string
  /** Whatever is none of the three colours leaves it uncoloured. */
  colorType?: string
  /** The threshold sliders reach as far as the percentages on show. */
  percentage?: number
}

export interface Axis {
  /** What its labels are, in the plural. */
  name: string
  labels: readonly Label[]
  press: (label: Label) => unknown
  /** A label that leads nowhere is plain text. */
  leadsOn?: (label: Label) => boolean
  /** Gives the axis a picker, which searches this member of the labels. With "code" it searches the titles too. */
  pickedBy?: keyof Label
}

export type Side = 'rows' | 'columns'

export interface GridDescription {
  /** Nothing while there is no reply to show. */
  axes: () => Record<Side, Axis> | undefined
  paged: () => Side
  /** How many labels of that side have room in a grid of this width. */
  pageSize: (width: number) => number
  /** A picker opens with the search with which it was left. */
  keepsSearch?: boolean
  /** Asked only for the cells on show. Nothing is a blank cell. */
  cellOf: (row: Label, column: Label) => Cell | undefined
}

/** As many columns as there is room for beside the row labels. A phone has three, or their titles couldn't be read. */
export const columnsWithin = (width: number, most: number) =>
  Math.max(3, Math.min(most, Math.floor((width - 160) / 88)))

/** Pages count from 0, and an empty grid has one. */
export const lastPageOf = (count: number, pageSize: number) => Math.max(0, Math.ceil(count / pageSize) - 1)

const noCodes = (): Record<Side, string[]> => ({ rows: [], columns: [] })

/** The page and the label choices of a `HeatGrid`. */
export function useHeatGrid({ cellOf, keepsSearch, ...description }: GridDescription) {
  const axes = computed(description.axes)
  const paged = computed(description.paged)
  const chosen = ref(noCodes())
  // Ticks outlast a picker that is closed without OK, but narrow nothing.
  let ticked = noCodes()
  const sought = { rows: '', columns: '' }
  /** The place of the first label on show. It stays in sight however much room there is, as on a turned phone. */
  const first = ref(0)
  const width = ref(0)
  const pageSize = computed(() => description.pageSize(width.value))

  function chosenLabels(side: Side) {
    const codes = new Set(chosen.value[side])
    return axes.value?.[side].labels.filter(({ code }) => !codes.size || codes.has(code)) ?? []
  }

  const lastPage = computed(() => lastPageOf(chosenLabels(paged.value).length, pageSize.value))
  const page = computed(() => Math.min(Math.floor(first.value / pageSize.value), lastPage.value))
  watch(axes, () => axes.value && turnTo(page.value))

  function turnTo(wanted: number) {
    first.value = Math.max(0, Math.min(wanted, lastPage.value)) * pageSize.value
  }

  function shownLabels(side: Side) {
    const start = page.value * pageSize.value
    return side === paged.value ? chosenLabels(side).slice(start, start + pageSize.value) : chosenLabels(side)
  }

  const columns = computed(() => shownLabels('columns'))
  const rows = computed(() =>
    shownLabels('rows').map((label) => ({
      label,
      cells: columns.value.map((column) => cellOf(label, column)),
    })),
  )

  async function pick(side: Side) {
    const { name, labels, pickedBy } = axes.value![side]
    const codes = await openDialog(ChoiceDialog, {
      title: name,
      choices: labels
        .filter(({ code, title }) => code && title)
        .map(({ code, title, isTotal }) => ({
          key: code,
          text: title,
          code: pickedBy === 'code' && !isTotal && code !== title ? code : undefined,
        })),
      chosen: ticked[side],
      isMultiple: true,
      confirm: 'OK',
      alwaysSearch: true,
      firstSought: keepsSearch ? sought[side] : '',
      onSearch: (text) => (sought[side] = text),
      onPick: (keys) => (ticked[side] = keys),
    })
    if (!codes) return
    chosen.value[side] = labels.map(({ code }) => code).filter((code) => codes.includes(code))
    if (side === paged.value) first.value = 0
  }

  return reactive({
    paged,
    axes,
    rows,
    columns,
    page,
    lastPage,
    /** The codes that the pickers have confirmed; none means all. */
    chosen,
    turnTo,
    /** A grid that is put aside measures nothing, and stays as it is. */
    fitInto: (room: number) => void (width.value = room || width.value),
    pick,
    percentages: () => rows.value.flatMap(({ cells }) => cells.flatMap((cell) => cell?.percentage ?? [])),
    /** Back to the first page and to all labels. */
    reset() {
      first.value = 0
      chosen.value = noCodes()
      ticked = noCodes()
      sought.rows = sought.columns = ''
    },
  })
}

export type HeatGridState = ReturnType<typeof useHeatGrid>
