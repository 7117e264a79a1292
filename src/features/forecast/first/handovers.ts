import { errand, handover } from '@/core/handover'
import type { Figure } from '@/core/money'
import type { Titled } from '@/core/userRecord'
import type { PlanKey } from '../contract'
import type { EditSelection, Planned } from './contract'

/** The role that the user acts in and, once he has pressed one, the task. */
export const userRoleModel = handover<{
  userRole: string
  Locations: Titled[]
  userLocation_Code?: string
  userLocation_Type?: string
  Current_Month?: string
  Current_Year?: string
}>()

/** The plan opens with one of these two: a territory's task, or a month whose territory is still to be chosen. */
export const forecastApprovalTerritoryCode =
  handover<
    [{ Location_Code: string; Month: string; Year: string; From: Figure; To: Figure; Error?: string }]
  >()
export const AllowForecastModel = handover<{ isAllowToForecast: true; Month: string; Year: string }>()

/** The entry screen opens with one of these two; whoever sets one clears the other. */
export const ForecastMaterials = handover<
  PlanKey & { Current_Month: string; Current_Year: string; Selected_SKU: { Material_Code: string }[] }
>()
export const ForecastEditMaterials = handover<EditSelection>()

/** The plan from which the entry screen was opened, for its rights. */
export const enteredPlan = handover<Planned>()

/** From the entry screen back to the plan. */
export const savedEntry = errand<true>()
