// What a screen relies on in a reply, as data. The compiler asks for every list and flag, so that none goes unchecked.
import { isRecord } from '@/device/http'

/**
 * - `'rows'`: a list of records; `['rows', { … }]` where the rows hold lists of their own.
 * - `'values'`: a list of texts or numbers.
 * - `'rows?'`, `'values?'`: a side list, which is made empty when it is missing.
 * - `{ … }`: a record; `['record?', { … }]` where it may be missing.
 * - `'flag'`: true or false, which some services write as a text or a number.
 * - `'text'`, and `'any'` for what holds neither lists nor flags and needs no check.
 */
export type Shape<T> = ShapeOfPresent<NonNullable<T>> | (NeedsCheck<T> extends true ? never : 'any')

type ShapeOfPresent<T> = [T] extends [readonly (infer Item)[]]
  ? ListShape<Item>
  : [T] extends [string]
    ? 'text'
    : [T] extends [boolean]
      ? 'flag'
      : [T] extends [object]
        ? Members<T> | readonly ['record?', Members<T>]
        : never

type Rows = 'rows' | 'rows?'

type ListShape<Item> = [Item] extends [string | number | boolean | null | readonly unknown[]]
  ? 'values' | 'values?'
  : readonly [Rows, Members<Item>] | (NeedsCheck<Item> extends true ? never : Rows)

type Members<T> = object & { [Name in Checked<T>]: Shape<T[Name]> } & {
  [Name in Exclude<keyof T, Checked<T>>]?: Shape<T[Name]>
}

/** An optional member is left out: whoever uses it has to look whether it is there. */
type Checked<T> = keyof T &
  {
    [Name in keyof T]-?: undefined extends T[Name] ? never : NeedsCheck<T[Name]> extends true ? Name : never
  }[keyof T]

type NeedsCheck<T> = [NonNullable<T>] extends [never]
  ? false
  : [NonNullable<T>] extends [readonly unknown[] | boolean]
    ? true
    : [NonNullable<T>] extends [object]
      ? [Checked<NonNullable<T>>] extends [never]
        ? false
        : true
      : false

type AnyMembers = { [name: string]: AnyShape }
type AnyShape =
  'any' | 'text' | 'flag' | Rows | 'values' | 'values?' | AnyMembers | [Rows | 'record?', AnyMembers]

/**
 * Fills in the missing side lists of the reply's `Data`, and makes flags of texts and numbers. Gives whether it has the shape
 * then. To a read, null for a list that must be there is an empty one, as some services write it; after a write it only says
 * that the record isn't told anew.
 */
export const bringIntoShape = <Data>(
  reply: { Data: unknown },
  shape: Shape<Data>,
  nullIsEmpty = false,
): reply is { Data: Data } => shapeMember(reply, 'Data', shape as AnyShape, nullIsEmpty)

const isRow = (value: unknown): value is Record<string, unknown> => isRecord(value) && !Array.isArray(value)

const isList = (shape: AnyShape) => /^(rows|values)/.test(String(shape))

function shapeMembers(record: unknown, members: AnyMembers, nullIsEmpty: boolean) {
  if (!isRow(record)) return false
  // Runs for every row of a reply, so it makes no lists of its own.
  for (const name in members) {
    const shape = members[name]!
    if (nullIsEmpty && record[name] === null && isList(shape)) record[name] = []
    if (!shapeMember(record, name, shape, nullIsEmpty)) return false
  }
  return true
}

function shapeMember(
  record: Record<string, unknown>,
  name: string,
  shape: AnyShape,
  nullIsEmpty: boolean,
): boolean {
  if (typeof shape === 'object' && !Array.isArray(shape))
    return shapeMembers(record[name], shape, nullIsEmpty)
  const [kind, members] = typeof shape === 'string' ? [shape, {}] : shape
  if (kind === 'rows?' || kind === 'values?') record[name] ??= []
  const value = record[name]

  if (kind === 'any') return true
  if (kind === 'flag') {
    if (typeof value === 'string') record[name] = !['', '0', 'false'].includes(value.toLowerCase())
    if (typeof value === 'number') record[name] = value !== 0
    return true
  }
  if (kind === 'text') return typeof value === 'string'
  if (kind === 'record?') return value == null || shapeMembers(value, members, nullIsEmpty)
  if (!Array.isArray(value)) return false
  if (kind.startsWith('values')) return true
  return value.every(typeof shape === 'string' ? isRow : (row) => shapeMembers(row, members, nullIsEmpty))
}
