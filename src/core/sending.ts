// What a screen tells about requests that were saved on the device.
import { REFUSED, SENT, type OutboundTable, type Row } from '@/device/database/schema'

/** How far one of them has come. */
export type SendingState =
  | { stage: 'waiting' }
  | { stage: 'refused'; reason: string }
  /** The service may have it already. `reason` is why a later attempt has not settled that. */
  | { stage: 'unanswered'; reason: string }
  | { stage: 'sent'; requestCode: string }

export type SendingColumns = Pick<
  Row<OutboundTable>,
  'Overall_Status' | 'REQUEST_CODE' | 'Is_Unanswered' | 'TOVA_Remarks'
>

/** Saving it again must not make a second request. */
export const isChangeable = ({ stage }: SendingState) => stage === 'waiting' || stage === 'refused'

export function sendingStateOf(row: SendingColumns): SendingState {
  if (row.Overall_Status === SENT) return { stage: 'sent', requestCode: row.REQUEST_CODE }
  if (row.Is_Unanswered) return { stage: 'unanswered', reason: row.TOVA_Remarks }
  return row.Overall_Status === REFUSED
    ? { stage: 'refused', reason: row.TOVA_Remarks }
    : { stage: 'waiting' }
}
