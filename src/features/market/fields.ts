import type { Field, PathTo } from '@/ui/forms/description'

/** A refused entry is taken out, not set to 0: that would pass for a price. */
export const amountField = <Form>(
  path: PathTo<Form, string>,
  label: string,
  required?: string,
): Field<Form> => ({
  kind: 'number',
  path,
  label,
  required,
  number: {
    least: { value: 0, message: 'Enter Possitive Value' },
    notANumber: { message: 'Value must be Number' },
  },
})
