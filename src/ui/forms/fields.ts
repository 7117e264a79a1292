// Fields that many forms have.
import type { Attachment } from '@/core/files'
import { validPhoneNumber } from '@/core/validators'
import { textChoices } from '../fields/choice'
import { pleaseSelect, type Field, type PathTo } from './description'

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

const INVALID_MOBILE = 'Please Enter Valid Mobile Number'
const LONGEST_MOBILE = 15

export const mobileField = <Form>(
  path: PathTo<Form, string>,
  label: string,
  required?: string,
): Field<Form> => ({
  kind: 'text',
  keyboard: 'phone',
  path,
  label,
  required,
  // Not a `maxLength`, which would cut what is pasted with its blanks.
  rules: [
    validPhoneNumber(INVALID_MOBILE),
    (value) => (String(value).length > LONGEST_MOBILE ? INVALID_MOBILE : undefined),
  ],
})

export const oneOf = <Form>(
  path: PathTo<Form, string>,
  label: string,
  texts: readonly string[],
  required?: string,
): Field<Form> => ({ kind: 'choice', path, label, required, ...pleaseSelect(textChoices(texts)) })
