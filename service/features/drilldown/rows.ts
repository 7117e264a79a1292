// What both drill-down reports share: the selection under an opened row, and the table as a file.
import type { TableFile } from '@/features/drilldown/contract'
import type { Figures } from '@/features/drilldown/description'
import { sortPageData } from '@/features/drilldown/figures'
import {
  aYearEarlier,
  fiscalMonths,
  matcher,
  prepareFigures,
  territoriesOf,
  type Customer,
  type Material,
  type Scope,
  type Selection,
} from '../../company'
import { checkedMonth } from '../../server/dates'
import { dimensionOf, inCategories, type Named } from '../../server/dimensions'
import { refuse, type Context, type Received } from '../../server/handler'

export interface Asked extends Scope {
  category: string
  FY: string
  From: string
  To: string
  /** Of the row that was opened, or "NA". */
  code: string
}

/** A request names only the row that was opened last, so a row's code holds its whole path: "Zone:Z1|Product:3108". */
export const codeUnder = (parent: string, type: string, { code }: Named) =>
  `${parent === 'NA' ? '' : `${parent}|`}${type}:${code}`

/** Many customers share a name, and sorted by it they stand together. */
export const titleOf = (type: string, { code, name }: Named) =>
  type === 'Customer' ? `${name} (${code})` : name

function pathTest(code: string) {
  const steps = (code === 'NA' ? [] : code.split('|')).map((step) => {
    const [type = '', wanted] = step.split(':')
    return { dimension: dimensionOf(type), wanted }
  })
  return (material: Material, customer: Customer) =>
    steps.every(({ dimension, wanted }) => dimension(material, customer).code === wanted)
}

export async function drillInto({ company, user }: Context, asked: Asked) {
  const months = fiscalMonths(company, checkedMonth(asked.From), checkedMonth(asked.To))
  const selection: Selection = {
    territories: territoriesOf(company, user, asked),
    lobs: user.lobs.filter(matcher(asked.LOB)),
    months: asked.FY === 'LFY' ? aYearEarlier(months) : months,
    packs: inCategories(asked.category),
  }
  await prepareFigures(company, selection.territories)
  return { selection, isOnPath: pathTest(asked.code) }
}

type Columns<Line> = Record<string, (line: Line) => string | number | null>

/** The lines as the screen has sorted them. */
export function sortedAsShown<Line>(
  lines: readonly Line[],
  { sortingKey = '', isValueSorted, isListDesc }: Received<TableFile>,
  figuresOf: (line: Line) => Figures,
) {
  const rows = lines.map((line) => ({ line, Value_Data: figuresOf(line) }))
  const sorting = { sortingKey, isValueSorted: isValueSorted === 'true', isListDesc: isListDesc === 'true' }
  return sortPageData(rows, sorting).map(({ line }) => line)
}

/** The columns that a request names, in its order. A title may stand for several. */
export function columnsNamed<Line>(titles: string, known: Record<string, Columns<Line>>): Columns<Line> {
  const named = titles.split(',').map((title) => {
    if (!Object.hasOwn(known, title)) refuse(`There is no column ${title}.`)
    return known[title]
  })
  return Object.assign({}, ...named)
}
