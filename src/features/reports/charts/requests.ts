import { userData, userScope, type LocationScope } from '@/core/user'
import { territoriesOf } from '@/filters/FilterDao'
import type { PerformanceRequest, ReportScope } from '../contract'
import { ownScale } from '../ownScale'

type AreaSelection = Omit<LocationScope, 'LOB'> & { lob: string }

export const WHOLE_YEAR = { FromMonth: 4, ToMonth: 3 }

export function ownScope(): ReportScope {
  const { LOB, Territory } = userScope()
  return { LOB, TerritoryCode: Territory, Divider: ownScale().val }
}

export const ownYear = (): PerformanceRequest => ({
  ...ownScope(),
  ...WHOLE_YEAR,
  Employee_Role: userData.value.Role,
})

export const chosenScope = async (selection: AreaSelection): Promise<ReportScope> => ({
  ...ownScope(),
  LOB: selection.lob,
  TerritoryCode: await territoriesOf(selection),
})

export const chosenPeriod = async (
  selection: AreaSelection & Record<'startDate' | 'endDate', string>,
): Promise<PerformanceRequest> => ({
  ...ownYear(),
  ...(await chosenScope(selection)),
  FromMonth: Number(selection.startDate),
  ToMonth: Number(selection.endDate),
})
