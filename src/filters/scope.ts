// What figures are of, in the same words on every screen.
import { getFYMonths, monthSpanText } from '@/core/dates'
import { getObjectFromKey, keysIn } from '@/core/lists'
import { inOneLine } from '@/core/text'
import { userData, userLevel } from '@/core/user'
import type { Titled } from '@/core/userRecord'
import type { LocationRow } from './contract'
import { keyOf, locationFilter, titleOf, type LocationLevel } from './FilterDao'
import { notedKeys, notedName } from './names'

/** Each is a comma-joined list of codes, or "NA" for no restriction. */
type Codes = string | undefined

const keysOf = (codes: Codes, known: readonly string[] = []) =>
  !codes || codes === 'NA' ? [] : keysIn(codes, known)

type Noun = [one: string, many: string]

/** Up to two by their names, more by their number. */
function listText(keys: readonly string[], nameOf: (key: string) => string | undefined, [one, many]: Noun) {
  const names = keys.length <= 2 ? keys.map(nameOf) : []
  if (names.length && names.every(Boolean)) return names.join(', ')
  return `${keys.length} ${keys.length === 1 ? one : many}`
}

const idsIn = (list: readonly Titled[]) => list.map(({ Id }) => Id)

const titleIn = (list: readonly Titled[], key: string) => list.find(({ Id }) => Id === key)?.Title

/** Whoever has chosen all that is his has narrowed nothing. */
const narrows = (keys: readonly string[], own: readonly Titled[]) =>
  !!keys.length && !(own.length === keys.length && own.every(({ Id }) => keys.includes(Id)))

function linesText(LOB: Codes) {
  const own = userData.value.LOB
  const keys = keysOf(LOB)
  if (own.length > 1 && !narrows(keys, own)) return 'All lines'
  return listText(keys.length ? keys : idsIn(own), (key) => titleIn(own, key), ['line', 'lines'])
}

type Level = Exclude<LocationLevel, 'MktTerritory'>

const ownPlaces = (level: Level) => userData.value[level]

function nameOf(level: Level, key: string) {
  const own = titleIn([...ownPlaces(level), ...userData.value.MktTerritory], key)
  if (own) return own
  // Territories may be those of sales or of marketing.
  const kinds: LocationLevel[] = level === 'Territory' ? ['Territory', 'MktTerritory'] : [level]
  for (const kind of kinds) {
    const row = locationFilter.value?.find((row) => row[keyOf(kind)] === key)
    if (row) return row[titleOf(kind)]
  }
}

/** A zone may be called "West". */
export const withKind = (kind: string, title: string) =>
  kind === 'Zone' && !/zone/i.test(title) ? `${title} Zone` : title

function placeName(level: Level, key: string) {
  const title = nameOf(level, key)
  return title && withKind(level, title)
}

/** The highest level whose places these territories fill, so that a zone's forty read as the zone. */
function filledBy(territories: readonly string[]): [Level, string[]] {
  const rows = locationFilter.value ?? []
  const chosen = new Set(territories)
  const isChosen = ({ T_Id, MT_Id }: LocationRow) => chosen.has(T_Id) || chosen.has(MT_Id)
  for (const level of ['Zone', 'State', 'Region'] as const) {
    const id = keyOf(level)
    const places = new Set(rows.filter(isChosen).map((row) => row[id]))
    const isFilled = rows.every((row) => isChosen(row) || !places.has(row[id]))
    if (places.size && places.size < territories.length && isFilled) return [level, [...places]]
  }
  return ['Territory', [...territories]]
}

function nounOf(level: Level): Noun {
  const one = level.toLowerCase()
  return [one, `${one.replace(/y$/, 'ie')}s`]
}

function ownPlaceText() {
  const level = userLevel()
  const own = level && level !== 'All' ? ownPlaces(level) : []
  return (own.length === 1 && placeName(level as Level, own[0]!.Id)) || 'All territories'
}

export type Places = Partial<Record<Level, string>>

type Area = [level: Level, keys: string[]]

/** By the lowest level at which they leave something out. */
function areaOf(places: Places): Area | undefined {
  const level = (['Territory', 'Region', 'State', 'Zone'] as const).find((level) => {
    const keys = keysOf(places[level])
    return (
      narrows(keys, ownPlaces(level)) && (level !== 'Territory' || narrows(keys, userData.value.MktTerritory))
    )
  })
  if (!level) return
  const keys = keysOf(places[level])
  return level === 'Territory' ? filledBy(keys) : [level, keys]
}

const placeNames = ([level, keys]: Area) => listText(keys, (key) => placeName(level, key), nounOf(level))

/** A depot says it alone, unless it also serves other places than those that were chosen. */
export function placesText(places: Places) {
  const area = areaOf(places)
  const depots = keysOf(places.Depot)
  if (!narrows(depots, ownPlaces('Depot'))) return area ? placeNames(area) : ownPlaceText()
  const servesOthers =
    area &&
    locationFilter.value?.some((row) => depots.includes(row.D_Id) && !area[1].includes(row[keyOf(area[0])]))
  return inOneLine(servesOthers && placeNames(area), placeNames(['Depot', depots]))
}

const LEVELS: readonly Level[] = ['Zone', 'State', 'Region', 'Territory', 'Depot']

/** A place of which a selection leaves something out doesn't stand there under its bare name. */
export function placeTitle(title: string, kind: string, code: string, places: Places) {
  const level = LEVELS.find((level) => level === kind)
  const chosen = LEVELS.map((level) => [keyOf(level), keysOf(places[level])] as const).filter(
    ([, keys]) => keys.length,
  )
  if (!level || !chosen.length) return title
  const isLeftOut = (row: LocationRow) => chosen.some(([id, keys]) => !keys.includes(row[id]))
  const isInPart = locationFilter.value?.some((row) => row[keyOf(level)] === code && isLeftOut(row))
  return isInPart ? `${title} (part)` : title
}

const GOODS = {
  productCategory: ['category', 'categories'],
  products: ['product', 'products'],
  crops: ['crop', 'crops'],
  initiatives: ['initiative', 'initiatives'],
  People: ['person', 'people'],
  customer: ['customer', 'customers'],
  status: ['status', 'statuses'],
} as const satisfies Record<string, Noun>

type Field = keyof typeof GOODS

/** Under the names of the filters' fields. */
export type Goods = Partial<Record<Field, string>>

/** An initiative's code is its name. */
const goodsName = (field: Field, key: string) => (field === 'initiatives' ? key : notedName(field, key))

/** Products say their category too. */
export function goodsText(goods: Goods) {
  const fields = Object.keys(GOODS) as Field[]
  return inOneLine(
    ...fields.map((field) => {
      const keys = keysOf(goods[field], notedKeys(field))
      if (!keys.length || (field === 'productCategory' && keysOf(goods.products).length)) return undefined
      return listText(keys, (key) => goodsName(field, key), GOODS[field])
    }),
  )
}

/** "All lines · Nashik Region · Fungicides". Figures of one `place` alone name it in the stead of those selected. */
export const areaText = (
  { LOB, ...rest }: { LOB?: string } & Places & Goods,
  place: string = placesText(rest),
) => inOneLine(linesText(LOB), place, goodsText(rest))

/** "Apr to Dec 2026" */
export const periodText = (from: number | string, to = from, months = getFYMonths()) =>
  monthSpanText(getObjectFromKey(months, 'Id', [Number(from), Number(to)]))
