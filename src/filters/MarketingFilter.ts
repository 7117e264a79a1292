import type { Level } from '@/core/roles'
import type { FilterDescription } from './description'
import { lobField, locationFields, OWN_LEVEL, type SalesLevel } from './fields'

const widening =
  (widensFor: Level[]): FilterDescription<SalesLevel> =>
  () =>
    locationFields({
      idPrefix: 'CustomerListFilterSelect',
      opensAt: OWN_LEVEL,
      territories: 'MktTerritory',
      widensFor,
    })

/** Its lowest level lists marketing territories, and stays "NA" when none is chosen. */
export const MarketingPlaceFilter = widening(['All', 'Zone', 'State', 'Region'])

/** Of the dashboard, whose figures alone go by the line of business. */
export const MarketingFilter: FilterDescription<'lob' | SalesLevel> = () => ({
  lob: lobField('CustomerListFilterSelectLOB', 'multiple'),
  ...MarketingPlaceFilter(),
})

/** The same places, read as `CustomerFilter` is: a user at territory level who chooses none gets all that it lists. */
export const MarketingListFilter = widening(['All', 'Zone', 'State', 'Region', 'Territory'])
