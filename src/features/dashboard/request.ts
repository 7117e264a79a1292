import type { Level } from '@/core/roles'
import { userData, userLevel, userScope, type LocationScope } from '@/core/user'
import type { DashboardRequest } from './contract'

const ASKED_BY: Record<Level, keyof LocationScope> = {
  All: 'Zone',
  Zone: 'Zone',
  State: 'State',
  Region: 'Region',
  Territory: 'Territory',
  Depot: 'Territory',
}

export const requestFor = (scope: LocationScope): DashboardRequest => ({
  ...scope,
  Employee_Role: userData.value.Role,
})

/** All of the user's lines, and his places at his own level. */
export function ownRequest(): DashboardRequest {
  const own = userScope()
  const level = userLevel()
  const scope = { LOB: own.LOB, Zone: 'NA', State: 'NA', Region: 'NA', Territory: 'NA' }
  if (level) scope[ASKED_BY[level]] = own[ASKED_BY[level]]
  return requestFor(scope)
}
