import { DOWNLOADED } from './schema'

export type Value = string | number | null

/** SQL with a "?" where each value stands, and the values in that order. */
export interface Statement {
  query: string
  params: Value[]
}

type Piece = Value | undefined | readonly Value[] | Statement

/**
 * Binds whatever stands in `${}`: a value as one parameter, a list as one for each element,
 * another statement as a piece of this one. A missing value is NULL, which equals nothing.
 */
export function sql(texts: TemplateStringsArray, ...pieces: Piece[]): Statement {
  const parts = pieces.map(asStatement)
  return {
    query: texts.map((text, index) => text + (parts[index]?.query ?? '')).join(''),
    params: parts.flatMap(({ params }) => params),
  }
}

function asStatement(piece: Piece): Statement {
  if (typeof piece !== 'object' || piece === null) return { query: '?', params: [piece ?? null] }
  return 'query' in piece ? piece : { query: piece.map(() => '?').join(', '), params: [...piece] }
}

/** The condition that a column is in a comma-joined list of codes; "NA" restricts nothing. */
export const isAmong = (column: Statement, codes: string) =>
  codes === 'NA' ? sql`TRUE` : sql`${column} IN (${codes.split(',')})`

/** The same text for "JUNE" and "Jun", and for "June - 2026" and "JUN - 2026". */
export const inOneSpelling = (text: Statement) =>
  sql`lower(substr(${text}, 1, 3)) || trim(substr(${text}, instr(${text} || ' ', ' ')))`

/** The condition that a column names this month, however either is spelled. */
export const isMonth = (column: Statement, month: string) =>
  sql`${inOneSpelling(column)} = ${inOneSpelling(sql`${month}`)}`

/**
 * Earlier builds kept a plan's copy for each spelling of its month. The first in this order counts: the newest with changes,
 * which is what goes out.
 */
export const whatCountsFirst: Statement = {
  query: `Overall_Status = '${DOWNLOADED}', TEMP_REQUEST_CODE DESC`,
  params: [],
}
