import { withRoleNames } from '@/core/roles'
import { userData } from '@/core/user'
import type { Tone } from '../tone'

export interface Status {
  text: string
  tone: Tone
}

/** Only the user's own turn stands out. A text that names no role stays in the service's words and its colour. */
export function shownStatus({ text, tone }: Status): Status {
  const role = /^Pending with (\w+)$/.exec(text)?.[1]
  if (role && role === userData.value.Role) return { text: 'Waits for you', tone: 'amber' }
  return { text: withRoleNames(text), tone: role ? 'neutral' : tone }
}
