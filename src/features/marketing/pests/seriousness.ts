import type { Tone } from '@/ui/tone'
import type { Findings } from './contract'
import { worstOf } from './rules'

const TONES = { High: 'red', Medium: 'amber', Low: 'green' } satisfies Record<string, Tone>

export function seriousnessChip(findings: Findings) {
  const text = worstOf(findings)
  return text && { text, tone: TONES[text] }
}
