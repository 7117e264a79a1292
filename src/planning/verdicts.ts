// What a manager has decided on a location under him, and how a press changes it.
import type { Status } from '@/ui/workflows/status'
import { planStatus } from './planStatus'

export type Verdict = 'pending' | 'approved' | 'rejected'

export interface Decision {
  /** Empty on a row that is no location. */
  code: string
  name: string
  /** One for each month that is decided apart. */
  verdicts: Verdict[]
  reason: string
}

const WORDS: Record<Verdict, string> = { pending: 'Pending', approved: 'Approved', rejected: 'Rejected' }

/** What is still open stands out for whoever decides on it. */
export function verdictLook(verdict: Verdict, mayDecide = false): Status {
  const look = planStatus(WORDS[verdict])
  return mayDecide && verdict === 'pending' ? { ...look, tone: 'amber' } : look
}

/** A flow's own codes. Numbers and their texts are the same code; an unknown one reads as pending. */
export type VerdictCodes<Code> = Record<Verdict, Code>

export const NUMBERED_VERDICTS: VerdictCodes<number> = { pending: 1, approved: 2, rejected: 3 }

export function verdictOfCode(code: unknown, codes: VerdictCodes<unknown> = NUMBERED_VERDICTS): Verdict {
  if (String(code) === String(codes.approved)) return 'approved'
  return String(code) === String(codes.rejected) ? 'rejected' : 'pending'
}

/** All months as one: a rejection of either rejects the location, and only the approval of all approves it. */
export function overallVerdict({ verdicts }: Decision): Verdict {
  if (verdicts.includes('rejected')) return 'rejected'
  return verdicts.every((verdict) => verdict === 'approved') ? 'approved' : 'pending'
}

/** Approved for one month, and pending for the other: the service has no code for it. */
export const isHalfApproved = (decision: Decision) =>
  overallVerdict(decision) === 'pending' && decision.verdicts.includes('approved')

/** The reason lasts for as long as any month is rejected. */
export function withVerdict(
  decision: Decision,
  month: number,
  verdict: Verdict,
  reason = decision.reason,
): Decision {
  const verdicts = decision.verdicts.with(month, verdict)
  return { ...decision, verdicts, reason: verdicts.includes('rejected') ? reason : '' }
}

/** What a save sends as the reason. */
export const reasonOf = (decision: Decision) =>
  overallVerdict(decision) === 'rejected' ? decision.reason : ''

/** Said in the place of whatever else there is to know of a location. That it was sent back says as much. */
export const awaitedNote = (location: Decision & { isSubmitted: boolean }) =>
  location.isSubmitted || overallVerdict(location) === 'rejected' ? undefined : 'Not submitted yet'

/** Whether the service has what was decided. It knows one verdict for all months, and none for half an approval. */
export const isRecordedAs = (recorded: Decision, decision: Decision) =>
  !isHalfApproved(decision) &&
  overallVerdict(recorded) === overallVerdict(decision) &&
  reasonOf(recorded) === reasonOf(decision)
