// A line's `NAdhoc_Qty` is kilograms or litres everywhere but in a save, which names its unit.
import { toNumber, type Figure, withoutNoise } from '@/core/money'
import { withOwnChanges } from '@/core/ownChanges'
import { byName } from '@/core/text'
import type { PlannedSkus, SkuRecord, Unit } from '../../contract'
import { hasCases, isEmpty, isSet, valueOnNrv, wholeCases } from '../../figures'
import type { AdhocLine } from './contract'

/** The kilograms or litres in one of the unit. A SKU without a case size knows no cases. */
export const sizeOf = ({ Conversion_Factor }: { Conversion_Factor: Figure }, unit: Unit) =>
  unit === 'CASES' && hasCases(Conversion_Factor) ? Number(Conversion_Factor) : 1

export const hasAdhoc = (line: AdhocLine) => !isEmpty(line.NAdhoc_Qty)

const isListed = (line: AdhocLine) => isSet(line.Is_Forecasted) || hasAdhoc(line)

/** What the entry lists at first: the planned SKUs, and those that have an ad hoc quantity. */
export const linesOf = (plan: PlannedSkus): AdhocLine[] =>
  plan.Material_Detail.filter(isListed).map((line) => ({ ...line }))

/** In kilograms or litres. */
export interface Addition {
  Material_Code: string
  NAdhoc_Qty: Figure
}

const codeOf = ({ Material_Code }: Addition) => Material_Code

/** What a save or submit replaces as a whole. In the order of the codes, so that two of them can be compared. */
export const additionsOf = (lines: readonly AdhocLine[]): Addition[] =>
  lines
    .filter(hasAdhoc)
    .map(({ Material_Code, NAdhoc_Qty }) => ({ Material_Code, NAdhoc_Qty: Number(NAdhoc_Qty) }))
    .sort((a, b) => byName.compare(a.Material_Code, b.Material_Code))

export const areSame = (one: readonly Addition[], other: readonly Addition[]) =>
  JSON.stringify(one) === JSON.stringify(other)

function withAdditions(lines: readonly AdhocLine[], additions: readonly Addition[]): AdhocLine[] {
  const byCode = new Map(additions.map(({ Material_Code, NAdhoc_Qty }) => [Material_Code, NAdhoc_Qty]))
  return lines.map((line) => ({ ...line, NAdhoc_Qty: byCode.get(line.Material_Code) ?? '' }))
}

/**
 * Lays what the user has changed since `opened` on the plan as it is at present. His lines keep their places, and what
 * others have added follows.
 */
export function onPresentPlan(
  lines: readonly AdhocLine[],
  opened: readonly Addition[],
  { Material_Detail }: PlannedSkus,
): AdhocLine[] {
  const own = { opened, entered: additionsOf(lines) }
  const additions = withOwnChanges(additionsOf(Material_Detail), own, codeOf)
  const known = new Map([...lines, ...Material_Detail].map((line) => [line.Material_Code, line]))
  return withAdditions([...known.values()], additions).filter(
    (line, place) => place < lines.length || isListed(line),
  )
}

function asLine(record: SkuRecord): AdhocLine {
  const valuesOf = (month: 'N' | 'NN') =>
    [record[`${month}AOPB_Qty`], record[`${month}Sales_Qty`]].map((quantity) =>
      valueOnNrv(record[`${month}Price`], quantity),
    )
  const [NAOPB_Value = 0, NLY_Sales_Value = 0] = valuesOf('N')
  const [NNAOPB_Value = 0, NNLY_Sales_Value = 0] = valuesOf('NN')
  const values = { NAOPB_Value, NLY_Sales_Value, NNAOPB_Value, NNLY_Sales_Value }
  return { ...values, ...record, Product_Code: record.Product_Code ?? '', Is_Forecasted: false }
}

/** Picked SKUs come first. One that was picked without a quantity keeps the quantity that it had. */
export function withPicked(lines: readonly AdhocLine[], picked: Record<string, SkuRecord>): AdhocLine[] {
  const first = Object.values(picked).map((record) => {
    const line = lines.find(({ Material_Code }) => Material_Code === record.Material_Code)
    if (!line) return asLine(record)
    return isEmpty(record.NAdhoc_Qty) ? line : { ...line, NAdhoc_Qty: record.NAdhoc_Qty }
  })
  return [...first, ...lines.filter(({ Material_Code }) => !picked[Material_Code])]
}

/** Unrounded, so that the service finds the same kilograms again. */
export const linesToSend = (lines: readonly AdhocLine[], unit: Unit): AdhocLine[] =>
  lines
    .filter(hasAdhoc)
    .map((line) => ({ ...line, NAdhoc_Qty: String(Number(line.NAdhoc_Qty) / sizeOf(line, unit)) }))

export const kilogramsOf = (quantity: Figure, size: number) =>
  isEmpty(quantity) ? '' : withoutNoise(Number(quantity) * size)

export function shownAdhoc(line: AdhocLine, unit: Unit) {
  const size = sizeOf(line, unit)
  if (isEmpty(line.NAdhoc_Qty)) return ''
  return String(size === 1 ? line.NAdhoc_Qty : wholeCases(line.NAdhoc_Qty, size))
}

/** The value of the whole cases that a forecast in kilograms or litres takes. `price` is that of a case. */
export function getValueOnNrv(price: Figure, forecast: Figure | undefined, factor: Figure) {
  if (forecast === undefined || forecast === '' || forecast === 0) return ''
  return Math.round(Number((wholeCases(forecast, factor) * Number(price)).toFixed(2)))
}

export function adhocValueOf(line: AdhocLine) {
  const size = sizeOf(line, 'CASES')
  return toNumber(getValueOnNrv(toNumber(line.NPrice) * size, line.NAdhoc_Qty, size))
}

/** The plan as the service has it once it has accepted these lines. */
export function withAccepted(plan: PlannedSkus, lines: readonly AdhocLine[], unit: Unit): PlannedSkus {
  const accepted = lines.map((line) => ({
    Material_Code: line.Material_Code,
    NAdhoc_Qty: kilogramsOf(line.NAdhoc_Qty ?? '', sizeOf(line, unit)),
  }))
  return { ...plan, Material_Detail: withAdditions(plan.Material_Detail, accepted) }
}
