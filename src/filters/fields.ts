// The fields that several filters have in common.
import type { Level } from '@/core/roles'
import { userData, userLevel } from '@/core/user'
import { choicesOf } from '@/ui/fields/choice'
import type { FilterField } from './description'
import { findAllLobData, findLocationChoices } from './FilterDao'

export const lobField = (id: string, kind: FilterField['kind']): FilterField => ({
  id,
  label: 'Line of Business',
  kind,
  widens: true,
  offer: () => choicesOf(findAllLobData(), 'Id', 'Title'),
})

const SALES_LEVELS = ['Zone', 'State', 'Region', 'Territory'] as const

export type SalesLevel = (typeof SALES_LEVELS)[number]

export interface LocationRules {
  /** Followed by the level's name, the id of its control. */
  idPrefix: string
  /** By the user's level, the highest one that he may choose. Those above it are fixed to his own places. */
  opensAt: Record<Level, SalesLevel>
  /** The users for whom that level, left unchosen, gives all that it lists. */
  widensFor: Level[]
}

export const OWN_LEVEL: LocationRules['opensAt'] = {
  All: 'Zone',
  Zone: 'Zone',
  State: 'State',
  Region: 'Region',
  Territory: 'Territory',
  Depot: 'Territory',
}

function locationField(level: SalesLevel, rules: LocationRules): FilterField<SalesLevel> {
  const field = { id: rules.idPrefix + level, label: level, kind: 'multiple' } as const
  const own = userLevel()
  if (!own) return { ...field, offer: () => [] }

  const place = SALES_LEVELS.indexOf(level)
  const depth = place - SALES_LEVELS.indexOf(rules.opensAt[own])
  if (depth < 0)
    return { ...field, kind: 'fixed', offer: () => choicesOf(userData.value[level], 'Id', 'Title') }

  const widens = depth === 0 && rules.widensFor.includes(own)
  const parent = SALES_LEVELS[place - 1]
  if (!parent) return { ...field, widens, offer: () => findLocationChoices(level) }
  return {
    ...field,
    widens,
    follows: [parent],
    // Without a parent there is nothing to look up, and a tree that can't be read is asked for only once.
    offer: (chosen) => (chosen[parent].length ? findLocationChoices(level, parent, chosen[parent]) : []),
    empty: depth > 0 ? `Choose a ${parent.toLowerCase()} first` : undefined,
  }
}

/** Zone to territory, each listing what lies under the choice above it. */
export const locationFields = (rules: LocationRules) => ({
  Zone: locationField('Zone', rules),
  State: locationField('State', rules),
  Region: locationField('Region', rules),
  Territory: locationField('Territory', rules),
})
