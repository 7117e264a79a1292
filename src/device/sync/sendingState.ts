// How far a request that was saved on the device has come. Only this file reads it from a row's columns.
import { DOWNLOADED, REFUSED, SENT, type OutboundTable, type Row } from '../database/schema'

export type SendingState =
  /** `reason` is why the service could not take it yet, and empty until that has happened. */
  | { stage: 'waiting'; reason: string }
  | { stage: 'refused'; reason: string }
  /** The service may have it already. `reason` is why a later attempt has not settled that. */
  | { stage: 'unanswered'; reason: string }
  | { stage: 'sent'; requestCode: string }
  /** A copy of the service's record, which the user hasn't changed. */
  | { stage: 'downloaded' }

export type SendingColumns = Pick<
  Row<OutboundTable>,
  'Overall_Status' | 'REQUEST_CODE' | 'Is_Unanswered' | 'TOVA_Remarks'
>

export const SENDING_COLUMNS = 'Overall_Status, REQUEST_CODE, Is_Unanswered, TOVA_Remarks'

export function sendingStateOf(row: SendingColumns): SendingState {
  const reason = row.TOVA_Remarks ?? ''
  if (row.Overall_Status === SENT) return { stage: 'sent', requestCode: row.REQUEST_CODE }
  if (row.Overall_Status === DOWNLOADED) return { stage: 'downloaded' }
  if (row.Is_Unanswered) return { stage: 'unanswered', reason }
  return { stage: row.Overall_Status === REFUSED ? 'refused' : 'waiting', reason }
}

/** Saving it again must not make a second request. */
export const isChangeable = ({ stage }: SendingState) => stage !== 'sent' && stage !== 'unanswered'

/** A reset would lose it. */
export const isUnsent = ({ stage }: SendingState) => stage !== 'sent' && stage !== 'downloaded'
