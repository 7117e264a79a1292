// A three-way merge of what several people enter in one record, field by field: as one has found it, as he has it on his
// screen, and as others have left it since.
import { formatNumber, isBareNumber, isGiven, toNumber, withoutNoise, type Figure } from './money'
import { inOneLine } from './text'

export interface Field<Row> {
  /** What the user knows it by; left out where the row's own caption says it all. */
  caption?: string
  /** The value as it is sent, where two that look different may go out alike. */
  sent?: (row: Row) => unknown
  /** The value in a message, where the user sees another text than is kept. */
  text?: (row: Row) => string
  /** How a message calls a field without a value. */
  nothing?: string
  /** What it comes to by the row's other entries, as long as nobody has typed another amount. */
  sum?: (row: Row) => Figure
}

/** What can be entered in a record. */
export interface Sheet<Row> {
  fields?: { [Member in keyof Row]?: Field<Row> }
  lists?: {
    [Member in keyof Row]?: Row[Member] extends readonly (infer Item)[] ? (row: Row) => Rows<Item> : never
  }
  /** Works out what follows from the entries, where the user has changed one. */
  settled?: (row: Row) => Row
}

export interface Rows<Row> extends Sheet<Row> {
  /** Tells which rows are the same. */
  nameOf: (row: Row) => unknown
  captionOf: (row: Row) => string
  /** The user adds such a row and takes it out as a whole, with all that is entered in it. */
  isWhole?: boolean
}

interface Value {
  value: unknown
  caption: string
  text: string
  nothing: string
  isSum: boolean
  /** The place of the row that is added and taken out as a whole. */
  row?: string
}

/** By the place of the field in the record. What is empty isn't there. */
export type Values = ReadonlyMap<string, Value>

type AnyRow = Record<string, unknown>
type AnySheet = Omit<Sheet<AnyRow>, 'lists'> & { lists?: Record<string, (row: AnyRow) => AnyRows> }
type AnyRows = AnySheet & Pick<Rows<AnyRow>, 'nameOf' | 'captionOf' | 'isWhole'>

const BETWEEN = '\n'
const placeOf = (...steps: unknown[]) => steps.join(BETWEEN)

const isNumber = (value: unknown): value is Figure =>
  isGiven(value as Figure) && isBareNumber(value as Figure)

/**
 * A field gives back a text where the service has sent a number. So a text of digits is compared as a number: "09876543210"
 * is the same as "9876543210". A sheet with such a field, as of a phone number, needs another way.
 */
const plain = (value: unknown) => (isNumber(value) ? withoutNoise(toNumber(value)) : String(value))

const isSame = (one: unknown, other: unknown) => plain(one || 0) === plain(other || 0)
const isSummed = ({ sum }: Field<AnyRow>, row: AnyRow, member: string) =>
  !!sum && isSame(row[member], sum(row))

const rowsIn = (row: AnyRow, member: string) => (row[member] ?? []) as AnyRow[]

/** By the place of each. Where several have one name, they are told apart by their order. */
function byPlace(list: readonly AnyRow[], { nameOf }: AnyRows, place: string) {
  const counts = new Map<string, number>()
  return new Map(
    list.map((row) => {
      const at = placeOf(place, nameOf(row))
      const count = counts.get(at) ?? 0
      counts.set(at, count + 1)
      return [at + '\t'.repeat(count), row]
    }),
  )
}

function* valuesIn(
  row: AnyRow,
  sheet: AnySheet,
  place: string,
  captions: string[],
  whole?: string,
): Generator<[string, Value]> {
  for (const [member, field] of Object.entries(sheet.fields ?? {}) as [string, Field<AnyRow>][]) {
    const shown = row[member]
    const value = field.sent ? field.sent(row) : shown
    if (!isGiven(value as Figure)) continue
    const text = field.text?.(row) ?? (isNumber(shown) ? formatNumber(shown) : String(shown))
    const caption = inOneLine(...captions, field.caption)
    const isSum = isSummed(field, row, member)
    const { nothing = 'nothing' } = field
    yield [placeOf(place, member), { value: plain(value), caption, text, nothing, isSum, row: whole }]
  }
  for (const [member, describe] of Object.entries(sheet.lists ?? {})) {
    const rows = describe(row)
    for (const [itsPlace, item] of byPlace(rowsIn(row, member), rows, placeOf(place, member))) {
      const itsCaptions = [...captions, rows.captionOf(item)]
      yield* valuesIn(item, rows, itsPlace, itsCaptions, rows.isWhole ? itsPlace : whole)
    }
  }
}

export const valuesOf = <Row extends object>(record: Row, sheet: Sheet<Row>): Values =>
  new Map(valuesIn(record as AnyRow, sheet as AnySheet, '', []))

const areAlike = (place: string, one: Values, other: Values) =>
  one.get(place)?.value === other.get(place)?.value

/** The places at which two records hold another value. */
const differing = (one: Values, other: Values) =>
  [...new Set([...one.keys(), ...other.keys()])].filter((place) => !areAlike(place, one, other))

