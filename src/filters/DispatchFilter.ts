import { choicesOf } from '@/ui/fields/choice'
import type { FilterField, ListField } from './description'
import { locationFields, monthPair, OWN_LEVEL, productChain, type PeriodRequest } from './fields'
import { findAllDepotByTerritoryLOB, findLocations } from './FilterDao'
import { WEEKS } from './weeks'

/** The plant, which supplies the depots and is never planned for. */
export const PLANT_DEPOT = 'PM01'

const depotField = (): ListField<'Zone' | 'lob'> => ({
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

const weekField = (): ListField => ({
  id: 'SalesPerformanceSelectWeek',
  label: 'Week',
  kind: 'multiple',
  offer: () => WEEKS.map(({ title, days }) => ({ key: days, text: `${title} | ${days}` })),
})

/** The fields that each flag adds to line, category, products and zones. */
interface FieldsByFlag {
  territory: 'State' | 'Region' | 'Territory'
  Depot: 'Depot'
  periods: 'startDate' | 'endDate'
  weekSelect: 'Week'
}

export type DispatchFlag = keyof FieldsByFlag

export type DispatchField<Flag extends DispatchFlag> =
  'lob' | 'productCategory' | 'products' | 'Zone' | FieldsByFlag[Flag]

type RequestFor<Flag> = { LOB?: string } & ('periods' extends Flag ? PeriodRequest : unknown)

/** `useFilter(() => DispatchFilter(request, ['periods', 'Depot']))` */
export function DispatchFilter<Flag extends DispatchFlag>(request: RequestFor<NoInfer<Flag>>, flags: Flag[]) {
  const has = (flag: DispatchFlag) => flags.some((given) => given === flag)
  const { Zone, ...lowerLevels } = locationFields({
    idPrefix: 'SalesPerformanceSelect',
    opensAt: { ...OWN_LEVEL, Zone: 'State' },
    widensFor: ['All', 'State', 'Region', 'Territory'],
  })
  return {
    ...productChain(request.LOB),
    Zone,
    ...(has('territory') && lowerLevels),
    ...(has('Depot') && { Depot: depotField() }),
    ...(has('periods') && monthPair(request as PeriodRequest)),
    ...(has('weekSelect') && { Week: weekField() }),
  } as Record<DispatchField<Flag>, FilterField<DispatchField<Flag>>>
}
