import { formatNumber, formatRupees, type Figure } from '@/core/money'

/** For a `FactList`, which leaves out what isn't given. */
const whenGiven = (format: (figure: Figure) => string) => (figure: Figure | null | undefined) =>
  figure == null || figure === '' ? undefined : format(figure)

export const rupees = whenGiven(formatRupees)
export const percentage = whenGiven((figure) => `${formatNumber(figure)} %`)
export const points = whenGiven((figure) => `${Math.abs(Number(figure))} points`)
