// The fields that several filters have in common.
import { getFYMonths, getLFYMonths, type FYMonth } from '@/core/dates'
import { ArrayToCommaSep } from '@/core/lists'
import type { Level } from '@/core/roles'
import { userData, userLevel, userScope, type LocationScope } from '@/core/user'
import { choicesOf, choicesToldApart } from '@/ui/fields/choice'
import type { Chosen, ListField } from './description'
import {
  findAllLobData,
  findLocationChoices,
  getAllProductByProductCategory,
  getAllProductCategoryFilter,
  type TerritoryKind,
} from './FilterDao'

export const lobField = (id: string, kind: ListField['kind']): ListField => ({
  id,
  label: 'Line of Business',
  kind,
  widens: true,
  offer: () => choicesOf(findAllLobData(), 'Id', 'Title'),
})

export const SALES_LEVELS = ['Zone', 'State', 'Region', 'Territory'] as const

export type SalesLevel = (typeof SALES_LEVELS)[number]

export interface LocationRules {
  /** Followed by the level's name, the id of its control. */
  idPrefix: string
  /** By the user's level, the highest one that he may choose. Those above it are fixed to his own places. */
  opensAt: Record<Level, SalesLevel>
  /** The users for whom that level, left unchosen, gives all that it lists. */
  widensFor: Level[]
  /** What the lowest level lists: sales territories, unless told otherwise. */
  territories?: TerritoryKind
}

export const OWN_LEVEL: LocationRules['opensAt'] = {
  All: 'Zone',
  Zone: 'Zone',
  State: 'State',
  Region: 'Region',
  Territory: 'Territory',
  Depot: 'Territory',
}

/** The user's places, named down to his own level: what a filter that opens there gives while nothing is changed. */
export function openingPlaces(): Record<SalesLevel, string> {
  const places = { Zone: 'NA', State: 'NA', Region: 'NA', Territory: 'NA' }
  const own = userLevel()
  if (!own) return places
  const scope = userScope()
  for (const level of SALES_LEVELS.slice(0, SALES_LEVELS.indexOf(OWN_LEVEL[own]) + 1))
    places[level] = scope[level]
  return places
}

function locationField<Parent extends SalesLevel = never>(
  level: SalesLevel,
  rules: LocationRules,
  parent?: Parent,
): ListField<Parent> {
  const field = { id: rules.idPrefix + level, label: level, kind: 'multiple' } as const
  const own = userLevel()
  if (!own) return { ...field, offer: () => [] }

  const depth = SALES_LEVELS.indexOf(level) - SALES_LEVELS.indexOf(rules.opensAt[own])
  if (depth < 0)
    return { ...field, kind: 'fixed', offer: () => choicesOf(userData.value[level], 'Id', 'Title') }

  const listed = (level === 'Territory' && rules.territories) || level
  const opening = depth === 0 && {
    widens: rules.widensFor.includes(own),
    // It may list his neighbours' places too, whose figures no screen opens with.
    start: userData.value[listed].map(({ Id }) => Id),
  }
  if (!parent) return { ...field, ...opening, offer: () => findLocationChoices(level) }
  return {
    ...field,
    ...opening,
    follows: [parent],
    // Without a parent there is nothing to look up, and a tree that can't be read is asked for only once.
    offer: (chosen) => (chosen[parent].length ? findLocationChoices(listed, parent, chosen[parent]) : []),
    empty: depth > 0 ? `Choose a ${parent.toLowerCase()} first` : undefined,
  }
}

/** Zone to territory, each listing what lies under the choice above it. */
export const locationFields = (rules: LocationRules) => ({
  Zone: locationField('Zone', rules),
  State: locationField('State', rules, 'Zone'),
  Region: locationField('Region', rules, 'State'),
  Territory: locationField('Territory', rules, 'Region'),
})

export const locationFieldsWithoutState = (rules: LocationRules) => ({
  Zone: locationField('Zone', rules),
  Region: locationField('Region', rules, 'Zone'),
  Territory: locationField('Territory', rules, 'Region'),
})

/** Lines of business and locations, as the dashboard and the reports have them. */
export const performanceFields = () => ({
  lob: lobField('SalesPerformanceSelectLOB', 'multiple'),
  ...locationFields({
    idPrefix: 'SalesPerformanceSelect',
    opensAt: OWN_LEVEL,
    widensFor: ['All', 'Zone', 'State', 'Region', 'Territory'],
  }),
})

export const monthField = (label: string, month: number | string, months = getFYMonths()): ListField => ({
  id: 'SalesPerformanceStartDate',
  label,
  kind: 'single',
  start: [String(month)],
  offer: () => choicesOf(months, 'Id', 'Title'),
})

