import { mdiCalendarClock, mdiCartCheck } from '@quasar/extras/mdi-v7'
import type { Tone } from '@/ui/tone'

/** How a cart line is marked, by its `type`: 0 for at once, 1 for an opportunity. */
export const LINE_KINDS = [
  { icon: mdiCartCheck, tone: 'green' },
  { icon: mdiCalendarClock, tone: 'amber' },
] as const satisfies { icon: string; tone: Tone }[]

export type LineType = 0 | 1

export interface KindedLine {
  IsOpportunity: '0' | '1'
}

export const typeOf = (line: KindedLine): LineType => (Number(line.IsOpportunity) ? 1 : 0)
