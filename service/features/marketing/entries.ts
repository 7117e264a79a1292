// What a form has sent, read or refused.
import { refuse } from '../../server/handler'

export const filled = (text: string | undefined, what: string) =>
  text?.trim() || refuse(`Please enter the ${what}.`)

/** A number not below 0; an empty field is 0. */
export function amount(text: string | undefined, what: string) {
  const number = Number(text ?? '')
  return Number.isFinite(number) && number >= 0 ? number : refuse(`The ${what} must be a number, 0 or more.`)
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
