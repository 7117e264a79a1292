import { showDone } from '@/core/feedback'
import type { Figure } from '@/core/money'
import { returnTo } from '@/core/navigation'
import type { Route } from '@/core/route'
import type { FilterDescription } from '@/filters/description'
import { ForecastFilter } from '@/filters/ForecastFilter'
import { useColouredRows } from '@/ui/colours/colouredRows'
import type { PlanMonth } from '../contract'
import type { ColourEdges } from '../figures'
import type { ViewChoice, ViewMenu } from '../grid/view'
import type { ForecastTask } from '../handovers'
import type {
  ApprovalDetail,
  ApprovalRequest,
  ApprovalSave,
  ApprovalSubmit,
  ApprovalView,
  LocationRow,
} from './contract'
import { FIRST_VIEW, TWO_MONTHS, isOverall, menusOf } from './menus'
import type { Selection } from './requests'
import { AT_EVERY_LEVEL, type Rights } from './rights'

/** What every approval has of its own. */
interface OwnParts {
  route: Route
  title: string
  task: { readonly value: ForecastTask | undefined }
  /** The screen of the tasks, to which a submit returns. */
  summary: Route
  read(request: ApprovalRequest): Promise<ApprovalDetail>
  download(request: ApprovalRequest & { Employee_Email: string }): Promise<{ URL: string }>
  save(record: ApprovalSave, shown: ApprovalRequest): Promise<{ Data: unknown }>
  submit(request: ApprovalSubmit): Promise<{ Data: unknown }>
}

/** What most have in common. */
interface CommonParts {
  firstView: ApprovalView
  months: ViewChoice<ApprovalView>[]
  menusOf(view: ApprovalView, months: ViewChoice<ApprovalView>[]): ViewMenu<ApprovalView>[]
  /** Where "Download" stands. */
  hasDownload(view: ApprovalView): boolean
  filter: FilterDescription<keyof Selection | 'lob'>
  /** Absent, the user sets his own. */
  edges?: ColourEdges
  useRows: typeof useColouredRows
  nothingTicked: string

  rights: Rights
  /** Each of them needs a decision of its own. */
  decidedMonths: readonly PlanMonth[]
  /** A row's decisions, in the order of these months. */
  statusesOf(row: LocationRow): (Figure | null | undefined)[]
  /** Further down than the location that was opened, a row looks approved until the user decides on it. */
  looksApprovedBelow: boolean
  /** Tells the user, and then either reloads or leaves. */
  afterSave(message: string, saved: ApprovalSave, reload: () => Promise<void>): Promise<void>
  afterSubmit(message: string): unknown
}

export type ApprovalFlow = OwnParts & CommonParts

/** Of the common parts, an approval names those that are different in it. */
export function approvalFlow(own: OwnParts & Partial<CommonParts>): ApprovalFlow {
  const { summary, decidedMonths = ['N'] } = own
  return {
    firstView: FIRST_VIEW,
    months: TWO_MONTHS,
    menusOf,
    hasDownload: isOverall,
    filter: ForecastFilter,
    useRows: useColouredRows,
    nothingTicked: 'Select any Product',
    rights: AT_EVERY_LEVEL,
    decidedMonths,
    looksApprovedBelow: false,
    statusesOf: (row) => decidedMonths.map((month) => row[`${month}Overall_Status`]),
    afterSave(message, _saved, reload) {
      void showDone(message)
      return reload()
    },
    afterSubmit(message) {
      void showDone(message)
      return returnTo(summary)
    },
    ...own,
  }
}
