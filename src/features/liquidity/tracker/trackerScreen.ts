// What the entry screen and the view do alike.
import { stopWith } from '@/core/failures'
import type { ServiceReply } from '@/core/service'
import type { ProductCategory } from '@/filters/contract'
import { getTrackerCategories } from '../LiquidityTrackerDao'
import { failureText, sendingRefusal, type TrackerEntries } from './lines'

/** Reads them once in a screen's life. */
export function keptCategories(lobs: () => string) {
  let categoryData: ProductCategory[] | undefined
  return async () => (categoryData ??= await getTrackerCategories(lobs()))
}

function stopAt(fault: string | undefined) {
  if (fault) stopWith(fault)
}

export const requireComplete = (entries: TrackerEntries, isNew: boolean) =>
  stopAt(sendingRefusal(entries, isNew))

export const requireStored = ({ Code }: ServiceReply) => stopAt(Code === 200 ? undefined : failureText(Code))
