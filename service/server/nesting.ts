// A form can put a record or a list in any field. Stored where a text belongs, it would break whoever reads it.
import { isRecord } from '@/device/http'

export type NestedMembers<T> = keyof T &
  { [Name in keyof T]-?: NonNullable<T[Name]> extends object ? Name : never }[keyof T]

/** Where a request holds more than texts: `{ firm: {}, Cart: [{ Schedule: [{}] }], Codes: [] }`. */
export type Nesting<T> = T extends readonly (infer Item)[]
  ? Item extends object
    ? readonly [Nesting<Item>]
    : readonly []
  : { [Name in NestedMembers<T>]: Nesting<NonNullable<T[Name]>> }

/** Whether a value is nested as described. Where nothing is described, it must be a text. */
export function isNestedAs(value: unknown, nesting: unknown): boolean {
  if (!isRecord(nesting)) return typeof value === 'string'
  if (Array.isArray(nesting))
    return Array.isArray(value) && value.every((item) => isNestedAs(item, nesting[0]))
  if (!isRecord(value) || Array.isArray(value)) return false
  return Object.entries(value).every(([name, member]) => {
    // A form writes null as the empty text.
    return member === '' || isNestedAs(member, Object.hasOwn(nesting, name) ? nesting[name] : undefined)
  })
}
