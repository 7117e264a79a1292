/** A member's name, or the empty text for the item itself. */
type Member<T> = (keyof T & string) | ''

const joinedWith =
  (separator: string) =>
  <T>(list: readonly T[], member: Member<T>, empty: string) =>
    list.length ? list.map((item) => (member === '' ? item : item[member])).join(separator) : empty

/** The form in which requests and statements carry a selection; `empty` is "NA" as a rule. */
export const ArrayToCommaSep = joinedWith(',')
export const ArrayToCommaSepwithspace = joinedWith(', ')
export const ArrayToCommaSepwithPipe = joinedWith(' | ')

/** What parts the keys of such a text. It has no blanks of its own, so a comma before one belongs to a name. */
export const BETWEEN_KEYS = /,(?! )/

/**
 * The keys in such a text. Where names serve as keys, one may hold a comma itself, as "2,4-D Amine 58 SL": it stays whole if
 * it is `known`.
 */
export function keysIn(selection: string, known: readonly string[]) {
  // The longest first: one name may begin another. A service may have left one out, or written a number.
  const names = known.filter((key) => String(key).includes(',')).sort((a, b) => b.length - a.length)
  const keys: string[] = []
  for (let rest = String(selection); rest; rest = rest.slice(keys.at(-1)!.length + 1))
    keys.push(names.find((name) => `${rest},`.startsWith(`${name},`)) ?? rest.split(BETWEEN_KEYS, 1)[0]!)
  return keys
}

/** For each value in turn, the first record whose member equals it; a number equals its text. */
export function getObjectFromKey<T>(
  list: readonly T[],
  member: keyof T,
  values: readonly (string | number)[],
) {
  return values.flatMap((value) => list.find((item) => String(item[member]) === String(value)) ?? [])
}

/** The first item for each distinct value of the member. */
export function appyUnique<T>(list: readonly T[], member: keyof T): T[] {
  const seen = new Set<unknown>()
  return list.filter((item) => !seen.has(item[member]) && seen.add(item[member]))
}

export function validateListArray<T>(list: readonly T[], member: keyof T, nullValue: unknown): T[] {
  return list.filter((item) => item[member] !== '' && item[member] !== nullValue)
}

type SortKey<T> = (keyof T & string) | `-${keyof T & string}`

/** Sorts in place by each member in turn, descending where its name has a leading "-". Texts go by character code. */
export function sortBy<T>(list: T[], ...keys: [SortKey<T>, ...SortKey<T>[]]): T[] {
  if (!keys.length) throw new Error('Zero length arguments not allowed for Array.sortBy()')
  const orders = keys.map((key) => ({
    member: key.replace(/^-/, '') as keyof T,
    sign: key[0] === '-' ? -1 : 1,
  }))
  return list.sort((a, b) => {
    for (const { member, sign } of orders) {
      if (a[member] < b[member]) return -sign
      if (a[member] > b[member]) return sign
    }
    return 0
  })
}

export const sumOf = <T>(list: readonly T[], valueOf: (item: T) => number) =>
  list.reduce((sum, item) => sum + valueOf(item), 0)

/**
 * The item of an `earlier` reading, in a `later` one. Where several go by its name, their order tells them apart, and
 * nothing does once there are more or fewer of them.
 */
export function findAgain<T>(
  item: T,
  earlier: readonly T[],
  later: readonly T[],
  nameOf: (item: T) => string,
) {
  const alike = (list: readonly T[]) => list.filter((other) => nameOf(other) === nameOf(item))
  const [before, now] = [alike(earlier), alike(later)]
  return before.length === now.length ? now[before.indexOf(item)] : undefined
}
