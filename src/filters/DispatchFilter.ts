import { choicesOf, textChoices } from '@/ui/fields/choice'
import type { ListField } from './description'
import { locationFields, OWN_LEVEL, productChain } from './fields'
import { findAllDepotByTerritoryLOB, findLocations } from './FilterDao'
import { WEEKS } from './weeks'

/** The plant, which supplies the depots and is never planned for. */
export const PLANT_DEPOT = 'PM01'

/** What all its screens have: a line, its products, and zones. Each adds its own fields. */
export const DispatchFilter = (LOB?: string) => ({ ...productChain(LOB), Zone: zoneToTerritory().Zone })

export type DispatchField = keyof ReturnType<typeof DispatchFilter>

export const zoneToTerritory = () =>
  locationFields({
    idPrefix: 'SalesPerformanceSelect',
    opensAt: { ...OWN_LEVEL, Zone: 'State' },
    widensFor: ['All', 'State', 'Region', 'Territory'],
  })

export const depotField = (): ListField<'Zone' | 'lob'> => ({
  id: 'SalesPerformanceSelectDepot',
  label: 'Depot',
  kind: 'multiple',
  follows: ['Zone', 'lob'],
  empty: 'No depot serves this line here',
  async offer({ Zone, lob: [line = ''] }) {
    const places = await (Zone.length ? findLocations('Territory', 'Zone', Zone) : findLocations('Territory'))
    const depots = await findAllDepotByTerritoryLOB(
      places.map(({ T_Id }) => T_Id),
      line,
    )
    return choicesOf(depots, 'D_Id', 'D_Title').filter(({ key }) => key !== PLANT_DEPOT)
  },
})

/** A service may name its weeks otherwise: those `shown` are offered beside the usual ones. */
export function weekField(shown = 'NA'): ListField {
  const usual = WEEKS.map(({ title, days }) => ({ key: days, text: `${title} | ${days}` }))
  const others = shown.split(',').filter((week) => week !== 'NA' && !usual.some(({ key }) => key === week))
  return {
    id: 'SalesPerformanceSelectWeek',
    label: 'Week',
    kind: 'multiple',
    offer: () => [...usual, ...textChoices(others)],
  }
}
