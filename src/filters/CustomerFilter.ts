import type { FilterDescription } from './description'
import { lobField, locationFields, OWN_LEVEL, type SalesLevel } from './fields'

const LOCATIONS = { idPrefix: 'CustomerListFilterSelect', opensAt: OWN_LEVEL }

export const CustomerLocationFilter: FilterDescription<SalesLevel> = () =>
  locationFields({ ...LOCATIONS, widensFor: ['All', 'Zone', 'State', 'Region', 'Territory'] })

export const CustomerFilter: FilterDescription<'lob' | SalesLevel> = () => ({
  lob: lobField('CustomerListFilterSelectLOB', 'multiple'),
  ...CustomerLocationFilter(),
})

/** The locations alone, just as they were chosen. */
export const OverdueCustomerFilter: FilterDescription<SalesLevel> = () =>
  locationFields({ ...LOCATIONS, widensFor: [] })
