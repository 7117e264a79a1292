// What the ERP, which the back end plays, knows about an invoice's batches, and the policy for returning them.
import { roundAsShown, withoutNoise } from '@/core/money'
import { FREIGHT_OPTIONS, GST_OPTIONS, type BatchEntry } from '@/features/returns/batch/rules'
import type { ReturnCategory } from '@/features/returns/contract'
import { addDays, createRandom, dateText, type Invoice, type InvoiceLine } from '../../company'

export const CATEGORIES: ReturnCategory[] = [
  'Season Over',
  'Slow Moving Stock',
  'Near Expiry or Expired',
  'Damaged in Transit',
  'Quality Complaint',
  'Wrong Supply',
].map((Description, index) => ({ ID: index + 1, Description }))

/** The policy picture of the application shows the same. */
export const POLICY = [
  { Name: 'Saleable', Policy_Penalty: 5, Proposed_Penalty_Unit: '%' },
  { Name: 'Near Expiry', Policy_Penalty: 10, Proposed_Penalty_Unit: '%' },
  { Name: 'Expired', Policy_Penalty: 25, Proposed_Penalty_Unit: '%' },
  { Name: 'Damaged Packing', Policy_Penalty: 15, Proposed_Penalty_Unit: 'INR' },
  { Name: 'Leakage', Policy_Penalty: 25, Proposed_Penalty_Unit: 'INR' },
]

export interface Batch {
  number: string
  lineItem: string
  isFeasible: boolean
  /** What was billed, and what the user has entered. */
  entry: BatchEntry
}

const blankEntry = (): Omit<BatchEntry, 'Batch_Qty' | 'Batch_Value'> => ({
  GST: GST_OPTIONS[0],
  GST_Option: GST_OPTIONS[0],
  GST_Deviation: '',
  Default_Freight: FREIGHT_OPTIONS[0],
  Freight_Option: FREIGHT_OPTIONS[0],
  Freight_Deviation: '',
  BatchCondition: POLICY.map((condition) => ({
    ...condition,
    Return_Value: '',
    Proposed_Penalty: condition.Policy_Penalty,
    Penalty_Value: 0,
    attachArray: [],
  })),
})

/** One to three that add up to the line. Only the last may hold a part of a case. They are the same at every asking. */
export function batchesOf(invoice: Invoice, line: InvoiceLine): Batch[] {
  const { material, quantity, amount } = line
  const random = createRandom(`batches ${invoice.number} ${material.code}`)
  const cases = Math.max(1, Math.round(quantity / material.conversionFactor))
  const count = Math.min(random.int(1, 3), cases)
  const series = random.letters(1) + random.digits(4)
  const quantityUpTo = (index: number) =>
    index === count ? quantity : Math.round((cases * index) / count) * material.conversionFactor
  const valueUpTo = (index: number) => roundAsShown((amount * quantityUpTo(index)) / quantity)
  const partOf = (upTo: typeof valueUpTo, index: number) => withoutNoise(upTo(index + 1) - upTo(index))

  return Array.from({ length: count }, (_, index) => ({
    number: `${series}${index + 1}`,
    lineItem: String((invoice.lines.indexOf(line) + 1) * 10),
    isFeasible: index === 0 || random.chance(0.75),
    entry: {
      ...blankEntry(),
      Material_Name: material.name,
      Unit: material.unit,
      Batch_Expiry: dateText(addDays(invoice.date, random.int(300, 700))),
      Batch_Qty: partOf(quantityUpTo, index),
      Batch_Value: partOf(valueUpTo, index),
    },
  }))
}
