// What a form has sent, read or refused.
import { isDate } from '@/core/validators'
import type { Day } from '../../company'
import { refuse } from '../../server/handler'

export const filled = (text: string | undefined, what: string) =>
  text?.trim() || refuse(`Please enter the ${what}.`)

/** A number not below 0; an empty field is 0. */
export function amount(text: string | undefined, what: string) {
  const number = Number(text ?? '')
  return Number.isFinite(number) && number >= 0 ? number : refuse(`The ${what} must be a number, 0 or more.`)
}

/** Of "05-04-2024" or "5-4-2024". */
export function dayOfText(text: string | undefined): Day {
  if (!text || isDate('No day')(text, undefined)) refuse('Please enter a valid date.')
  return text
    .split('-')
    .map((part) => part.padStart(2, '0'))
    .reverse()
    .join('-')
}

/** Names that differ only in case or blanks are the same. */
export function isSameName(one: string, other: string) {
  const plain = (name: string) => name.trim().replace(/\s+/g, ' ').toLowerCase()
  return plain(one) === plain(other)
}

/** The named members of a record, one that is missing as the empty text. */
export const textsOf = <Member extends string>(
  record: Partial<Record<NoInfer<Member>, string>>,
  members: readonly Member[],
) => Object.fromEntries(members.map((member) => [member, record[member] ?? ''])) as Record<Member, string>

/** The answer to a record that exists already. */
export const DUPLICATE = { Code: 301, Data: null }
