import type { Figure } from '@/core/money'
import type { ChartDescription } from '@/ui/charts/series'
import type { ValueTable } from './valueTable'

/** One tab of a report. */
export interface Block {
  title: string
  /** That of its figures, where it isn't the user's scale of values. */
  unit?: string
  /** Shown as they are given. */
  figures?: { caption: string; figure: Figure; id?: string }[]
  charts: { id: string; chart: ChartDescription; colorcode?: string[]; pointHeight?: number }[]
  table?: ValueTable
}
