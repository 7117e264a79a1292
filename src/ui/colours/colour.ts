import { asNumber, type Figure } from '@/core/money'
import type { Tone } from '../tone'
import type { Thresholds } from './sliders'

/** How a figure stands against its thresholds. */
export type Colour = 'Green' | 'Amber' | 'Red'

export const TOGGLER_STATES = ['All', 'Green', 'Amber', 'Red'] as const

export type TogglerState = (typeof TOGGLER_STATES)[number]

const TONES: Record<string, Tone | undefined> = { Green: 'green', Amber: 'amber', Red: 'red' }

/** Neutral for whatever is none of the three colours. */
export const toneOf = (colour: string | undefined) => TONES[colour ?? ''] ?? 'neutral'

/** How far each colour reaches under a screen's own rule, in words. */
export type Bands = Record<'red' | 'amber' | 'green', string>

/** The other ends are the same for all but the forecasts. */
export const bandsFrom = (red: string, { yellowbar }: Pick<Thresholds, 'yellowbar'>): Bands => ({
  red,
  amber: `up to ${yellowbar}%`,
  green: `over ${yellowbar}%`,
})

/** Both thresholds are amber. An empty percentage counts as 0; one that is missing or no number has no colour. */
export function roundedUpColour(
  percentage: Figure | null | undefined,
  { redbar, yellowbar }: Omit<Thresholds, 'greenbar'>,
): Colour | undefined {
  const whole = Math.ceil(asNumber(percentage))
  if (Number.isNaN(whole)) return undefined
  if (whole < redbar) return 'Red'
  return whole <= yellowbar ? 'Amber' : 'Green'
}

/** What is just above the last red figure rounds up to the threshold, which is amber. */
export const roundedUpBands = (thresholds: Thresholds) =>
  bandsFrom(`up to ${thresholds.redbar - 1}%`, thresholds)