/** The value there, or how it is called that only the `other` record has one. */
const textAt = (place: string, values: Values, other: Values) =>
  values.get(place)?.text ?? other.get(place)!.nothing
const captionAt = (place: string, ...versions: Values[]) =>
  versions.find((values) => values.has(place))!.get(place)!.caption

/** What a record has where it differs from an earlier one, for a message. */
export const textsOf = (values: Values, earlier: Values) =>
  differing(values, earlier).map(
    (place) => `${captionAt(place, values, earlier)}: ${textAt(place, values, earlier)}`,
  )

export interface Earlier {
  /** As the user found the record. */
  found: Values
  /** As he has sent it since, with no answer. */
  sent?: Values
}

/** What he has changed. After no answer, a value that was put back since then counts as well. */
export const ownChanges = (is: Values, { found, sent = found }: Earlier) =>
  new Set([...differing(is, found), ...differing(is, sent)])

/**
 * Lays what the user has `entered` on the record as it is at `present`, so that sending it undoes nobody's newer work.
 * A value clashes if somebody else has changed it too, and differently. The merged record has the user's.
 */
export function layOn<Row extends object>(present: Row, entered: Row, earlier: Earlier, sheet: Sheet<Row>) {
  const { found, sent = found } = earlier
  const [is, now] = [valuesOf(entered, sheet), valuesOf(present, sheet)]
  const mine = withWholeRows(ownChanges(is, earlier), is, now, earlier)
  const news = differing(now, found).filter((place) => !areAlike(place, now, sent))
  const isSum = (place: string) => !!now.get(place)?.isSum

  const clashes = news.filter(
    (place) => mine.has(place) && !areAlike(place, is, now) && !(isSum(place) && is.get(place)?.isSum),
  )
  return {
    record: laid(present as AnyRow, entered as AnyRow, sheet as AnySheet, '', { is, now, mine }) as Row,
    clashes: clashes.map(
      (place) => `${captionAt(place, is, now)}: ${textAt(place, now, is)}, yours ${textAt(place, is, now)}`,
    ),
    /** Somebody else has entered what the user has left alone. */
    hasOthers: news.some((place) => !mine.has(place) && !isSum(place)),
  }
}

/** A row that one of the two has taken out goes, or comes back, with everything in it. */
function withWholeRows(changed: Set<string>, is: Values, now: Values, { found, sent = found }: Earlier) {
  const rowAt = (place: string) =>
    [is, now, found, sent].map((values) => values.get(place)?.row).find((row) => row !== undefined)
  const [own, theirs] = [is, now].map((values) => new Set([...values.values()].map(({ row }) => row)))
  const whole = new Set([...changed].map(rowAt).filter((row) => row && !(own!.has(row) && theirs!.has(row))))
  if (!whole.size) return changed
  return new Set([...changed, ...[...is.keys(), ...now.keys()].filter((place) => whole.has(rowAt(place)))])
}

interface Sides {
  is: Values
  now: Values
  mine: ReadonlySet<string>
}

const hasAny = (places: Iterable<string>, row: string) =>
  [...places].some((place) => place.startsWith(row + BETWEEN))

function laid(present: AnyRow, own: AnyRow, sheet: AnySheet, place: string, sides: Sides): AnyRow {
  const merged = { ...present }
  for (const [member, describe] of Object.entries(sheet.lists ?? {}))
    merged[member] = laidRows(rowsIn(present, member), rowsIn(own, member), describe(present), {
      ...sides,
      place: placeOf(place, member),
    })

  for (const [member, field] of Object.entries(sheet.fields ?? {}) as [string, Field<AnyRow>][]) {
    const at = placeOf(place, member)
    const isAlike = areAlike(at, sides.is, sides.now)
    // Of two that are alike, the one that he sees.
    const source = sides.mine.has(at) || isAlike ? own : present
    merged[member] = source[member]
    // What neither has changed isn't summed anew because its parts have moved.
    const isSum = isSummed(field, source, member) && (!isAlike || isSummed(field, present, member))
    if (isSum && !isSummed(field, merged, member)) merged[member] = field.sum!(merged)
  }
  return sheet.settled && hasAny(sides.mine, place) ? sheet.settled(merged) : merged
}

function laidRows(
  present: AnyRow[],
  own: AnyRow[],
  rows: AnyRows,
  { place, ...sides }: Sides & { place: string },
) {
  const { is, mine } = sides
  const [theirs, his] = [byPlace(present, rows, place), byPlace(own, rows, place)]

  // One in which nothing is entered yet is nobody's but his.
  const isAdded = (at: string) => hasAny(mine, at) || (rows.isWhole && !hasAny(is.keys(), at))
  return [
    ...[...theirs]
      .filter(([at]) => his.has(at) || !hasAny(mine, at))
      .map(([at, row]) => (his.has(at) ? laid(row, his.get(at)!, rows, at, sides) : row)),
    ...[...his].flatMap(([at, row]) => (!theirs.has(at) && isAdded(at) ? [row] : [])),
  ]
}
