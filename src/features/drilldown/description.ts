import type { Figure } from '@/core/money'
import type { TableFile } from './contract'
import type { Query, Step } from './query'

/** By the measure's title in the dialogs. */
export type Figures = Record<string, { Value: Figure | null; Percentage?: Figure | null } | undefined>

export type ReportRow = Step & { Value_Data: Figures }

export interface Scale {
  divisor: number
  caption: string
}

export interface Report {
  rows: ReportRow[]
  total: Figures
  /** Absent where the user chooses it. */
  scale?: Scale
}

export interface ShownCell {
  value: string
  /** A line of its own under the value. */
  percentage?: string
  caption: string
  /** Among the totals. */
  icon?: string
}

/** What tells one drill-down report from the other. */
export interface ReportDescription<Q extends Query> {
  title: string
  read(query: Q): Promise<Report>
  download(query: Q, table: TableFile): Promise<string | { URL: string } | null>
  /** Otherwise a change of types, category or period waits for a press on the button that fetches. */
  fetchesAtOnce: boolean
  /** Back climbs one level before it leaves the screen. */
  backClimbs: boolean
  /** Of the drop-downs' entry for no type. */
  emptyKey: string
  measures: string[]
  defaultMeasures: string[]
  numberExists: string
  cellOf(measure: string, figures: Figures, report: Report): ShownCell
  cellLines: 2 | 3
  /** Which of the chosen measures the sort dialog's two lists offer. */
  isInValueList(measure: string): boolean
  isPercentage(measure: string): boolean
  /** A choice in those lists needs no OK. */
  sortsOnChoice: boolean
  /** Ticked ones can be left out; of the others the first can't be moved. */
  columnsHaveTicks: boolean
}
