// The arithmetic of the first version. Its percentages have two decimals, and its prices are those of a case.
import { asNumber, toNumber, type Figure } from '@/core/money'
import { notBelow, numbersOnly, rule, wholeNumber } from '@/ui/fields/numberRule'
import type { Unit } from '../contract'
import { withDecimals } from '../entry/entries'
import { ENTRY_EDGES, hasCases, isEmpty, type ColourEdges } from '../figures'
import type { LaterMonth, LaterTotals, Percentages } from './contract'

/** For quantities and percentages alike. */
export const WHOLE_NUMBER = rule(
  notBelow(1, 'Value Must Be Greater Than Zero.'),
  numbersOnly('Please Enter Numbers Only.'),
  wholeNumber,
)

function percentage(part: Figure, whole: Figure, less = 0) {
  const result = (asNumber(part) / asNumber(whole)) * 100 - less
  const areBothZero = Math.trunc(asNumber(part)) === 0 && Math.trunc(asNumber(whole)) === 0
  return Number.isFinite(result) && !areBothZero ? withDecimals(result, 2) : 100
}

type Forecast = Figure | null | undefined

export const getAOPBPercentage = (forecast: Forecast, aopb: Figure) =>
  forecast ? percentage(forecast, aopb) : ''

export const getSalesPercentage = (forecast: Forecast, sales: Figure) =>
  forecast ? percentage(forecast, sales, 100) : ''

export const getAOPBPercentageYTD = (sales: Figure, aopb: Figure) => percentage(sales, aopb)

/** A SKU without a case size counts a kilogram or litre as a case. */
export const caseSizeOf = (factor: Figure) => (hasCases(factor) ? asNumber(factor) : 1)

export const casesOf = (quantity: Figure, factor: Figure, unit: Unit) =>
  asNumber(quantity) / (unit === 'KGLTR' ? caseSizeOf(factor) : 1)

export const kilogramsOf = (cases: Figure, factor: Figure) =>
  withDecimals(toNumber(cases) * caseSizeOf(factor), 2)

export const getValueOnNrv = (price: Forecast, forecast: Forecast, factor: Figure, unit: Unit) =>
  isEmpty(forecast)
    ? ''
    : Math.round(Number(withDecimals(casesOf(forecast, factor, unit) * toNumber(price), 2)))

export const FIXED_EDGES: ColourEdges = {
  aopb: ENTRY_EDGES.aopb,
  sales: (growth) => (growth < 0 ? 'Red' : 'Green'),
  percentages: { aopb: getAOPBPercentage, sales: getSalesPercentage },
}

export const OUTLOOKS = [
  { text: 'Guaranteed', value: 0.9, tone: 'green' },
  { text: 'Tentative', value: 0.6, tone: 'amber' },
  { text: 'Not Sure', value: 0.3, tone: 'red' },
] as const

export function outlookOf(outlook: Figure | null) {
  const [guaranteed, tentative, notSure] = OUTLOOKS
  return toNumber(outlook) >= 0.75 ? guaranteed : toNumber(outlook) > 0.35 ? tentative : notSure
}

export const LATER_MONTHS: LaterMonth[] = ['N', 'NN']

/** A month that was never scaled has 0. */
export const percentOrFull = (percent: Figure) => toNumber(percent) || 100

/** The totals that the loaded ones come to at other percentages. */
export function scaledTotals(loaded: Percentages & LaterTotals, chosen: Percentages) {
  const totals = (['Forecast', 'AOPB'] as const).flatMap((figure) =>
    LATER_MONTHS.map((month) => {
      const [total, percent] = [`${month}_Total_${figure}_NRV`, `${month}_PCT`] as const
      const scaled = (toNumber(loaded[total]) / percentOrFull(loaded[percent])) * toNumber(chosen[percent])
      return [total, withDecimals(scaled, 2)]
    }),
  )
  return Object.fromEntries(totals) as LaterTotals
}
