import { withRoleNames } from '@/core/roles'
import { userData } from '@/core/user'
import type { SendingState } from '@/device/sync/sendingState'
import type { Tone } from '../tone'

export interface Status {
  text: string
  tone: Tone
}

export const OWN_TURN: Status = { text: 'Waits for you', tone: 'amber' }

export const isOwnTurn = ({ status }: { status?: Status }) => status?.text === OWN_TURN.text

/** Only the user's own turn stands out. A text that names no role stays in the service's words and its colour. */
export function shownStatus({ text, tone }: Status): Status {
  const [, event, role] = /^(Pending with|Held by) (\w+)$/.exec(text) ?? []
  if (!role || role !== userData.value.Role)
    return { text: withRoleNames(text), tone: role ? 'neutral' : tone }
  return event === 'Held by' ? { text: 'Held by you', tone: 'amber' } : OWN_TURN
}

/** On the list of what waits for the user. Only a status that says more than that stays. */
export const awaitedStatus = (status?: Status) =>
  !status || /^(New$|Pending with )/.test(status.text) ? OWN_TURN : shownStatus(status)

const STAGES: Record<SendingState['stage'], Status> = {
  downloaded: { text: 'Downloaded', tone: 'neutral' },
  waiting: { text: 'Waits on this device', tone: 'info' },
  refused: { text: 'Refused', tone: 'red' },
  unanswered: { text: 'No answer yet', tone: 'amber' },
  sent: { text: 'Sent', tone: 'green' },
}

/** Of a record or plan that waits: sent as it is, it won't count yet. */
export const ONLY_SAVED = 'Saved, not submitted'

/** Of a record of the service that is also on this device. */
export const deviceStatus = ({ stage }: Pick<SendingState, 'stage'>) => STAGES[stage]
