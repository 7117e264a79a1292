import { getLFYMonthsToCurrentMonth } from '@/core/dates'
import { ArrayToCommaSep } from '@/core/lists'
import { userData, userLevel, userScope } from '@/core/user'
import type { Chosen, FilterDescription, ListField } from '@/filters/description'
import { locationFields, OWN_LEVEL, periodFields, SALES_LEVELS, type SalesLevel } from '@/filters/fields'
import { choicesOf } from '@/ui/fields/choice'
import type { PeopleRequest } from './contract'
import { GetPeople } from './IncentivePerformanceDao'
import { yearToDate } from './rules'

type Period = 'startDate' | 'endDate'

export const Phase2Filter: FilterDescription<Period> = () => {
  const { From, To } = yearToDate()
  return periodFields(From, To, getLFYMonthsToCurrentMonth())
}

/** By the level that was changed; when that was emptied, by the one above it. */
function peopleRequestOf(chosen: Chosen<SalesLevel>, changed: SalesLevel): PeopleRequest {
  const all = { LOB: 'NA', Zone_Code: 'NA', State_Code: 'NA', Region_Code: 'NA', Territory_Code: 'NA' }
  const level = chosen[changed].length ? changed : SALES_LEVELS[SALES_LEVELS.indexOf(changed) - 1]
  if (!level) return { ...all, Zone_Code: userScope().Zone }
  return { ...all, [`${level}_Code`]: ArrayToCommaSep(chosen[level], '', 'NA') }
}

/** Listed once a location is chosen in one of these levels, as his only one is from the start. */
const peopleField = (open: readonly SalesLevel[]): ListField<SalesLevel> => ({
  id: 'SelectionFilterSelectPeople',
  label: 'People',
  kind: 'multiple',
  follows: [...SALES_LEVELS],
  empty: 'Choose a location first',
  async offer(chosen, changed) {
    const level = open.find((level) => (changed ? level === changed : chosen[level].length))
    return level ? choicesOf(await GetPeople(peopleRequestOf(chosen, level)), 'P_Id', 'P_Name') : []
  },
})

export const IncentiveSummaryFilter: FilterDescription<Period | SalesLevel | 'People'> = () => {
  const { startDate, endDate } = Phase2Filter()
  const locations = locationFields({ idPrefix: 'SelectionFilterSelect', opensAt: OWN_LEVEL, widensFor: [] })
  const ownTerritories = () => choicesOf(userData.value.Territory, 'Id', 'Title')
  const isFixed = userLevel() === 'Territory'
  if (isFixed) locations.Territory = { ...locations.Territory, kind: 'fixed', offer: ownTerritories }
  return {
    startDate: { ...startDate, id: 'SelectionFilterStartDate' },
    endDate: { ...endDate, id: 'SelectionFilterEndDate' },
    ...locations,
    People: {
      ...peopleField(SALES_LEVELS.filter((level) => locations[level].kind !== 'fixed')),
      isHidden: isFixed,
    },
  }
}