interface SpanEnd<Name extends string> extends Pick<ListField, 'id' | 'label'> {
  name: Name
}

/** `months` from this one on. */
export const monthsSince = (first: string | undefined, months: readonly FYMonth[]) =>
  choicesOf(months.slice(months.findIndex(({ Id }) => String(Id) === first)), 'Id', 'Title')

/** Makes spans of months. The end lists those from the start on, and moves to each start that the user chooses. */
export const spanFields =
  <Name extends string>(
    { name: start, ...startField }: SpanEnd<Name>,
    { name: end, ...endField }: SpanEnd<Name>,
  ) =>
  (from: number | string, to: number | string, months = getFYMonths()) => {
    const fields: Record<string, ListField<Name>> = {
      [start]: {
        ...monthField(startField.label, from, months),
        id: startField.id,
        rule: (chosen) => ({ set: { [end]: chosen[start] } as Partial<Chosen<Name>> }),
      },
      [end]: {
        ...endField,
        kind: 'single',
        start: [String(to)],
        follows: [start],
        offer: (chosen) => monthsSince(chosen[start][0], months),
      },
    }
    return fields as Record<Name, ListField<Name>>
  }

export const periodFields = spanFields(
  { name: 'startDate', id: 'SalesPerformanceStartDate', label: 'From Month' },
  { name: 'endDate', id: 'SalesPerformanceEndDate', label: 'To Month' },
)

export const monthsOfYear = (FY: string | undefined) => (FY === 'LFY' ? getLFYMonths() : getFYMonths())

/** What a month pair reads of its screen's request. Months are calendar month numbers. */
export interface PeriodRequest {
  From: number | string
  To: number | string
  /** "LFY": the last financial year, up to its March. */
  FY?: string
  /** "LFY": the last financial year, up to `To`. */
  Selected_Financial_Year?: string
}

/** The request's period. */
export function monthPair({ From, To, FY, Selected_Financial_Year }: PeriodRequest) {
  const isLastYear = FY === 'LFY'
  return periodFields(From, isLastYear ? 3 : To, monthsOfYear(isLastYear ? FY : Selected_Financial_Year))
}

/** The categories of the chosen lines of business. */
export const categoryField = (): ListField<'lob'> => ({
  id: 'SalesPerformanceProductGroup',
  label: 'Product Category',
  kind: 'optional',
  follows: ['lob'],
  async offer({ lob }) {
    const categories = await getAllProductCategoryFilter({ LOB: ArrayToCommaSep(lob, '', 'NA') })
    return choicesOf(categories, 'PC_Code', 'PC_Name')
  },
})

/** It follows the line too, so as to tell a category that the user gave up from one that left with its line. */
export const productsField = (): ListField<'lob' | 'productCategory' | 'products'> => ({
  id: 'SalesPerformanceSelectProducts',
  label: 'Products',
  kind: 'multiple',
  follows: ['lob', 'productCategory'],
  empty: 'Choose a product category first',
  async offer({ productCategory: [PC_Code = 'NA'], products }, changed) {
    const isOfSeveral = changed ? changed === 'productCategory' : products.length > 0
    if (PC_Code === 'NA' && !isOfSeveral) return []
    return choicesOf(await getAllProductByProductCategory({ PC_Code }), 'Product_Code', 'Product_Name')
  },
})

/**
 * One line of business, its categories, and the products of one of those. A screen that opens on several lines can
 * go back to them.
 */
export function productChain(LOB = 'NA') {
  const isOne = LOB !== 'NA' && !LOB.includes(',')
  return {
    lob: {
      ...lobField('SalesPerformanceSelectLOB', isOne ? 'single' : 'optional'),
      start: isOne ? [LOB] : undefined,
    },
    productCategory: categoryField(),
    products: productsField(),
  }
}

type CustomerLookup = (scope: LocationScope) => Promise<{ Customer_Code: string; Customer_Name: string }[]>

/** The customers of the chosen territories. Their lookup belongs to a feature, so it is handed in. */
export const customerField = (findCustomers: CustomerLookup): ListField<'Territory'> => ({
  id: 'SalesPerformanceCustomer',
  label: 'Customer',
  kind: 'optional',
  follows: ['Territory'],
  empty: 'Choose a territory first',
  async offer({ Territory }) {
    if (!Territory.length) return []
    const scope = { LOB: 'NA', Zone: 'NA', State: 'NA', Region: 'NA', Territory: Territory.join() }
    return choicesToldApart(await findCustomers(scope), 'Customer_Code', 'Customer_Name')
  },
})
