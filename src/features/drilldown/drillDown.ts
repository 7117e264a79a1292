import { computed, shallowRef, watch } from 'vue'
import { placeNote } from '@/core/handover'
import { useLoader } from '@/core/loader'
import { useReport } from '@/features/reports/pieces'
import { ProvisionalDiscount } from '@/filters/ProvisionalDiscount'
import { useFilter } from '@/filters/useFilter'
import { openDialog } from '@/ui/dialogs/dialogs'
import { downloadAddress } from '@/ui/files/addresses'
import type { Sorting } from './contract'
import DataSequenceSelection from './DataSequenceSelection.vue'
import type { ReportDescription } from './description'
import DownloadSequence from './DownloadSequence.vue'
import DrillDownSelection from './DrillDownSelection.vue'
import { sortPageData, withTitles } from './figures'
import type { Query, Step } from './query'
import { createSequence } from './sequence'
import SortDialog from './SortDialog.vue'

/** Which measures the rows show, by which they are sorted, and the columns of the file. Nothing here fetches. */
function useLayout({
  measures,
  defaultMeasures,
  ...description
}: Omit<ReportDescription<Query>, 'read' | 'download'>) {
  const newSequence = () => createSequence(measures, defaultMeasures)
  const newColumns = () =>
    createSequence(['Name', ...measures], undefined, description.columnsHaveTicks ? 0 : 1)
  const sequence = shallowRef(newSequence())
  let columns = newColumns()
  const selectedDataSequence = shallowRef(sequence.value.chosen())
  const sorting = shallowRef<Sorting>({ sortingKey: '', isValueSorted: true, isListDesc: true })

  watch(
    () => sequence.value.chosen().includes(sorting.value.sortingKey),
    (isTicked) => !isTicked && (sorting.value = { ...sorting.value, sortingKey: '', isValueSorted: true }),
  )

  return {
    selectedDataSequence,
    sorting,

    async chooseMeasures() {
      const { numberExists } = description
      if (await openDialog(DataSequenceSelection, { sequence: sequence.value, numberExists }))
        selectedDataSequence.value = sequence.value.chosen()
    },

    async openSortingDialog() {
      const lists = {
        Value: selectedDataSequence.value.filter(description.isInValueList),
        Percentage: selectedDataSequence.value.filter(description.isPercentage),
      }
      const { sortsOnChoice } = description
      sorting.value =
        (await openDialog(SortDialog, { lists, sorting: sorting.value, sortsOnChoice })) ?? sorting.value
    },

    askColumns: () =>
      openDialog(DownloadSequence, { sequence: columns, hasTicks: description.columnsHaveTicks }),

    resetMeasures() {
      sequence.value = newSequence()
      columns = newColumns()
      selectedDataSequence.value = sequence.value.chosen()
    },
  }
}

/**
 * The state of a `DrillDownReport`. `firstQuery` begins each visit; when it gives nothing, nothing is fetched. `left` is
 * what the user had chosen at the place to which he comes back.
 */
export function useDrillDown<Q extends Query>(
  description: ReportDescription<Q>,
  firstQuery: (left?: Q) => Promise<Q | undefined>,
) {
  const layout = useLayout(description)
  const { shown, load, clear } = useReport(async (query: Q) => withTitles(await description.read(query)))
  /** What the user has chosen. The rows and their heading go by `shown`, which changes only with a reply. */
  const query = shallowRef<Q>()
  const left = placeNote<Q>()
  const period = useFilter(ProvisionalDiscount, undefined, () => {
    const { FY, From, To } = query.value!
    return { FY, startDate: String(From), endDate: String(To) }
  })
  let pickedTypes: string[] | undefined

  const arrival = useLoader(async () => {
    clear()
    period.reset()
    pickedTypes = query.value = undefined
    query.value = await firstQuery(left.value)
    if (query.value) await getPageData()
  })

  async function getPageData(changes?: Partial<Q> | Partial<Query>) {
    const wanted = { ...query.value!, ...changes }
    await load(wanted)
    choose(wanted)
  }

  function choose(wanted: Q) {
    query.value = wanted
    left.set(wanted)
  }

  async function change(changes: Partial<Q> | Partial<Query>) {
    if (description.fetchesAtOnce) return getPageData(changes)
    choose({ ...query.value!, ...changes })
  }

  const isOutOfDate = computed(
    () => !!shown.value && JSON.stringify(shown.value.request) !== JSON.stringify(query.value),
  )

  return {
    ...layout,
    description,
    query,
    shown,
    arrival,
    isOutOfDate,
    change,
    getPageData,
    rows: computed(() => sortPageData(shown.value?.model.rows ?? [], layout.sorting.value)),

    drillInto: ({ Title, Code }: Step) => getPageData({ path: [...query.value!.path, { Title, Code }] }),
    /** The top level is 0. */
    climbTo: (level: number) => getPageData({ path: query.value!.path.slice(0, level) }),

    async chooseTypes() {
      const types = await openDialog(DrillDownSelection, {
        types: pickedTypes ?? query.value!.types,
        emptyKey: description.emptyKey,
        onPick: (picked) => (pickedTypes = picked),
      })
      if (types) await change({ types, path: [] })
    },

    choosePeriod: () =>
      period.open(
        ({ FY, startDate, endDate }) => change({ FY, From: Number(startDate), To: Number(endDate) }),
        { title: 'Period' },
      ),

    /** The file holds what is on show. */
    async onDownloadPress() {
      const columns = await layout.askColumns()
      const table = columns && { Columns: columns.join(), ...layout.sorting.value }
      const file = table && (await description.download(shown.value!.request, table))
      if (file) await downloadAddress(typeof file === 'string' ? file : file.URL)
    },
  }
}

export type DrillDown<Q extends Query> = ReturnType<typeof useDrillDown<Q>>
