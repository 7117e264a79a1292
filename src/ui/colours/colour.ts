import type { Figure } from '@/core/money'
import type { Tone } from '../tone'
import type { Thresholds } from './sliders'

/** How a figure stands against its thresholds. */
export type Colour = 'Green' | 'Amber' | 'Red'

export const TOGGLER_STATES = ['All', 'Green', 'Amber', 'Red'] as const

export type TogglerState = (typeof TOGGLER_STATES)[number]

const TONES: Record<string, Tone | undefined> = { Green: 'green', Amber: 'amber', Red: 'red' }

/** Neutral for whatever is none of the three colours. */
export const toneOf = (colour: string | undefined) => TONES[colour ?? ''] ?? 'neutral'

/** Both thresholds are amber. An empty percentage counts as 0; one that is missing or no number has no colour. */
export function roundedUpColour(
  percentage: Figure | null | undefined,
  { redbar, yellowbar }: Omit<Thresholds, 'greenbar'>,
): Colour | undefined {
  const whole = Math.ceil(Number(percentage))
  if (Number.isNaN(whole)) return undefined
  if (whole < redbar) return 'Red'
  return whole <= yellowbar ? 'Amber' : 'Green'
}
