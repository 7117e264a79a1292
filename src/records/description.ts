// The lists of marketing and market intelligence: read for territories, narrowed on the device.
import { TodayDate } from '@/core/dates'
import { ArrayToCommaSep } from '@/core/lists'
import type { Route } from '@/core/route'
import { userData } from '@/core/user'
import type { Tone } from '@/ui/tone'
import type { Obstacle } from '@/ui/page/holdBack'
import { CustomerLocationFilter } from '@/filters/CustomerFilter'
import type { FilterDescription, FilterSelection } from '@/filters/description'
import type { SalesLevel } from '@/filters/fields'
import { territoriesOf } from '@/filters/FilterDao'
import { MarketingListFilter } from '@/filters/MarketingFilter'

export type PlaceSelection = FilterSelection<SalesLevel>

export interface ListRequest {
  /** Comma-joined codes. */
  territories: string
  /** What was applied in the filter; absent while the list shows the user's own territories. */
  selection?: PlaceSelection
  /** Day-month-year. A single day is both; a list without dates gets today. */
  from: string
  to: string
}

/** How a list comes by its territories. */
export interface ListPlaces {
  filter: FilterDescription<SalesLevel>
  ownTerritories(): string
  /** Nothing when the list is to stay as it is. */
  territoriesOf(selection: PlaceSelection): Promise<string | undefined>
}

export interface ListSearch<Row> {
  label: string
  id?: string
  /** A row stays when one of them contains the text. */
  members: (keyof Row)[]
  /** Its text outlasts a visit. It narrows the list again only when it is changed. */
  keepsText?: boolean
  inputmode?: 'tel'
}

export interface ListDates {
  /** A range is read when its search button is pressed, a day as soon as it changes. A month is named by any of its days. */
  kind: 'range' | 'day' | 'month'
  /** The list is today's all the same. */
  startsEmpty?: boolean
  /** Reading other dates goes back to the user's own territories. */
  forgetsFilter?: boolean
  /** In the first field while it is empty. */
  placeholder?(): string
}

export interface ListLine {
  title: string
  /** The record's id. */
  number?: string | null
  lines: string[]
  chip?: { text: string; tone: Tone }
}

export interface ListDescription<Row> extends ListPlaces {
  route: Route
  title: string
  noun: [one: string, many: string]
  searches: ListSearch<Row>[]
  dates?: ListDates
  /** Nothing where no list can be had: then none is counted either. */
  read(request: ListRequest): Promise<Row[] | undefined>
  line(row: Row): ListLine
  /** How many `lines` a row has room for. */
  lineCount: number
  open?(row: Row): unknown
  add: { label: string; open(): unknown; waitsFor?(): Obstacle }
}

export const BY_MARKETING_TERRITORY: ListPlaces = {
  filter: MarketingListFilter,
  ownTerritories: () => ArrayToCommaSep(userData.value.MktTerritory, 'Id', 'NA'),
  territoriesOf: (selection) => territoriesOf(selection, 'MktTerritory'),
}

/** Begins with the user's marketing territories too, but its filter lists and gives sales territories. */
export const BY_SALES_LEVELS: ListPlaces = {
  ...BY_MARKETING_TERRITORY,
  filter: CustomerLocationFilter,
  async territoriesOf(selection) {
    const { Zone, State, Region, Territory } = selection
    if ([Zone, State, Region, Territory].every((codes) => codes === 'NA')) return
    return (await territoriesOf(selection)) || 'NA'
  },
}

/** A row's location line. */
export const trs = (territory: string, region: string, state: string) =>
  [territory, region, state].filter(Boolean).join('/ ')

/** What is told after a save. The list that follows opens on `onShow`, and lacks a record of another date. */
export const savedText = (saved: string, date: string, onShow = TodayDate()) =>
  date === onShow ? saved : `${saved}\n\nIt is listed under ${date}.`

/** "4-2024" */
export const monthPlaceholder = (today = new Date()) => `${today.getMonth() + 1}-${today.getFullYear()}`
