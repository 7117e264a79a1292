// Where a press leads in the first version.
import { navTo } from '@/core/navigation'
import { placeName } from '@/core/user'
import { getLocationType } from '@/planning/acting'
import type { PlanList, PlanLocationRow } from '../contract'
import {
  CollectionFirstAction,
  CollectionPlanView,
  CollectionTerritoryPlanSubmit,
  CollectionTerritoryPlanUpdate,
  CollectionTerritoryPlanView,
} from '../routes'

export interface NamedArea {
  areaCode: string
  name: string
}

const SELLER_SCREENS = {
  PENDING: CollectionTerritoryPlanSubmit,
  PROCESS: CollectionTerritoryPlanView,
  COMPLETE: CollectionTerritoryPlanView,
  REJECT: CollectionTerritoryPlanUpdate,
}

export function openOwnArea(list: PlanList, role: string, area: NamedArea) {
  if (getLocationType(role) === 'Territory') {
    const screen = role === 'TI' ? SELLER_SCREENS[list] : CollectionTerritoryPlanView
    return navTo(screen, { ...area, screen: 'TI' })
  }
  if (list === 'PENDING' || list === 'REJECT') return navTo(CollectionFirstAction, area)
  return navTo(CollectionPlanView, { ...area, screenFlow: 'viewFlow' })
}

/** The screen of a territory's row on the view screen; none for a role that only drills on. */
export function territoryScreenOf(screenFlow: string, role: string) {
  if (screenFlow === 'viewFlow' || ['ZM', 'DS', 'MD'].includes(role)) return CollectionTerritoryPlanView
  return role === 'RSM' || role === 'TI' ? CollectionTerritoryPlanUpdate : undefined
}

/** A row without a plan leads nowhere. */
export const hasPlan = ({ totalCollection }: PlanLocationRow) => totalCollection !== '-'

/** `territoryScreen` is given where the rows are territories. */
export async function openRow(
  row: PlanLocationRow,
  screenFlow: string,
  territoryScreen?: typeof CollectionTerritoryPlanView,
) {
  const area = { areaCode: row.areaCode, name: row.areaName || placeName(row.areaCode) }
  if (territoryScreen) await navTo(territoryScreen, { ...area, screen: 'TI' })
  else await navTo(CollectionPlanView, { ...area, screenFlow })
}

const LEVELS_ABOVE: Record<string, string | undefined> = { TI: 'RSM', RSM: 'ZM', ZM: 'DS' }

export const ShowConsolePlan = (area: NamedArea, screenType: string) =>
  navTo(CollectionTerritoryPlanView, { ...area, screen: LEVELS_ABOVE[screenType] ?? 'TI' })
