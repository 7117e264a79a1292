/** A figure as the service gives it: a number or its text. */
export type Figure = number | string

/** A figure that is missing or isn't a number counts as 0. */
export const toNumber = (figure: Figure | null | undefined) => Number(figure) || 0

const grouped = (options: Intl.NumberFormatOptions) => {
  const formatter = new Intl.NumberFormat('en-IN', options)
  return (figure: Figure | null | undefined) => formatter.format(toNumber(figure))
}

/** 12,34,567.80 */
export const formatAmount = grouped({ minimumFractionDigits: 2, maximumFractionDigits: 2 })
/** 12,34,567.8 */
export const formatNumber = grouped({ maximumFractionDigits: 2 })
/** ₹12,34,567.80 */
export const formatRupees = grouped({ style: 'currency', currency: 'INR' })
const dollars = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD' })
/** $1,234,567.80 */
export const formatDollars = (figure: Figure) => dollars.format(toNumber(figure))
/** 12,34,568 */
export const toCurrencyFormate = grouped({ maximumFractionDigits: 0 })

export const getFixed = (figure: Figure, decimals = 2) => Number(toNumber(figure).toFixed(decimals))
