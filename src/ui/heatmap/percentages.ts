import { getFixed, leadingNumber, toNumber, type Figure } from '@/core/money'

/** Null where there is nothing to compare with. */
export type Percentage = Figure | null

/** With the one decimal that is shown, so that no colour contradicts its figure. */
export const percentageOf = (part: Figure, whole: Figure) =>
  toNumber(whole) ? getFixed((100 * toNumber(part)) / toNumber(whole), 1) : null

export function percentageText(percentage: Percentage | undefined) {
  const figure = leadingNumber(percentage)
  return Number.isNaN(figure) ? '–' : `${getFixed(figure)}%`
}
