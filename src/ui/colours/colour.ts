import type { Tone } from '../tone'

/** How a figure stands against its thresholds. */
export type Colour = 'Green' | 'Amber' | 'Red'

export const TOGGLER_STATES = ['All', 'Green', 'Amber', 'Red'] as const

export type TogglerState = (typeof TOGGLER_STATES)[number]

const TONES: Record<string, Tone | undefined> = { Green: 'green', Amber: 'amber', Red: 'red' }

/** Neutral for whatever is none of the three colours. */
export const toneOf = (colour: string | undefined) => TONES[colour ?? ''] ?? 'neutral'
