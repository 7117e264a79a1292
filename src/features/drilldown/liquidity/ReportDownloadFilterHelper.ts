import { userData, userLevel } from '@/core/user'
import type { FilterDescription, ListField } from '@/filters/description'
import { lobField } from '@/filters/fields'
import { findLocationChoices } from '@/filters/FilterDao'
import { choicesOf } from '@/ui/fields/choice'

const allReportFormatData = [
  { Id: 'Product', Title: 'By product' },
  { Id: 'Customer', Title: 'By customer' },
]

type Place = 'Zone' | 'Region' | 'Territory'

const own = (list: Place) => choicesOf(userData.value[list], 'Id', 'Title')

const placeField = (label: Place, rest: Partial<ListField<Place>>): ListField<Place> => ({
  id: `SalesPerformanceSelect${label}1`,
  label,
  kind: 'multiple',
  offer: () => [],
  ...rest,
})

/** "All" stands for itself followed by every zone. No region lies under that key. */
async function allAndZones() {
  const zones = await findLocationChoices('Zone')
  return [{ key: ['All', ...zones.map(({ key }) => key)].join(), text: 'All' }, ...zones]
}

const underChosen = (level: Place, parent: Place): Partial<ListField<Place>> => ({
  follows: [parent],
  empty: `Choose a ${parent.toLowerCase()} first`,
  offer: (chosen) => (chosen[parent].length ? findLocationChoices(level, parent, chosen[parent]) : []),
})

const underOwn = (level: Place, parent: Place): Partial<ListField<Place>> => ({
  widens: userLevel() === level,
  offer: () =>
    findLocationChoices(
      level,
      parent,
      own(parent).map(({ key }) => key),
    ),
})

function placesByLevel(): Record<Place, Partial<ListField<Place>>> {
  const ownZones = { kind: 'fixed', offer: () => own('Zone') } as const
  const Territory = underChosen('Territory', 'Region')
  switch (userLevel()) {
    case 'All':
    case 'Zone':
      return {
        Zone: { kind: 'single', offer: allAndZones },
        Region: underChosen('Region', 'Zone'),
        Territory,
      }
    case 'State':
    case 'Region':
      return { Zone: ownZones, Region: underOwn('Region', 'Zone'), Territory }
    case 'Depot':
    case 'Territory':
      return {
        Zone: ownZones,
        Region: { kind: 'fixed', offer: () => own('Region') },
        Territory: underOwn('Territory', 'Region'),
      }
    default:
      return { Zone: {}, Region: {}, Territory: {} }
  }
}

export const ReportDownloadFilterHelper: FilterDescription<Place | 'lob' | 'reportFormat'> = () => {
  const { Zone, Region, Territory } = placesByLevel()
  return {
    lob: lobField('SalesPerformanceSelectLOB1', 'multiple'),
    // Before the places, so that it is there while they are still being read.
    reportFormat: {
      id: 'SalesReportFormat',
      label: 'Report Format',
      kind: 'single',
      offer: () => choicesOf(allReportFormatData, 'Id', 'Title'),
    },
    Zone: placeField('Zone', Zone),
    Region: placeField('Region', Region),
    Territory: placeField('Territory', Territory),
  }
}
