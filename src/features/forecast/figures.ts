// The arithmetic of a forecast. An empty quantity is "not forecast", and stays empty through every conversion.
import { asNumber, formatKgOrL, formatNumber, KG_OR_L, withoutNoise, type Figure } from '@/core/money'
import type { Colour } from '@/ui/colours/colour'
import type { Tone } from '@/ui/tone'
import type { Flag, Unit } from './contract'

export const NOTHING_PLANNED = 'Please Forecast atleast one Material.'

export const isSet = (flag: Flag | null | undefined) => ['1', 'true'].includes(String(flag).toLowerCase())

export const isEmpty = (figure: Figure | null | undefined): figure is '' | null | undefined =>
  String(figure ?? '').trim() === ''

const isZero = (figure: Figure) => !isEmpty(figure) && asNumber(figure) === 0

/** A SKU without a case size has no figures in cases. */
export const hasCases = (factor: Figure | undefined) => asNumber(factor) > 0

export const wholeCases = (quantity: Figure, factor: Figure) =>
  Math.ceil(withoutNoise(asNumber(quantity) / asNumber(factor))) + 0

export const UNIT_TEXT: Record<Unit, string> = { KGLTR: KG_OR_L, CASES: 'cases' }

/** With its unit. It isn't rounded to whole cases, so that two quantities that differ also look different. */
export const quantityText = (quantity: Figure, caseSize = 1) =>
  caseSize === 1 ? formatKgOrL(quantity) : `${formatNumber(asNumber(quantity) / caseSize)} ${UNIT_TEXT.CASES}`

function finite(percentage: number) {
  if (percentage === -Infinity) return -100
  return Number.isFinite(percentage) ? percentage : 100
}

const percentOf = (part: Figure, whole: Figure) => withoutNoise((asNumber(part) / asNumber(whole)) * 100)
const whole = (percentage: number) => Math.round(finite(percentage)) + 0

export const getAOPBPercentage = (forecast: Figure | undefined, aopb: Figure) =>
  isEmpty(forecast) ? 0 : whole(percentOf(forecast, aopb))

/** The growth over last year's sales. */
export const getSalesPercentage = (forecast: Figure | undefined, sales: Figure) =>
  isEmpty(forecast) ? 0 : whole(percentOf(forecast, sales) - 100)

export const getAOPBPercentageYTD = (sales: Figure, aopb: Figure) =>
  isZero(sales) && isZero(aopb) ? 0 : whole(percentOf(sales, aopb))

/** The year-to-date achievement as the SKU entry gives it. */
export function skuAOPBPercentageYTD(sales: Figure, aopb: Figure) {
  const percentage = percentOf(sales, aopb)
  if (Math.trunc(asNumber(sales)) === 0 && Math.trunc(asNumber(aopb)) === 0) return '100'
  return Number.isFinite(percentage) ? percentage.toFixed(1) : String(finite(percentage))
}

/** `factor` is the kilograms or litres in one of the quantity's units. */
export const getValueOnNrvCases = (price: Figure, quantity: Figure, factor: Figure) =>
  isEmpty(quantity) ? '' : asNumber(price) * asNumber(quantity) * asNumber(factor)

/** In whole rupees; 0 where it can't be told. */
export const valueOnNrv = (price: Figure, quantity: Figure) =>
  Math.round(withoutNoise(Number(getValueOnNrvCases(price, quantity, 1)))) || 0

/** The colour of a percentage of the budget, and of a growth over last year. */
export interface ColourEdges {
  aopb(percentage: number): Colour
  sales(percentage: number): Colour
  /** How the two are worked out, if not as whole numbers. A text is shown as it is. */
  percentages?: Record<'aopb' | 'sales', (forecast: Figure, reference: Figure) => Figure>
}

export const PLAN_EDGES: ColourEdges = {
  aopb: (percentage) => (percentage >= 80 ? 'Green' : percentage > 50 ? 'Amber' : 'Red'),
  sales: (percentage) => (percentage > 0 ? 'Green' : 'Red'),
}

export const ENTRY_EDGES: ColourEdges = {
  ...PLAN_EDGES,
  aopb: (percentage) => (percentage > 80 ? 'Green' : percentage >= 50 ? 'Amber' : 'Red'),
}

interface Mark {
  text: string
  tone: Tone
}

const RPR_LEVELS: Record<string, Mark | undefined> = {
  HIGH: { text: 'RPR High', tone: 'green' },
  MEDIUM: { text: 'RPR Medium', tone: 'amber' },
}

/** Nothing for what is no RPR item in that month. Any other colour code that was sent is red. */
export function rprMark(isRpr: Flag | null | undefined, colourCode?: string | null): Mark | undefined {
  if (!isSet(isRpr)) return undefined
  if (colourCode == null) return { text: 'RPR', tone: 'neutral' }
  return RPR_LEVELS[colourCode] ?? { text: 'RPR Low', tone: 'red' }
}

/** In the plan's own lists, what is known to be no RPR item says so. */
export const planRprMark: typeof rprMark = (isRpr, colourCode) =>
  rprMark(isRpr, colourCode) ?? (isRpr == null ? undefined : { text: 'No RPR', tone: 'neutral' })

export function getLastDay(month: string, year: Figure) {
  const name = month.toUpperCase()
  if (name === 'FEB') return Number(year) % 4 === 0 ? 29 : 28
  return ['APR', 'JUNE', 'SEPT', 'NOV'].includes(name) ? 30 : 31
}
