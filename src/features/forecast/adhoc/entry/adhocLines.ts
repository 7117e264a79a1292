// A line's `NAdhoc_Qty` is kilograms or litres everywhere but in a save, which names its unit.
import type { Sheet } from '@/core/entered'
import { asNumber, toNumber, type Figure, withoutNoise } from '@/core/money'
import { byName } from '@/core/text'
import type { PlannedSkus, SkuRecord, Unit } from '../../contract'
import { hasCases, isEmpty, isSet, quantityText, valueOnNrv, wholeCases } from '../../figures'
import type { AdhocLine } from './contract'

/** The kilograms or litres in one of the unit. A SKU without a case size knows no cases. */
export const sizeOf = ({ Conversion_Factor }: { Conversion_Factor: Figure }, unit: Unit) =>
  unit === 'CASES' && hasCases(Conversion_Factor) ? asNumber(Conversion_Factor) : 1

export const hasAdhoc = (line: AdhocLine) => !isEmpty(line.NAdhoc_Qty)

const isListed = (line: AdhocLine) => isSet(line.Is_Forecasted) || hasAdhoc(line)

const nameOf = ({ Material_Name, Material_Code }: AdhocLine) => Material_Name ?? Material_Code

/** What the entry lists at first: the planned SKUs, after those that have an ad hoc quantity. */
export const linesOf = ({ Material_Detail }: PlannedSkus): AdhocLine[] =>
  Material_Detail.filter(isListed)
    .map((line) => ({ ...line }))
    .sort((a, b) => Number(hasAdhoc(b)) - Number(hasAdhoc(a)) || byName.compare(nameOf(a), nameOf(b)))

/** The plan as it is at present. The `shown` lines keep their places, and what others have added follows. */
export function inPlacesOf(shown: readonly AdhocLine[], plan: PlannedSkus): PlannedSkus {
  const places = shown.map((line) => ({ ...line, NAdhoc_Qty: '' }))
  const known = new Map([...places, ...plan.Material_Detail].map((line) => [line.Material_Code, line]))
  const Material_Detail = [...known.values()].filter((line, place) => place < shown.length || isListed(line))
  return { ...plan, Material_Detail }
}

/** `unit` is the one on show. */
export const adhocSheet = (unit: () => Unit): Sheet<PlannedSkus> => ({
  lists: {
    Material_Detail: () => ({
      nameOf: ({ Material_Code }) => Material_Code,
      captionOf: nameOf,
      fields: {
        NAdhoc_Qty: { text: (line) => quantityText(line.NAdhoc_Qty!, sizeOf(line, unit())) },
      },
    }),
  },
})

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
    .map((line) => ({ ...line, NAdhoc_Qty: String(asNumber(line.NAdhoc_Qty) / sizeOf(line, unit)) }))

export const kilogramsOf = (quantity: Figure, size: number) =>
  isEmpty(quantity) ? '' : withoutNoise(asNumber(quantity) * size)

export function shownAdhoc(line: AdhocLine, unit: Unit) {
  const size = sizeOf(line, unit)
  if (isEmpty(line.NAdhoc_Qty)) return ''
  return String(size === 1 ? line.NAdhoc_Qty : wholeCases(line.NAdhoc_Qty, size))
}

/** The value of the whole cases that a forecast in kilograms or litres takes. `price` is that of a case. */
export function getValueOnNrv(price: Figure, forecast: Figure | null | undefined, factor: Figure) {
  if (forecast == null || forecast === '' || forecast === 0) return ''
  return Math.round(Number((wholeCases(forecast, factor) * asNumber(price)).toFixed(2)))
}

export function adhocValueOf(line: AdhocLine) {
  const size = sizeOf(line, 'CASES')
  return toNumber(getValueOnNrv(toNumber(line.NPrice) * size, line.NAdhoc_Qty, size))
}

/** Lines as they were sent, with their quantities as the service stores them. */
export const inKilograms = (sent: readonly AdhocLine[], unit: Unit): AdhocLine[] =>
  sent.map((line) => ({ ...line, NAdhoc_Qty: kilogramsOf(line.NAdhoc_Qty ?? '', sizeOf(line, unit)) }))

/** The plan as the service has it once it has accepted these lines. */
export function withAccepted(plan: PlannedSkus, lines: readonly AdhocLine[]): PlannedSkus {
  const accepted = new Map(lines.map(({ Material_Code, NAdhoc_Qty }) => [Material_Code, NAdhoc_Qty]))
  const Material_Detail = plan.Material_Detail.map((line) => ({
    ...line,
    NAdhoc_Qty: accepted.get(line.Material_Code) ?? '',
  }))
  return { ...plan, Material_Detail }
}

/** Whether a reply says anything of ad hoc quantities. */
export const saysAdhoc = ({ Material_Detail }: PlannedSkus) =>
  Material_Detail.some(({ NAdhoc_Qty }) => NAdhoc_Qty != null)

/** For a plan that says nothing of them: with these lines' quantities, also of SKUs that nobody has planned. */
export function withAdhoc(plan: PlannedSkus, lines: readonly AdhocLine[]) {
  const planned = new Set(plan.Material_Detail.map(({ Material_Code }) => Material_Code))
  const added = lines.filter(({ Material_Code }) => !planned.has(Material_Code))
  return withAccepted({ ...plan, Material_Detail: [...plan.Material_Detail, ...added] }, lines)
}
