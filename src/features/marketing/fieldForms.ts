// What the forms of the field work have in common.
import type { Attachment } from '@/core/files'
import type { NumberRule } from '@/ui/fields/numberRule'
import type { Field, PathTo } from '@/ui/forms/description'
import { useOffer } from '@/ui/forms/offer'
import { getActivityTrackerList } from './activities/ActivityTrackerDao'

export type Slot = Attachment | undefined

/** As a request carries it: base64, or the empty text. */
export const contentOf = (slot: Slot) => slot?.Attachment ?? ''

export const shortText = <Form>(
  path: PathTo<Form, string>,
  label: string,
  required?: string,
): Field<Form> => ({
  kind: 'text',
  keyboard: 'words',
  path,
  label,
  required,
})

export const longText = <Form>(path: PathTo<Form, string>, label: string): Field<Form> => ({
  kind: 'text',
  keyboard: 'sentences',
  path,
  label,
})

export const NOT_BELOW_ZERO: NumberRule = {
  least: { value: 0, message: 'Enter Possitive Value', fallback: '0' },
  notANumber: { message: 'Value must be Number', fallback: '0' },
  tellsBoth: true,
}

export const useActivityKinds = () => useOffer(getActivityTrackerList, 'ACTIVITY_ID', 'ACTIVITY_NAME')
