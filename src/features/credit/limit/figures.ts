import { formatPercent, toNumber, type Figure } from '@/core/money'

/** For a `FactList`, which leaves out what isn't given. */
const whenGiven = (format: (figure: Figure) => string) => (figure: Figure | null | undefined) =>
  figure == null || figure === '' ? undefined : format(figure)

export const percentage = whenGiven(formatPercent)
export const points = whenGiven((figure) => {
  const count = Math.abs(toNumber(figure))
  return `${count} ${count === 1 ? 'point' : 'points'}`
})
