// Whose figures a report shows, and in which unit.
import { getFYMonths, monthSpanText } from '@/core/dates'
import { getObjectFromKey } from '@/core/lists'
import { userData, userLevel } from '@/core/user'
import { dividerMapping } from '@/core/valueScale'

export const ownScale = () => dividerMapping[userLevel() ?? 'Territory']

/** One by its name, several by their number. */
function named(list: 'LOB' | 'Territory', codes: string, [singular, plural]: [string, string]) {
  const own = userData.value[list]
  const keys = codes.split(',').filter(Boolean)
  const [first] = getObjectFromKey(own, 'Id', keys)
  if (codes !== 'NA' && keys.length === 1) return first?.Title ?? `1 ${singular}`
  return codes === 'NA' || keys.length === own.length ? `All ${plural}` : `${keys.length} ${plural}`
}

export const areaText = (lobs: string, territories: string) =>
  `${named('LOB', lobs, ['line', 'lines'])} · ${named('Territory', territories, ['territory', 'territories'])}`

export const periodText = (from: number, to = from, months = getFYMonths()) =>
  monthSpanText(getObjectFromKey(months, 'Id', [from, to]))
