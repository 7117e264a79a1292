/** A figure as the service gives it: a number or its text. */
export type Figure = number | string

// As in 5,00,000 or 500,000: the last three digits stand alone, those before them in twos or in threes.
const GROUPED_DIGITS = /^\s*[+-]?[1-9]\d?(\d?(,\d{3})+|(,\d{2})*,\d{3})(?!\d|,\d)/

/** Without the commas that group the digits of the number at its beginning. Any other comma stays. */
export const ungrouped = (text: string) =>
  text.replace(GROUPED_DIGITS, (number) => number.replaceAll(',', ''))

/** `Number`, for a figure whose digits may be grouped. */
export const asNumber = (figure: Figure | null | undefined) =>
  Number(typeof figure === 'string' ? ungrouped(figure) : figure)

/** A figure that is missing or isn't a number counts as 0. */
export const toNumber = (figure: Figure | null | undefined) => asNumber(figure) || 0

/** The number that a text such as "12,345.60" or "12.5 L" begins with; not a number where there is none, as in "1,5". */
export function leadingNumber(figure: unknown) {
  const text = ungrouped(String(figure))
  return /^\s*[+-]?[\d.]+,\d/.test(text) ? NaN : parseFloat(text)
}

/** The same, where none counts as 0. */
export const readNumber = (figure: unknown) => leadingNumber(figure) || 0

/** The same, without its fraction. */
export const wholePart = (figure: unknown) => Math.trunc(readNumber(figure)) || 0

export const LAKH = 100_000
export const CRORE = 10_000_000

/** Whether the service has sent the figure, or the user entered one. */
export const isGiven = (figure: Figure | null | undefined): figure is Figure =>
  String(figure ?? '').trim() !== ''

type Write = (figure: Figure | null | undefined) => string

/** A number and nothing else: no "55%", and no dash. */
export const isBareNumber = (figure: Figure | undefined) => !isNaN(asNumber(String(figure)))

/** The service may have written a figure out, as "55%" or "12.5 L". */
const isWritten = (figure: Figure): figure is string =>
  typeof figure === 'string' && /\d/.test(figure) && !isBareNumber(figure)

/** What isn't given is no 0, and what is written already stays as it is. */
const orDash =
  (write: (figure: Figure) => string): Write =>
  (figure) => {
    if (!isGiven(figure)) return '–'
    return isWritten(figure) ? figure.trim() : write(figure)
  }

// What rounds to nothing has no minus sign.
const grouped = (options: Intl.NumberFormatOptions, locale = 'en-IN') => {
  const formatter = new Intl.NumberFormat(locale, { signDisplay: 'negative', ...options })
  return orDash((figure) => formatter.format(toNumber(figure)))
}

/** 12,34,567.80 */
export const formatAmount = grouped({ minimumFractionDigits: 2, maximumFractionDigits: 2 })
/** 12,34,567.8 */
export const formatNumber = grouped({ maximumFractionDigits: 2 })
/** Goods go by weight or volume, not by the pack, and most rows don't say by which of the two. */
export const KG_OR_L = 'kg / L'
/** 1,234.5 kg / L */
export const formatKgOrL = orDash((figure) => `${formatNumber(figure)} ${KG_OR_L}`)
/** ₹12,34,567.80 */
export const formatRupees = grouped({ style: 'currency', currency: 'INR' })
/** ₹12,34,568 */
export const formatWholeRupees = grouped({
  style: 'currency',
  currency: 'INR',
  minimumFractionDigits: 0,
  maximumFractionDigits: 0,
})
/** For a fact or a row's figure, which is left out where the amount isn't given. */
export const rupeesIfGiven = (figure: Figure | null | undefined) =>
  isGiven(figure) ? formatRupees(figure) : undefined
/** 12.5% */
export const formatPercent = orDash((figure) => `${formatNumber(figure)}%`)
/** $1,234,567.80 */
export const formatDollars = grouped({ style: 'currency', currency: 'USD' }, 'en-US')
/** 12,34,568 */
export const toCurrencyFormate = grouped({ maximumFractionDigits: 0 })
/** For a figure that is written already, and may be below zero: -₹3,825 */
export const inRupees = (written: string) => written.replace(/^-?(?=\d)/, '$&₹')

export const getFixed = (figure: Figure, decimals = 2) => Number(toNumber(figure).toFixed(decimals))

const plainAmount = grouped({ maximumFractionDigits: 2, useGrouping: false })
/** To the two decimals that a screen shows: 1.005 gives 1.01, where `getFixed` gives 1. */
export const roundAsShown = (figure: Figure) => Number(plainAmount(toNumber(figure)))

/** Without the noise of binary fractions: 0.1 and 0.2 make 0.3, and 133200 doesn't come out as 133199.99999999997. */
export const withoutNoise = (figure: number) => Number(figure.toPrecision(13))

/** What was added up or multiplied, as a screen shows it. Noise may have left a half just short of one. */
export const roundResult = (figure: number) => roundAsShown(withoutNoise(figure))
