import { notBelow, numbersOnly, rule } from '@/ui/fields/numberRule'
import type { Field, PathTo } from '@/ui/forms/description'

/** A refused entry is taken out, not set to 0: that would pass for a price. */
export const figureField = <Form>(
  path: PathTo<Form, string>,
  label: string,
  required?: string,
): Field<Form> => ({
  kind: 'number',
  path,
  label,
  required,
  number: rule(notBelow(0, 'Enter Possitive Value'), numbersOnly('Value must be Number')),
})

export const amountField: typeof figureField = (path, label, required) => ({
  ...figureField(path, label, required),
  isInRupees: true,
})
