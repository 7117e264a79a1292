// What the entry screens show and save. A record's quantities stay in kilograms or litres, as they were loaded,
// until the user types another; only what is shown follows the unit.
import { sumOf } from '@/core/lists'
import { asNumber, formatNumber, toNumber, type Figure, withoutNoise } from '@/core/money'
import { cutTo, isNumber, passed, refused, rule, type NumberRule } from '@/ui/fields/numberRule'
import type {
  EntryRecord,
  PlanMonth,
  ProductQuantities,
  ProductRecord,
  Scheme,
  SkuQuantities,
  SkuRecord,
  Unit,
} from '../contract'
import {
  getAOPBPercentageYTD,
  getLastDay,
  hasCases,
  isEmpty,
  skuAOPBPercentageYTD,
  wholeCases,
} from '../figures'

/** A text that only begins with a number gives the last accepted one back. */
const restoring =
  (accepted: string): NumberRule =>
  (text) => {
    const fallback = Number.isNaN(parseInt(text, 10)) ? '' : accepted
    return isNumber(text) ? passed(text) : refused('Please Enter Numbers Only.', fallback)
  }

export const quantityRule = (accepted = '') => rule(restoring(accepted), cutTo(2))

export interface Quantity<Field extends string = string> {
  field: Field
  month: PlanMonth
  label: string
  /** The text is in the entry's unit, the amount in kilograms or litres. */
  entered: { amount: Figure; text: string }
}

/** One product or SKU. */
export interface Entry<Field extends string = string> {
  code: string
  name: string
  record: EntryRecord
  /** Kilograms or litres in a case, while the entry is in cases. */
  caseSize?: number
  quantities: Quantity<Field>[]
  yearToDate: string
  /** Of a SKU: what is forecast for its whole product. */
  ofProduct?: Record<PlanMonth, Figure>
  /** Of a product: its schemes of any month. */
  allSchemes?: Scheme[]
}

/** A half rounds away from zero, also where its binary form falls just short of one. */
export const withDecimals = (figure: Figure, decimals: number) =>
  (
    (Math.sign(asNumber(figure)) * Math.round(withoutNoise(Math.abs(asNumber(figure)) * 10 ** decimals))) /
    10 ** decimals
  ).toFixed(decimals)

export function shownQuantity(amount: Figure | undefined, caseSize?: number) {
  if (isEmpty(amount)) return ''
  return caseSize ? String(wholeCases(amount, caseSize)) : withDecimals(amount, 1)
}

export const unitNote = ({ caseSize }: Pick<Entry, 'caseSize'>) =>
  caseSize ? `Quantities in cases of ${formatNumber(caseSize)} kg / L` : 'Quantities in kg / L'

type Months = Pick<EntryRecord, 'NMonth' | 'NNMonth' | 'NYear'>

export const productQuantities = (record: ProductQuantities & Months) =>
  (['N', 'NN'] as const).map((month) => {
    const field = `${month}Forecast_Qty` as const
    const amount = record[field] ?? ''
    const entered = { amount, text: String(amount) }
    return { field, month, label: `${record[`${month}Month`]} Qty`, entered }
  })

export function productEntry(record: ProductRecord): Entry<'NForecast_Qty' | 'NNForecast_Qty'> {
  return {
    code: record.Product_Code,
    name: record.Product_Name ?? record.Product_Code,
    record,
    quantities: productQuantities(record),
    yearToDate: String(getAOPBPercentageYTD(record.YTD_Sales_Qty, record.YTD_AOPB_Qty)),
    allSchemes: record.Material_Scheme_Info,
  }
}

type SkuField = 'NForecast_Qty1' | 'NForecast_Qty2' | 'NNForecast_Qty'

export function skuQuantities(record: SkuQuantities & Months, caseSize?: number) {
  const { NMonth, NNMonth, NYear } = record
  function quantity(field: SkuField, month: PlanMonth, label: string) {
    const amount = record[field] ?? ''
    return { field, month, label, entered: { amount, text: shownQuantity(amount, caseSize) } }
  }
  return [
    quantity('NForecast_Qty1', 'N', `1–15 ${NMonth}`),
    quantity('NForecast_Qty2', 'N', `16–${getLastDay(NMonth, NYear ?? '')} ${NMonth}`),
    quantity('NNForecast_Qty', 'NN', `${NNMonth} Qty`),
  ]
}

/** A SKU without a case size is entered in kilograms or litres, whatever the unit. */
export function skuEntry(record: SkuRecord, unit: Unit): Entry<SkuField> {
  const { Conversion_Factor } = record
  const caseSize = unit === 'CASES' && hasCases(Conversion_Factor) ? asNumber(Conversion_Factor) : undefined
  return {
    code: record.Material_Code,
    name: record.Material_Name ?? record.Material_Code,
    record,
    caseSize,
    quantities: skuQuantities(record, caseSize),
    yearToDate: skuAOPBPercentageYTD(record.YTD_Sales_Qty, record.YTD_AOPB_Qty),
    ofProduct: { N: record.NProduct_Forecast_Qty, NN: record.NNProduct_Forecast_Qty },
  }
}

export function enter(entry: Entry, quantity: Quantity, text: string) {
  quantity.entered = { text, amount: text && withoutNoise(Number(text) * (entry.caseSize ?? 1)) }
}

/** Only then is there something to send. */
export const isChanged = ({ quantities, record }: Entry) =>
  quantities.some(({ field, entered }) => String(entered.amount) !== String(Reflect.get(record, field) ?? ''))

/** In kilograms or litres; empty while nothing is entered for the month. */
export function forecastOf({ quantities }: Entry, month: PlanMonth): Figure {
  const ofMonth = quantities.filter(({ month: its, entered }) => its === month && !isEmpty(entered.amount))
  return ofMonth.length ? withoutNoise(sumOf(ofMonth, ({ entered }) => toNumber(entered.amount))) : ''
}

/** What the user must be told of an entry that has some of its quantities, but not all. */
export function incompletenessOf({ quantities, record }: Entry) {
  const missing = quantities.filter(({ entered }) => isEmpty(entered.amount))
  if (!missing[0] || missing.length === quantities.length) return undefined
  return `Enter Forecast Qty for ${record[`${missing[0].month}Month`]} Month`
}

export const amountsOf = <Field extends string>({ quantities }: Entry<Field>) =>
  Object.fromEntries(quantities.map(({ field, entered }) => [field, entered.amount])) as Record<Field, Figure>
