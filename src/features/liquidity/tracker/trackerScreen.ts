// What the entry screen and the view do alike.
import { compareEntries } from '@/core/entries'
import { stopWith } from '@/core/failures'
import { askBeforeLeaving } from '@/core/navigation'
import type { Route } from '@/core/route'
import { forgetUnanswered, type ServiceReply } from '@/core/service'
import type { ProductCategory } from '@/filters/contract'
import { getTrackerCategories, liquidityDetailId } from '../LiquidityTrackerDao'
import type { TrackerLine } from './contract'
import { enteredIn, failureText, onPresentLines, sendingRefusal, type TrackerEntries } from './lines'

/** Reads them once in a screen's life. */
export function keptCategories(lobs: () => string) {
  let categoryData: ProductCategory[] | undefined
  return async () => (categoryData ??= await getTrackerCategories(lobs()))
}

/** Gives what is to be settled once a record is on show, and once it is stored. */
export function askBeforeRecordIsLost(route: Route, read: () => TrackerEntries | undefined) {
  const entered = compareEntries(() => {
    const entries = read()
    return entries && enteredIn(entries)
  })
  const isFilled = () => !!read() && entered.isChanged()
  askBeforeLeaving(route, { unfinished: "This stock record isn't saved.", isFilled })
  return entered
}

function stopAt(fault: string | undefined) {
  if (fault) stopWith(fault)
}

export const requireComplete = (entries: TrackerEntries, isNew: boolean) =>
  stopAt(sendingRefusal(entries, isNew))

export const requireStored = ({ Code }: ServiceReply) => stopAt(Code === 200 ? undefined : failureText(Code))

/** Keeps a stored record's lines as the user found them: an update sends only what he has changed of them. */
export function useOpenedLines() {
  let opened: TrackerLine[] = []
  return {
    note: (lines: readonly TrackerLine[]) => void (opened = lines.map((line) => ({ ...line }))),
    async toUpdate(id: string, entered: readonly TrackerLine[]) {
      const { LiquidityTrackerArray: present } = await liquidityDetailId(id)
      forgetUnanswered()
      return onPresentLines(present, { opened, entered })
    },
  }
}
