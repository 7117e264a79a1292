import type { Handover } from '@/core/handover'
import type { Figure } from '@/core/money'
import type { Route } from '@/core/route'
import type { ForecastTask } from '../handovers'
import type { ApprovalDetail, ApprovalRequest, ApprovalSave, ApprovalSubmit, LocationRow } from './contract'
import type { TWO_MONTHS } from './menus'

/** What tells the forecast's approval and the ad hoc one apart. */
export interface ApprovalFlow {
  route: Route
  title: string
  task: Handover<ForecastTask>
  months: typeof TWO_MONTHS
  /** What its reads and downloads carry beside the common request. */
  ownFields?(): Partial<ApprovalRequest>
  read(request: ApprovalRequest): Promise<ApprovalDetail>
  /** A row's decisions, one for each month that is decided. `depth` counts the steps down. */
  statusesOf(row: LocationRow, depth: number): (Figure | undefined)[]
  /** Which of them the month in view shows, with its figures. */
  decidedMonthOf(month: ApprovalRequest['Month_Type']): 'N' | 'NN'
  needsAllApproved(detail: ApprovalDetail): boolean
  save(request: ApprovalSave): Promise<{ Data: unknown }>
  /** Tells the user, and then either reloads or leaves. */
  afterSave(message: string, saved: ApprovalSave, reload: () => Promise<void>): Promise<void>
  submit(request: ApprovalSubmit): Promise<{ Data: unknown }>
  afterSubmit(message: string): unknown
}
