import { choicesOf, type Choice } from '@/ui/fields/choice'
import type { Chosen, FilterDescription, FilterField, ListField } from './description'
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
function beginningOf(hasFixedZones: boolean, most?: number) {
  let startsChosen = hasFixedZones
  let isLocked = false
  return (offered: string[]) => {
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

const NO_DEPOT: Choice = { key: '', text: '' }

/**
 * Any number of depots; `allDepot` holds every one that is listed. It is empty where the line has none there, and "NA"
 * only until the list has come.
 */
const Depot: FilterDescription<Above | 'Depot' | 'allDepot'> = () => ({
  ...fieldsWith({ id: 'StockCheckFilterSelectDepot', kind: 'multiple' }),
  allDepot: {
    ...DEPOTS,
    id: 'allDepot',
    kind: 'fixed',
    isHidden: true,
    async offer(chosen) {
      const depots = await depotsOf(chosen)
      return depots.length ? depots : [NO_DEPOT]
    },
  },
})

export interface ShownDepots {
  /** Empty for the first line. */
  lob: string
  /** As one choice, with their codes joined by commas. */
  depots: Choice
}

const isJoined = (key: string) => key.includes(',')

/**
 * One depot, or all those of the user's `own` as one entry. What the screen shows is chosen until the user changes the
 * line or the zones. Beside it stand the line's depots. The only one stays out where an entry holds it: it would unlock
 * a seller's field, and empty its later lists.
 */
function DepotSingle(shown?: ShownDepots, own?: Choice): Record<Above | 'Depot', FilterField<Above>> {
  const { lob, Zone, Depot } = fieldsWith({
    id: 'StockCheckFilterSelectDepotSingle',
    kind: 'optional',
    emptyIsNone: true,
  })
  const above = { lob: { ...lob, start: shown && [shown.lob] }, Zone }
  const joined = own && isJoined(own.key) ? [own] : []
  const onShow = shown?.depots.key ? [shown.depots] : []
  const first = [...onShow, ...joined.filter(({ key }) => key !== shown?.depots.key)]
  if (!first.length) return { ...above, Depot }
  return {
    ...above,
    Depot: {
      ...Depot,
      async offer(chosen, changed) {
        const listed = await depotsOf(chosen)
        const hasSeveral = listed.length > 1
        if (changed) return hasSeveral ? [...listed, ...joined] : listed
        const known = first.flatMap(({ key }) => (hasSeveral ? key : key.split(',')))
        return [...first, ...listed.filter(({ key }) => !known.includes(key))]
      },
      begin(offered, changed) {
        if (changed) return Depot.begin(offered)
        const single = offered.filter((key) => !isJoined(key))
        const { chosen, isLocked } = Depot.begin(single.length ? single : offered)
        return {
          chosen: onShow.length ? onShow.map(({ key }) => key) : chosen,
          isLocked: isLocked && offered.length === 1,
        }
      },
    },
  }
}

export const StockCheckFilterHelper = { Depot, DepotSingle }
