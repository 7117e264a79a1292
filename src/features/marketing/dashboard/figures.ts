import { computed, proxyRefs, shallowRef } from 'vue'
import { ArrayToCommaSep } from '@/core/lists'
import { useLoader } from '@/core/loader'
import { onRouteMatched } from '@/core/navigation'
import type { Level } from '@/core/roles'
import type { Route } from '@/core/route'
import { userData, userLevel, userScope, type LocationScope } from '@/core/user'
import { areaText } from '@/filters/scope'

/** His lines of business, and his places at his own level. */
export function defaultScope(): LocationScope {
  const { LOB, Zone, Region, Territory } = userScope()
  const own: Record<Level, Partial<LocationScope>> = {
    All: { Zone },
    Zone: { Zone },
    State: {},
    Region: { Region },
    Territory: { Territory: ArrayToCommaSep(userData.value.MktTerritory, 'Id', 'NA') },
    Depot: { Territory },
  }
  const level = userLevel()
  return { LOB, Zone: 'NA', State: 'NA', Region: 'NA', Territory: 'NA', ...(level && own[level]) }
}

/** Figures that are read at each visit, as they count what the user enters in between. The chosen scope stays. */
export function useFigures<Args, Figures>(
  route: Route<Args>,
  read: (scope: LocationScope) => Promise<Figures>,
) {
  const { data, state, load, clear } = useLoader(read)
  const scope = shallowRef(defaultScope())
  const reload = () => load(scope.value)

  onRouteMatched(route, reload)

  function narrow(chosen: LocationScope) {
    scope.value = chosen
    clear()
  }

  return proxyRefs({ data, state, reload, narrow, area: computed(() => data.value && areaText(scope.value)) })
}
