// A form is plain data. What depends on the entries (choices, a disabled field) is worked out by the function that gives it.
import type { Attachment, FileRule } from '@/core/files'
import { formatNumber, formatRupees } from '@/core/money'
import type { Rule } from '@/core/validators'
import type { Choice } from '../fields/choice'
import type { NumberRule } from '../fields/numberRule'
import type { Keyboard } from './keyboards'

/** The members of a record that hold a `Value`: "Name", "firm.city". */
export type PathTo<Form, Value> = {
  [Key in keyof Form & string]-?: [Form[Key]] extends [Value]
    ? Key
    : Form[Key] extends readonly unknown[]
      ? never
      : Form[Key] extends object
        ? `${Key}.${PathTo<Form[Key], Value>}`
        : never
}[keyof Form & string]

export interface FieldBasics<Form> {
  label: string
  /** Of its input. */
  id?: string
  /** The message for leaving it empty. It is checked before `rules`, and shows as a star. */
  required?: string | false
  /** Checked in this order by `doValidations`. */
  rules?: Rule<Form>[]
  /** Checked as soon as the user has changed the field: a value that fails is told and taken out again. */
  refuses?: Rule<Form>
  /** A field that the user can't put right isn't checked. */
  disabled?: boolean
  hint?: string
  /** After the user, never the code, has changed it. */
  onChange?(form: Form): unknown
}

export interface Offered {
  choices: readonly Choice[]
  placeholder?: string
  invitation?: string
  /** What the list says while there are no choices. */
  empty?: string
  /** Awaited before the list opens. */
  prepare?: () => unknown
}

/** Made by `rowsField`. */
export interface Rows<Form> {
  kind: 'rows'
  path: keyof Form & string
  /** What one row is called. */
  noun: string
  /** Those of each row. */
  fields: Field<Form>[][]
  blank(): object
  remove(row: object): void
}

export type Field<Form> = FieldBasics<Form> &
  (
    | { kind: 'text'; path: PathTo<Form, string>; keyboard: Keyboard; maxLength?: number }
    /** A figure, unless it names a keyboard, as a PIN code or a phone number does. */
    | {
        kind: 'number'
        path: PathTo<Form, string>
        keyboard?: Keyboard
        isInRupees?: boolean
        number: NumberRule
      }
    /** `min` and `max` bound only what the calendar offers. */
    | { kind: 'date'; path: PathTo<Form, string>; min?: string; max?: string }
    /** Hours and minutes, as "09:05". */
    | { kind: 'time'; path: PathTo<Form, string> }
    | ({ kind: 'choice'; path: PathTo<Form, string> } & Offered)
    | ({ kind: 'choices'; path: PathTo<Form, string[]> } & Offered)
    /** Picked, or taken with the camera. */
    | { kind: 'photo'; path: PathTo<Form, Attachment | undefined> }
    | Rows<Form>
    | { kind: 'file'; path: PathTo<Form, Attachment | undefined>; files?: FileRule }
    | { kind: 'tick'; path: PathTo<Form, boolean> }
  )

/** What must hold of a record. Without a `path` it marks no field. */
export interface RecordCheck<Form> {
  path?: string
  problem(form: Form): string | undefined
}

/** A rule that runs after those of the section's fields. */
export interface Check<Form> extends RecordCheck<Form> {
  path?: Field<Form>['path']
}

export interface Fault {
  path: string
  message: string
}

/** Of a rule that finds the place itself, such as the row that lacks a date: a check of that place, if the record fails. */
export function failedCheck<Form>(
  faultIn: (form: Form) => Fault | undefined,
  record: Form,
): RecordCheck<Form>[] {
  const failed = faultIn(record)
  if (!failed) return []
  const { path } = failed
  // Once it is put right, the next fault is another field's.
  const problem = (present: Form) => {
    const fault = faultIn(present)
    return fault?.path === path ? fault.message : undefined
  }
  return [{ path, problem }]
}

/** For whoever marks nothing, such as the back end. */
export const problemIn = <Form>(checks: readonly RecordCheck<Form>[], record: Form) =>
  checks.map(({ problem }) => problem(record)).find(Boolean)

export interface Section<Form, Tab extends string = string> {
  title?: string
  /** The user can fold it up under its title. */
  canFold?: boolean
  /** Absent in a form without tabs. */
  tab?: Tab
  /** A button beside the title. */
  action?: { label: string; press(): unknown }
  fields: Field<Form>[]
  checks?: Check<Form>[]
}

export const PLEASE_SELECT = 'Please Select Value'

/** For a choice that the user can take back. */
export const pleaseSelect = (choices: readonly Choice[]): Offered => ({
  choices: choices.length ? [{ key: '', text: PLEASE_SELECT }, ...choices.filter(({ key }) => key)] : [],
  invitation: PLEASE_SELECT,
})

const memberOf = (record: unknown, keys: string[]) =>
  keys.reduce((holder, key) => Reflect.get(holder as object, key), record)

export const valueAt = (record: unknown, path: string): unknown => memberOf(record, path.split('.'))

export function setValueAt(record: unknown, path: string, value: unknown) {
  const keys = path.split('.')
  Reflect.set(memberOf(record, keys.slice(0, -1)) as object, keys.at(-1)!, value)
}

function shown<Form>(field: Field<Form>, value: string) {
  if (field.kind === 'choice') return field.choices.find(({ key }) => key === value)?.text ?? value
  if (field.kind !== 'number' || field.keyboard) return value
  return field.isInRupees ? formatRupees(value) : formatNumber(value)
}

/** For a `FactList`: what was entered in a section, under the form's own labels. */
export function factsOf<Form>({ fields }: Section<Form>, record: Form): Record<string, string> {
  const facts = fields.flatMap((field) => {
    const value = valueAt(record, field.path)
    return value && typeof value === 'string' ? [[field.label, shown(field, value)]] : []
  })
  return Object.fromEntries(facts)
}
