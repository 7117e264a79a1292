import { ungrouped } from '@/core/money'
import { ungroupedName } from '@/core/text'

export interface CheckedNumber {
  text: string
  /** To be shown in this order. */
  messages: string[]
  /** The text is what the rule falls back to, not the user's number. */
  isRefused?: true
  /** The value stays although it was objected to. */
  isDoubted?: true
}

/** Judges a text that isn't empty. `rule` puts the small ones below together, and those that a feature adds. */
export interface NumberRule {
  (text: string): CheckedNumber
  isUncut?: true
}

const MOST_CHARACTERS = 15

/** For a phone's number: cut off, or run together with a second one, it would be somebody else's. */
export const uncut = (judge: NumberRule): NumberRule =>
  Object.assign((text: string) => judge(text), { isUncut: true as const })

/** A number that is a name, without the blanks with which it was copied. */
export function readName(typed: string, { isUncut }: NumberRule) {
  const name = ungroupedName(typed)
  return isUncut && name.length > MOST_CHARACTERS ? typed : name
}

/** What a field holds after its rule has judged what was typed. An empty field always passes. */
export function checkNumber(typed: string, judge: NumberRule): CheckedNumber {
  const read = ungrouped(typed).trim()
  const text = judge.isUncut ? read : read.slice(0, MOST_CHARACTERS)
  return text ? judge(text) : passed('')
}

export const passed = (text: string): CheckedNumber => ({ text, messages: [] })

/** An empty message is none. */
export const corrected = (text: string, message: string): CheckedNumber => ({
  text,
  messages: message ? [message] : [],
})

export const refused = (message: string, fallback = ''): CheckedNumber => ({
  ...corrected(fallback, message),
  isRefused: true,
})

/** Each judges what the one before it has left, up to the first refusal. */
export const rule =
  (...parts: NumberRule[]): NumberRule =>
  (typed) =>
    parts.reduce((checked, judge) => {
      if (checked.isRefused || !checked.text) return checked
      const next = judge(checked.text)
      return { ...next, messages: [...checked.messages, ...next.messages] }
    }, passed(typed))

/** All judge the same text, so that "-5ab" is told to be too low and no number. */
export const together =
  (...parts: NumberRule[]): NumberRule =>
  (text) => {
    const checks = parts.map((judge) => judge(text))
    const decisive =
      checks.find(({ isRefused }) => isRefused) ??
      checks.find((checked) => checked.text !== text) ??
      passed(text)
    return { ...decisive, messages: checks.flatMap(({ messages }) => messages) }
  }

/** Judged by the digits before the point. */
export const notBelow =
  (least: number, message: string, fallback?: string): NumberRule =>
  (text) => {
    // "-0.5" has no digits below zero before its point, and is negative all the same.
    const isBelow = parseInt(text, 10) < least || parseFloat(text) < Math.min(0, least)
    return isBelow ? refused(message, fallback) : passed(text)
  }

export const isNumber = (text: string) => /^[+-]?(\d+\.?\d*|\.\d+)$/.test(text)

/** Of a text such as "12abc" the whole number at its beginning counts. */
export const numbersOnly =
  (message: string, fallback?: string): NumberRule =>
  (text) => {
    if (isNumber(text)) return passed(text)
    const whole = parseInt(text, 10)
    return Number.isNaN(whole) ? refused(message, fallback) : corrected(String(whole), message)
  }

/** Of a text such as "12abc" nothing counts. */
export const numberOrNothing =
  (message: string): NumberRule =>
  (text) =>
    isNumber(text) ? passed(text) : refused(message)

/** For a number that is a name, as a phone's is. */
export const noLeadingZero =
  (message: string): NumberRule =>
  (text) =>
    text.startsWith('0') ? refused(message) : passed(text)

export const wholeNumber: NumberRule = (text) =>
  passed(/^[+-]?\d/.test(text) ? String(parseInt(text, 10)) : '')

const surplusPlaces = (text: string, places: number) => (text.split('.')[1] ?? '').length - places

/** Rounded to so many places after the point. */
export const decimals =
  (places: number): NumberRule =>
  (text) =>
    passed(surplusPlaces(text, places) > 0 ? Number(text).toFixed(places) : text)

/** Surplus places are dropped, never rounded. */
export const cutTo =
  (places: number): NumberRule =>
  (text) => {
    const surplus = surplusPlaces(text, places)
    return passed(surplus > 0 ? text.slice(0, -surplus) : text)
  }
