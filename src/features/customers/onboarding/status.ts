import { APPROVAL } from '@/core/approval'
import type { Tone } from '@/ui/tone'
import { shownStatus } from '@/ui/workflows/status'
import type { RequestStanding } from '../contract'

const TONES: Record<number, Tone | undefined> = { [APPROVAL.approved]: 'green', [APPROVAL.rejected]: 'red' }

export const statusOf = ({ Status, Status_Desc }: RequestStanding) =>
  shownStatus({ text: Status_Desc ?? '', tone: TONES[Number(Status)] ?? 'neutral' })
