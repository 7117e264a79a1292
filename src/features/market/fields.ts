import type { Choice } from '@/ui/fields/choice'
import type { Field, Offered, PathTo } from '@/ui/forms/description'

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

/** A stored choice keeps its name while the list, which may have failed to load, doesn't hold it. */
export function withStored(offered: Offered, chosen: string | string[], stored: Choice[]): Offered {
  const isMissing = ({ key }: Choice) =>
    !!key && [chosen].flat().includes(key) && !offered.choices.some((choice) => choice.key === key)
  return { ...offered, choices: [...offered.choices, ...stored.filter(isMissing)] }
}
