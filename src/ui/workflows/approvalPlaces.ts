import { mdiCheck, mdiClose, mdiDotsHorizontal, mdiTimerSand } from '@quasar/extras/mdi-v7'
import { APPROVAL, type ApprovalRow } from '@/core/approval'
import type { Tone } from '../tone'

const LOOKS: Record<number, { icon: string; tone: Tone; text: string } | undefined> = {
  [APPROVAL.later]: { icon: mdiDotsHorizontal, tone: 'neutral', text: 'Waiting' },
  [APPROVAL.present]: { icon: mdiTimerSand, tone: 'amber', text: 'Pending' },
  [APPROVAL.approved]: { icon: mdiCheck, tone: 'green', text: 'Approved' },
  [APPROVAL.rejected]: { icon: mdiClose, tone: 'red', text: 'Rejected' },
}

/** The places that the strip shows. A row with a status that it doesn't know has none. */
export const approvalPlaces = (rows: readonly ApprovalRow[]) =>
  rows.flatMap((row) => {
    const look = LOOKS[Number(row.Status)]
    return look ? { ...row, ...look, text: row.Status_Desc || look.text } : []
  })
