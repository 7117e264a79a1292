// The rules of the threshold dialog.
import { leadingNumber } from '@/core/money'
import { isRecord } from '@/device/http'

/** Whole percentages. Which colour a figure equal to one of them gets is each screen's own rule. */
export interface Thresholds {
  redbar: number
  yellowbar: number
  greenbar: number
}

export interface Sliders {
  red: number
  yellow: number
  green: number
  redStart: number
  redEnd: number
  yellowStart: number
  yellowEnd: number
}

/** They reach from 0 to 100, and as far beyond as the percentages on show do. */
export function slidersFor({ redbar, yellowbar, greenbar }: Thresholds, onShow: readonly number[]): Sliders {
  const percentages = onShow.filter(Number.isFinite)
  const redStart = Math.floor(percentages.reduce((least, one) => Math.min(least, one), 0))
  const yellowEnd = Math.ceil(percentages.reduce((most, one) => Math.max(most, one), 100))
  const ends = { redStart, redEnd: yellowEnd - 2, yellowStart: redbar, yellowEnd }
  return { red: redbar, yellow: yellowbar, green: greenbar, ...ends }
}

export function redSliderChange(sliders: Sliders, value: number): Sliders {
  const red = Math.trunc(value)
  return { ...sliders, red, yellow: red > sliders.yellow ? red + 1 : sliders.yellow, yellowStart: red + 1 }
}

export const yellowSliderChange = (sliders: Sliders, value: number): Sliders => ({
  ...sliders,
  yellow: Math.trunc(value),
  yellowStart: sliders.red + 1,
})

/** Nothing for a text that is no threshold record. */
export function parseThresholds(text: string): Omit<Thresholds, 'greenbar'> | undefined {
  try {
    const stored: unknown = JSON.parse(text)
    if (!isRecord(stored)) return undefined
    const redbar = leadingNumber(stored.redbar)
    const yellowbar = leadingNumber(stored.yellowbar)
    return Number.isFinite(redbar + yellowbar) ? { redbar, yellowbar } : undefined
  } catch {
    return undefined
  }
}
