// A batch's arithmetic and checks. The demonstration back end repeats them with these same functions.
import { sumOf } from '@/core/lists'
import { asNumber, roundResult, toNumber, type Figure, withoutNoise } from '@/core/money'
import type { RecordCheck } from '@/ui/forms/description'
import type { BatchChoices, BatchCondition, BatchRecord, BatchTotals, ConditionImage } from '../contract'
import { formatExactQuantity } from '../quantities'

export const GST_OPTIONS = ['As per norms', 'Without GST'] as const
export const FREIGHT_OPTIONS = ['Brenvik', 'Customer'] as const
export const MOST_IMAGES = 3
export const ABOVE_POLICY = 'Proposed Penalty cannot be greater than Policy Penalty'

/** A service may keep the label that a photo was sent with. */
export const isStoredImage = ({ label, Attachment }: ConditionImage) => !label || /^https?:/i.test(Attachment)

/** A batch with its options chosen and its penalties known. */
export type BatchEntry = BatchRecord & BatchChoices

export const entryOf = (batch: BatchRecord): BatchEntry => ({
  ...batch,
  GST_Option: batch.GST_Option || batch.GST,
  GST_Deviation: batch.GST_Deviation ?? '',
  Freight_Option: batch.Freight_Option || batch.Default_Freight,
  Freight_Deviation: batch.Freight_Deviation ?? '',
  BatchCondition: batch.BatchCondition.map((condition) => enteredCondition(condition, unitPriceOf(batch))),
})

/** What it came without is an empty field, which counts as 0. */
function enteredCondition(stored: BatchCondition, unitPrice: number): BatchCondition {
  const { Return_Value, Proposed_Penalty, Penalty_Value } = stored
  const condition = {
    ...stored,
    Return_Value: Return_Value ?? '',
    Proposed_Penalty: Proposed_Penalty ?? '',
  }
  // Or a batch that came without its penalties would be saved as if it had none.
  return { ...condition, Penalty_Value: Penalty_Value ?? penaltyOf(condition, unitPrice) }
}

export const isGstDeviated = ({ GST_Option, GST }: BatchEntry) => String(GST_Option) !== String(GST)

export const isFreightDeviated = ({ Freight_Option, Default_Freight }: BatchEntry) =>
  String(Freight_Option) !== String(Default_Freight)

/** The reason for a deviation that was taken back doesn't travel. */
export const choicesIn = (batch: BatchEntry): BatchChoices => ({
  GST_Option: batch.GST_Option,
  GST_Deviation: isGstDeviated(batch) ? batch.GST_Deviation : '',
  Freight_Option: batch.Freight_Option,
  Freight_Deviation: isFreightDeviated(batch) ? batch.Freight_Deviation : '',
})

export const unitPriceOf = ({ Batch_Value, Batch_Qty }: Pick<BatchRecord, 'Batch_Value' | 'Batch_Qty'>) =>
  toNumber(Batch_Qty) && toNumber(Batch_Value) / toNumber(Batch_Qty)

export const isInRupees = (unit: string) => String(unit).toUpperCase() === 'INR'

/** No number when the quantity or the proposal is none. */
export function calculatePenalty(quantity: Figure, unit: string, unitPrice: number, proposed: number) {
  if (proposed <= 0) return 0
  const penalty = asNumber(quantity) * (isInRupees(unit) ? proposed : (unitPrice * proposed) / 100)
  return Number.isFinite(penalty) ? roundResult(penalty) : NaN
}

export const isAbovePolicy = ({ Proposed_Penalty, Policy_Penalty }: BatchCondition) =>
  asNumber(Proposed_Penalty) > toNumber(Policy_Penalty)

/** A proposal above the policy counts as the policy. */
export const penaltyOf = (condition: BatchCondition, unitPrice: number) =>
  calculatePenalty(
    condition.Return_Value,
    condition.Proposed_Penalty_Unit,
    unitPrice,
    Math.min(asNumber(condition.Proposed_Penalty), toNumber(condition.Policy_Penalty)),
  )

export function totalsOf(batch: BatchRecord): BatchTotals {
  const total = (member: 'Return_Value' | 'Penalty_Value') =>
    withoutNoise(sumOf(batch.BatchCondition, (condition) => toNumber(condition[member])))
  const Return_Qty = total('Return_Value')
  return {
    Return_Qty,
    Return_Value: withoutNoise(Return_Qty * unitPriceOf(batch)),
    Total_Penalty_Value: total('Penalty_Value'),
  }
}

/** An empty one counts as 0. */
const isUsable = (figure: Figure) => Number.isFinite(asNumber(figure)) && asNumber(figure) >= 0

const CONDITION_CHECKS: RecordCheck<BatchCondition>[] = [
  {
    path: 'Return_Value',
    problem: ({ Name, Return_Value }) =>
      isUsable(Return_Value) ? undefined : `The return quantity of "${Name}" must be a number, 0 or more.`,
  },
  {
    path: 'Proposed_Penalty',
    problem: ({ Name, Proposed_Penalty }) =>
      isUsable(Proposed_Penalty)
        ? undefined
        : `The proposed penalty of "${Name}" must be a number, 0 or more.`,
  },
  {
    path: 'Proposed_Penalty',
    problem: (condition) =>
      isAbovePolicy(condition) ? `${ABOVE_POLICY}: see "${condition.Name}".` : undefined,
  },
]

/** Under which a condition's field is marked. */
export const markOf = ({ Name }: BatchCondition, member: string) => `${Name} ${member}`

function totalCheck({ BatchCondition }: BatchEntry): RecordCheck<BatchEntry> {
  const lastReturned = BatchCondition.findLast(({ Return_Value }) => toNumber(Return_Value))
  return {
    path: lastReturned && markOf(lastReturned, 'Return_Value'),
    problem: (batch) =>
      totalsOf(batch).Return_Qty > toNumber(batch.Batch_Qty)
        ? `The return quantities together cannot exceed the billed ${formatExactQuantity(batch.Batch_Qty, batch.Unit)}.`
        : undefined,
  }
}

/** What stands against its save. */
export const checksOfBatch = (batch: BatchEntry): RecordCheck<BatchEntry>[] => [
  ...batch.BatchCondition.flatMap((condition) =>
    CONDITION_CHECKS.map(({ path, problem }) => ({
      path: markOf(condition, path!),
      problem: () => problem(condition),
    })),
  ),
  totalCheck(batch),
  {
    path: 'GST_Deviation',
    problem: (entry) =>
      isGstDeviated(entry) && !entry.GST_Deviation.trim()
        ? 'Please give the reason for the GST deviation.'
        : undefined,
  },
  {
    path: 'Freight_Deviation',
    problem: (entry) =>
      isFreightDeviated(entry) && !entry.Freight_Deviation.trim()
        ? 'Please give the reason for the freight deviation.'
        : undefined,
  },
]
