import {
  mdiAlertCircleOutline,
  mdiCheckCircleOutline,
  mdiCloseCircleOutline,
  mdiPauseCircleOutline,
} from '@quasar/extras/mdi-v7'
import type { Tone } from '@/ui/tone'
import type { CreditRequest } from './contract'

export const STATUS = { underWay: 1, rejected: 3, completed: 5, erpError: 6 } as const
export const HOLD_STATUS = { none: 0, held: 10, savingFinance: 11 } as const

/** Sent for a request that is rejected in bulk without a reason of its own. */
export const STANDARD_REASON = { code: 'res2', text: 'Not within the credit policy' }

export const reasonText = (reason: string | null | undefined) =>
  reason === STANDARD_REASON.code ? STANDARD_REASON.text : (reason ?? '').trim()

export const isHeld = ({ Hold_Status }: Pick<CreditRequest, 'Hold_Status'>) =>
  Number(Hold_Status) === HOLD_STATUS.held

export const mayDecide = ({ CheckApprover }: CreditRequest) => Number(CheckApprover) === 1

export const isUnderWay = ({ Overall_Status }: CreditRequest) =>
  ![STATUS.rejected, STATUS.completed, STATUS.erpError].some((end) => end === Number(Overall_Status))

/** Nothing for a request that simply waits for its approver. */
export function statusLineOf(
  request: CreditRequest,
): { title: string; tone: Tone; icon: string } | undefined {
  if (request.Overall_Status == null) return
  const remarks = reasonText(request.Remarks)
  switch (Number(request.Overall_Status)) {
    case STATUS.completed:
      return { title: 'Request Completed.', tone: 'green', icon: mdiCheckCircleOutline }
    case STATUS.erpError:
      return { title: `SAP Error : ${remarks}`, tone: 'red', icon: mdiAlertCircleOutline }
    case STATUS.rejected:
      return { title: `Rejected : ${remarks}`, tone: 'red', icon: mdiCloseCircleOutline }
  }
  if (!isHeld(request)) return
  return { title: `Hold : ${reasonText(request.Reason_To_Hold)}`, tone: 'amber', icon: mdiPauseCircleOutline }
}
