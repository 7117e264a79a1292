import { choicesOf } from '@/ui/fields/choice'
import type { Chosen, FilterDescription, ListField } from './description'
import { lobField, locationFields, OWN_LEVEL } from './fields'
import { findAllDepotByTerritoryLOB, findLocations } from './FilterDao'

type Above = 'lob' | 'Zone'

async function depotsOf({ lob: [lob = ''], Zone }: Chosen<Above>) {
  if (!Zone.length) return []
  const territories = (await findLocations('Territory', 'Zone', Zone)).map(({ T_Id }) => T_Id)
  return choicesOf(await findAllDepotByTerritoryLOB(territories, lob), 'D_Id', 'D_Title')
}

const DEPOTS = { label: 'Depot', follows: ['lob', 'Zone'], offer: depotsOf } satisfies Partial<
  ListField<Above>
>

/**
 * Under fixed zones the first list starts chosen. If it holds one depot it is locked for good, and so every
 * later list has to start chosen too. Any other list starts with nothing.
 */
function beginningOf(hasFixedZones: boolean, most?: number): ListField['begin'] {
  let startsChosen = hasFixedZones
  let isLocked = false
  return (offered) => {
    const chosen = startsChosen ? offered.slice(0, most) : []
    isLocked ||= startsChosen && offered.length === 1
    startsChosen = isLocked
    return { chosen, isLocked }
  }
}

function fieldsWith(depot: Pick<ListField, 'id' | 'kind' | 'emptyIsNone'>) {
  const { Zone } = locationFields({ idPrefix: 'StockCheckFilterSelect', opensAt: OWN_LEVEL, widensFor: [] })
  const hasFixedZones = Zone.kind === 'fixed'
  return {
    lob: { ...lobField('StockCheckFilterSelectLOB', 'single'), emptyIsNone: true },
    Zone,
    Depot: {
      ...DEPOTS,
      ...depot,
      begin: beginningOf(hasFixedZones, depot.kind === 'multiple' ? undefined : 1),
      empty: hasFixedZones ? undefined : 'Choose a zone first',
    },
  }
}

/** Any number of depots; `allDepot` holds every one that is listed. */
const Depot: FilterDescription<Above | 'Depot' | 'allDepot'> = () => ({
  ...fieldsWith({ id: 'StockCheckFilterSelectDepot', kind: 'multiple' }),
  allDepot: { ...DEPOTS, id: 'allDepot', kind: 'fixed', isHidden: true },
})

const DepotSingle: FilterDescription<Above | 'Depot'> = () =>
  fieldsWith({ id: 'StockCheckFilterSelectDepotSingle', kind: 'optional', emptyIsNone: true })

/** One line of business, zones, and their depots for that line. */
export const StockCheckFilterHelper = { Depot, DepotSingle }
