/*
 * Builds form fields for a phone number and for a choice among fixed texts, each bound to a string
 * member of whatever form the caller has.
 */
import { validPhoneNumber } from '@/core/validators'
import { textChoices } from '@/ui/fields/choice'
import { pleaseSelect, type Field, type PathTo } from '@/ui/forms/description'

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
  maxLength: 15,
  rules: [validPhoneNumber('Please Enter Valid Mobile Number')],
})

/**
 * What `pleaseSelect` gives is spread last, so it would win over a member of the same name.
 */
export const oneOf = <Form>(
  path: PathTo<Form, string>,
  label: string,
  texts: readonly string[],
  required?: string,
): Field<Form> => ({ kind: 'choice', path, label, required, ...pleaseSelect(textChoices(texts)) })
