import { mdiCheck, mdiClose, mdiDotsHorizontal, mdiTimerSand } from '@quasar/extras/mdi-v7'
import { APPROVAL, type ApprovalRow } from '@/core/approval'
import { isAwaited, isOwnPlace } from '@/core/requestRights'
import type { Tone } from '../tone'
import { OWN_TURN } from './status'

interface Look {
  icon?: string
  tone: Tone
  text: string
}

export type ApprovalPlace = ApprovalRow & Look & { level: string }

const PENDING = 'Pending'

const LOOKS: Record<number, Look | undefined> = {
  [APPROVAL.later]: { icon: mdiDotsHorizontal, tone: 'neutral', text: 'Waiting' },
  [APPROVAL.present]: { icon: mdiTimerSand, tone: 'amber', text: PENDING },
  [APPROVAL.approved]: { icon: mdiCheck, tone: 'green', text: 'Approved' },
  [APPROVAL.rejected]: { icon: mdiClose, tone: 'red', text: 'Rejected' },
}

function textOf(row: ApprovalRow, look: Look) {
  const text = row.Status_Desc || look.text
  return text === PENDING && isAwaited(row) && isOwnPlace(row) ? OWN_TURN.text : text
}

const placeOf = (row: ApprovalRow, look: Look): ApprovalPlace => ({
  ...row,
  ...look,
  text: textOf(row, look),
  level: String(row.Approver_Level ?? '') && `Level ${row.Approver_Level}`,
})

/** The places that the strip shows. A row with a status that it doesn't know has none. */
export const approvalPlaces = (rows: readonly ApprovalRow[]) =>
  rows.flatMap((row) => {
    const look = LOOKS[Number(row.Status)]
    return look ? placeOf(row, look) : []
  })

const LINE_LOOKS: typeof LOOKS = { ...LOOKS, 4: LOOKS[APPROVAL.approved] }

/** The chain of a single line knows a second status for "approved", and keeps an unknown one, without icon. */
export const linePlaces = (rows: readonly ApprovalRow[]) =>
  rows.map((row) => placeOf(row, LINE_LOOKS[Number(row.Status)] ?? { tone: 'neutral', text: '' }))
