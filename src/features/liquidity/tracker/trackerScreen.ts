// What the entry screen and the view do alike.
import { computed, ref } from 'vue'
import { useLoader } from '@/core/loader'
import { askBeforeLeaving } from '@/core/navigation'
import type { Route } from '@/core/route'
import { useSharedRecord } from '@/core/sharedRecord'
import type { ProductCategory } from '@/filters/contract'
import { useMarks } from '@/ui/forms/marks'
import { getTrackerCategories, liquidityDetailId } from '../LiquidityTrackerDao'
import type { OpenTracker } from './contract'
import { TRACKER_SHEET, isBegun, sendingChecks } from './lines'

/** Reads them once in a screen's life. */
export function keptCategories(lobs: () => string) {
  let categoryData: ProductCategory[] | undefined
  return async () => (categoryData ??= await getTrackerCategories(lobs()))
}

const readTracker = async (LIQUIDITY_TRACKER_ID: string): Promise<OpenTracker> => ({
  ...(await liquidityDetailId(LIQUIDITY_TRACKER_ID)),
  LIQUIDITY_TRACKER_ID,
})

export function useTracker(route: Route, { staysOpen = false } = {}) {
  const record = ref<OpenTracker>()
  const stored = useLoader(readTracker)
  const fields = useMarks()

  const shared = useSharedRecord<OpenTracker, { record: OpenTracker }>({
    sheet: TRACKER_SHEET,
    read: async () => ({ record: await readTracker(record.value!.LIQUIDITY_TRACKER_ID!) }),
    entered: () => record.value!,
    show: (present) => (record.value = present.record),
    staysOpen,
  })
  const isChanged = ({ LiquidityTrackerArray }: OpenTracker) =>
    shared.isChanged() || LiquidityTrackerArray.some(isBegun)

  askBeforeLeaving(route, {
    unfinished: "This stock record isn't saved.",
    isFilled: () => !!record.value && isChanged(record.value),
  })

  function show(opened: OpenTracker) {
    record.value = opened
    shared.settle({ record: opened })
  }

  const requireComplete = () => fields.requireSound(sendingChecks(record.value!), () => record.value!)

  return {
    record,
    fields,
    hasFailed: computed(() => stored.state.value === 'failed'),
    show,
    readStored: async (id: string) => show(await stored.load(id)),
    clear() {
      record.value = undefined
      fields.marks.clear()
      stored.clear()
    },
    requireComplete,
    /** Resolves with the note that ends the message of the success. */
    update(write: (record: OpenTracker) => Promise<unknown>) {
      requireComplete()
      return shared.save(write)
    },
  }
}
