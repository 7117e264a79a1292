import { toNumber, type Figure } from '@/core/money'
import { placeName } from '@/core/user'
import { reasonOf, type Decision, type Verdict } from '@/planning/verdicts'
import type { Colour } from '@/ui/colours/colour'
import type { LocationDecision, PlanLocationRow, PlanLocations } from '../contract'

export function colourOf(percentage: Figure): Colour {
  if (toNumber(percentage) > 100) return 'Green'
  return toNumber(percentage) >= 75 ? 'Amber' : 'Red'
}

/** "new" offers Save with Submit disabled, "saved" both, "closed" both disabled, "view" only OK. */
export type ListMode = 'new' | 'saved' | 'closed' | 'view'

export function listModeOf(status: Figure, viewType: string): ListMode {
  if (viewType !== 'add') return 'view'
  return String(status) === '0' ? 'new' : String(status) === '1' ? 'saved' : 'closed'
}

export function areaNameOf(
  { screenType, Parent_Location_Name }: Pick<PlanLocations, 'screenType' | 'Parent_Location_Name'>,
  areaCode: string,
) {
  const name = Parent_Location_Name || placeName(areaCode)
  return screenType === 'Zone' ? name : `${screenType} : ${name}`
}

export const ACTIONS: Record<Verdict, string> = {
  pending: 'PROCESS',
  approved: 'APPROVE',
  rejected: 'REJECT',
}
const STATUSES: Record<Verdict, string> = { pending: '1', approved: '2', rejected: '3' }

/** A status that we don't know goes back empty, unless the manager has decided. */
export function locationDecisionOf(
  child: Decision & { row: Pick<PlanLocationRow, 'action'> },
): LocationDecision {
  const verdict = child.verdicts[0]!
  const isKnown = verdict !== 'pending' || ['PENDING', ...Object.values(ACTIONS)].includes(child.row.action)
  return {
    Location_Code: child.code,
    Location_Status: isKnown ? STATUSES[verdict] : '',
    Action: isKnown ? ACTIONS[verdict] : '',
    Reject_Reason: reasonOf(child),
  }
}
