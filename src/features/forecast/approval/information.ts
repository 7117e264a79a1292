import { showInformation } from '@/planning/information'
import { verdictLook, verdictOfCode } from '@/planning/verdicts'
import type { Flag } from '../contract'
import { isSet } from '../figures'
import type { ApprovalDetail } from './contract'

type LocationInfo = ApprovalDetail['Location_Info'][number]

/** Its forecast hasn't reached the manager yet. */
export const isAwaited = ({ Is_Submitted }: { Is_Submitted?: Flag | null }) => !isSet(Is_Submitted ?? true)

export const parentOf = ({ Location_Info }: ApprovalDetail) =>
  Location_Info.find(({ Is_Parent }) => isSet(Is_Parent))

function statusOf(info: LocationInfo) {
  const verdict = verdictOfCode(info.Overall_Status)
  const isOpen = verdict === 'pending' && isAwaited(info)
  const status = isOpen ? { text: 'Not submitted', tone: 'neutral' as const } : verdictLook(verdict)
  return { name: info.Location_Name, status, comment: info.Reject_Reason }
}

export function showStatuses(detail: ApprovalDetail) {
  const parent = parentOf(detail)
  const others = detail.Location_Info.filter((info) => info !== parent)
  return showInformation(parent && statusOf(parent), others.map(statusOf))
}
