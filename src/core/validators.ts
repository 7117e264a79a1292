import { fromDateText, isEarlierDay, TodayDate } from './dates'
import {
  hasGstinShape,
  hasPanShape,
  hasZSecondLast,
  isGstinOfPan,
  isGstinOfState,
  noGstin,
} from './taxNumbers'

export type FieldValue = string | number | boolean | readonly unknown[] | null | undefined

/** Gives the message for a value that fails. What it compares with comes from the same form: no rule remembers. */
export type Rule<Form = unknown> = (value: FieldValue, form: Form) => string | undefined

const textOf = (value: FieldValue) => String(value ?? '')

/** The empty text reads as 0. */
const readsAsNumber = (text: string) => !Number.isNaN(Number(text))

/** Whether a field may stay empty is for `requiredField` alone to say. */
const whenFilled =
  (passes: (text: string) => boolean) =>
  (message: string): Rule =>
  (value) =>
    textOf(value) === '' || passes(textOf(value)) ? undefined : message

const matching = (pattern: RegExp) => whenFilled((text) => pattern.test(text))

const run = String.raw`[^\s@",;:.\\<>()[\]]+`
const localPart = String.raw`${run}(\.${run})*|".+"`
const domain = String.raw`\[\d{1,3}(\.\d{1,3}){3}\]|([a-z\d-]+\.)+[a-z]{2,}`
const emailAddress = new RegExp(`^(${localPart})@(${domain})$`, 'i')

export const isEmailAddress = (text: string) => emailAddress.test(text)

function isCalendarDay(text: string) {
  const [, day, month] = /^(\d{1,2})-(\d{1,2})-\d{4}$/.exec(text) ?? []
  const date = fromDateText(text)
  return date.getDate() === Number(day) && date.getMonth() + 1 === Number(month)
}

export const requiredField =
  (message: string): Rule =>
  (value) =>
    (Array.isArray(value) ? value.length : value) ? undefined : message

export const validateEmail = whenFilled(isEmailAddress)
export const validPhoneNumber = whenFilled((text) => readsAsNumber(text) && text.length >= 10)
export const isOnlyAlphabetswithspace = matching(/^[a-z\s]+$/i)
export const isOnlyAlphaNumericWithSpace = matching(/^[a-z\d\s]+$/i)
export const isDate = whenFilled(isCalendarDay)
export const beforeToday = whenFilled((date) => isEarlierDay(date, TodayDate()))
export const notAfterToday = whenFilled((date) => !isEarlierDay(TodayDate(), date))

// No form has these at present, nor the one after them.
export const validPinCode = whenFilled((text) => readsAsNumber(text) && text.length >= 6)
export const isNumeric = whenFilled(readsAsNumber)
export const isPossitiveNumber = whenFilled((text) => Number(text) >= 0)
export const isOnlyAlphabets = matching(/^[a-z]+$/i)
export const isOnlyAlphaNumeric = matching(/^[a-z\d]+$/i)
export const isOnlyAlphaNumericWithSpaceDot = matching(/^[a-z\d\s.&]+$/i)

/** At most 30 % of another field's whole-number part; without a number there, there is no limit. */
export const validCheckGreater =
  <Form>(message: string, comparedWith: (form: Form) => FieldValue): Rule<Form> =>
  (value, form) =>
    Number(textOf(value)) > (parseInt(textOf(comparedWith(form))) * 30) / 100 ? message : undefined

/** At least the whole-number part of `range`. An empty field counts as 0. */
export const ValidateGreaterValue =
  (message: string, range: number | string): Rule =>
  (value) =>
    Number(textOf(value)) < parseInt(String(range)) ? message : undefined

export const isPANNumber =
  (message: string): Rule =>
  (value) => {
    if (textOf(value).length !== 10) return 'Please Enter Valid PAN number!'
    if (!hasPanShape(textOf(value))) return message
  }

export interface GstinHolder {
  pan: string
  /** Absent while no state is chosen; empty for a state whose code isn't known, which no GSTIN matches. */
  stateGstCode?: string
}

export const isGSTNumber =
  <Form>(message: string, holderOf: (form: Form) => GstinHolder): Rule<Form> =>
  (value, form) => {
    const gstin = textOf(value).trim()
    if (gstin === noGstin) return
    if (!hasGstinShape(gstin)) return message
    if (!hasZSecondLast(gstin)) return 'Second last digit should be Z only.'
    const { pan, stateGstCode } = holderOf(form)
    if (!isGstinOfPan(gstin, pan)) return 'Your GSTIN Number is not Matching with PAN Number !'
    if (stateGstCode !== undefined && !isGstinOfState(gstin, stateGstCode))
      return `First two digit should be match with State GST Code.(${stateGstCode})`
  }
