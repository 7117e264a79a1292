import { showInformation } from '@/planning/information'
import { planStatus } from '@/planning/planStatus'
import { verdictLook, verdictOfCode } from '@/planning/verdicts'
import type { Status } from '@/ui/workflows/status'
import type { Flag } from '../contract'
import { isSet } from '../figures'
import type { ApprovalDetail } from './contract'

type LocationInfo = ApprovalDetail['Location_Info'][number]

/** Its forecast hasn't reached the manager yet. */
export const isAwaited = ({ Is_Submitted }: { Is_Submitted?: Flag | null }) => !isSet(Is_Submitted ?? true)

export const parentOf = ({ Location_Info }: ApprovalDetail) =>
  Location_Info.find(({ Is_Parent }) => isSet(Is_Parent))

/** Some services send a word in the place of the code. */
function lookOf(info: LocationInfo): Status {
  if (Number.isNaN(Number(info.Overall_Status))) return planStatus(String(info.Overall_Status))
  const verdict = verdictOfCode(info.Overall_Status)
  const isOpen = verdict === 'pending' && isAwaited(info)
  return isOpen ? { text: 'Not submitted', tone: 'neutral' } : verdictLook(verdict)
}

const statusOf = (info: LocationInfo) => ({
  name: info.Location_Name,
  status: lookOf(info),
  comment: info.Reject_Reason,
})

export function showStatuses(detail: ApprovalDetail) {
  const parent = parentOf(detail)
  const others = detail.Location_Info.filter((info) => info !== parent)
  return showInformation(parent && statusOf(parent), others.map(statusOf))
}
