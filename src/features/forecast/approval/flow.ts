import type { Figure } from '@/core/money'
import type { Route } from '@/core/route'
import type { FilterDescription } from '@/filters/description'
import type { useColouredRows } from '@/ui/colours/colouredRows'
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
import type { Selection } from './requests'

/** How an approval is looked at and decided. The forecast and the ad hoc one share theirs. */
export interface ApprovalManner {
  firstView: ApprovalView
  menusOf(view: ApprovalView, months: ViewChoice<ApprovalView>[]): ViewMenu<ApprovalView>[]
  /** A choice reads again even where it changes nothing that the service knows of. */
  readsAtEveryChoice: boolean
  filter: FilterDescription<keyof Selection | 'lob'>
  /** Absent, the user sets his own. */
  edges?: ColourEdges
  useRows: typeof useColouredRows
  nothingTicked: string
  locksRejections: boolean
  /** `depth` counts the steps down. */
  mayDecide(detail: ApprovalDetail, depth: number, view: ApprovalView): boolean
  /** Whether Submit is offered; Save is too, except in the overall views. */
  maySubmit(detail: ApprovalDetail, depth: number, view: ApprovalView): boolean
}

/** What tells the approvals of the forecasts apart. */
export interface ApprovalFlow extends ApprovalManner {
  route: Route
  title: string
  task: { readonly value: ForecastTask | undefined }
  months: ViewChoice<ApprovalView>[]
  /** What its reads and downloads carry beside the common request. */
  ownFields?(): Partial<ApprovalRequest>
  read(request: ApprovalRequest): Promise<ApprovalDetail>
  /** A row's decisions, one for each month that is decided. `depth` counts the steps down. */
  statusesOf(row: LocationRow, depth: number): (Figure | undefined)[]
  /** Which of them the month in view shows, with its figures. */
  decidedMonthOf(month: ApprovalRequest['Month_Type']): 'N' | 'NN'
  needsAllApproved(detail: ApprovalDetail): boolean
  download(request: ApprovalRequest & { Employee_Email: string }): Promise<{ URL: string }>
  save(record: ApprovalSave, shown: ApprovalRequest): Promise<{ Data: unknown }>
  /** Tells the user, and then either reloads or leaves. */
  afterSave(message: string, saved: ApprovalSave, reload: () => Promise<void>): Promise<void>
  submit(request: ApprovalSubmit): Promise<{ Data: unknown }>
  afterSubmit(message: string): unknown
}
