// What the entry screen and the view do alike.
import { Handled } from '@/core/failures'
import { showAlert } from '@/core/feedback'
import type { ServiceReply } from '@/core/service'
import type { ProductCategory } from '@/filters/contract'
import { getTrackerCategories } from '../LiquidityTrackerDao'
import { failureText, sendingRefusal, type TrackerEntries } from './lines'

/** Reads them once in a screen's life. */
export function keptCategories(lobs: () => string) {
  let categoryData: ProductCategory[] | undefined
  return async () => (categoryData ??= await getTrackerCategories(lobs()))
}

function stopWith(text: string | undefined) {
  if (!text) return
  void showAlert(text)
  throw new Handled(text)
}

export const requireComplete = (entries: TrackerEntries, isNew: boolean) =>
  stopWith(sendingRefusal(entries, isNew))

export const requireStored = ({ Code }: ServiceReply) =>
  stopWith(Code === 200 ? undefined : failureText(Code))
