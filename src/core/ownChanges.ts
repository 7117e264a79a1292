// What a screen sends back of a list that others may have changed since it was read.

export interface OwnChanges<Row> {
  /** The rows as the user found them. */
  opened: readonly Row[]
  /** The same rows as he has left them, with those he has added and without those he has taken out. */
  entered: readonly Row[]
}

/** Ends the message after a success, if more was sent than the user saw. */
export const WITH_OTHERS = '\n\nIt also has what others have changed since you opened it.'

// A field gives back a text where the service has sent a number.
const textOf = (value: unknown) => (typeof value === 'object' ? JSON.stringify(value) : String(value))
const isSame = (one: unknown, other: unknown) => textOf(one) === textOf(other)

/**
 * Lays the user's own changes, member by member, on the list as it is at `present`, so that sending it undoes
 * nobody's newer work. `nameOf` tells which rows are the same.
 */
export function withOwnChanges<Row extends object>(
  present: readonly Row[],
  { opened, entered }: OwnChanges<Row>,
  nameOf: (row: Row) => unknown,
): Row[] {
  const byName = (rows: readonly Row[]) => new Map(rows.map((row) => [nameOf(row), row]))
  const [before, after, now] = [byName(opened), byName(entered), byName(present)]

  const changesOf = (row: Row) => {
    const earlier = before.get(nameOf(row)) ?? {}
    return Object.entries(row).filter(([member, value]) => !isSame(value, Reflect.get(earlier, member)))
  }
  const changed = (row: Row): Row => {
    const own = after.get(nameOf(row))
    return own ? { ...row, ...Object.fromEntries(changesOf(own)) } : row
  }
  const isTakenOut = (row: Row) => before.has(nameOf(row)) && !after.has(nameOf(row))
  // A row that somebody else has taken out comes back only with a change of the user's.
  const isMissing = (row: Row) => !now.has(nameOf(row)) && changesOf(row).length > 0

  return [...present.filter((row) => !isTakenOut(row)).map(changed), ...entered.filter(isMissing)]
}
