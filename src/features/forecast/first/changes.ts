// The two things that a territory sends: entries, and its submit.
import { showDone } from '@/core/feedback'
import { userData } from '@/core/user'
import { isPlanner } from '@/planning/acting'
import { weigh } from '@/planning/whichPlan'
import type { Obstacle } from '@/ui/page/holdBack'
import type { PlanKey, Unit } from '../contract'
import { PLANNED_BY } from '../status'
import type { Percentages, Planned, SkuDetail } from './contract'
import { scaledTotals } from './figures'
import { getPlannedMaterialData, getSubmitForecast } from './ForecastDao'
import { START_VIEW } from './menus'
import { copyOf } from './onDevice'
import { quantitiesOf, sentSkuOf } from './records'
import { FLAG, allowEntrySubmit } from './rights'

/** The plan as it is now, in kilograms or litres. */
export const readPlan = ({ Territory_Code, Month, Year }: PlanKey): Promise<Planned> =>
  getPlannedMaterialData({
    Territory_Code,
    Month,
    Year,
    Type: 'GETPLANNED',
    Employee_Code: userData.value.Employee_Code,
    ...START_VIEW,
    From: 0,
    To: 0,
  })

/** Why the user can enter no SKUs in the plan, if so. His other rights in it follow a rule of their own. */
export function whyNoEntry(role: string, plan: Planned): Obstacle {
  if (!isPlanner(role)) return PLANNED_BY
  const copy = copyOf(plan)
  if (copy && !weigh(copy).mayChange)
    return 'This forecast was sent, with no answer yet. Send your requests again to settle it.'
  if (allowEntrySubmit(role, plan)) return false
  return [FLAG.submitted, FLAG.approved].includes(Number(plan.Overall_Status_Flag))
    ? 'This forecast is submitted, and can no longer be changed.'
    : 'This forecast takes no SKUs from you at present.'
}

/** A SKU without a quantity leaves the plan. The percentages of the `plan` go along. */
export function saveEntries(plan: Planned, details: SkuDetail[], Conversion: Unit) {
  const { Request_Code, Territory_Code, Month, Year, N_PCT, NN_PCT } = plan
  const { DEVICE_UID, Employee_Code } = userData.value
  return getSubmitForecast({
    Save_Type: 'UPDATE',
    Conversion,
    Request_Code,
    DEVICE_UID,
    Territory_Code,
    Requester: Employee_Code,
    Employee_Code,
    Month,
    Year,
    N_PCT,
    NN_PCT,
    Material_Data: details.map(sentSkuOf),
  })
}

/** `note` tells what else the user must know. */
export const showSaved = (note = '') => void showDone(`The forecast has been saved.${note}`)

/** `plan` lists SKUs in kilograms or litres: the request names no unit. */
export function submitPlan({ Month, Year }: PlanKey, plan: Planned, percentages: Percentages) {
  const { DEVICE_UID, Employee_Code } = userData.value
  return getSubmitForecast({
    DEVICE_UID,
    Save_Type: 'SUBMIT',
    Territory_Code: plan.Territory_Code,
    ...percentages,
    Request_Code: plan.Request_Code,
    Saving_Code: plan.Saving_Code,
    Employee_Code,
    C_Total_Forecast_NRV: plan.C_Total_Forecast_NRV,
    ...scaledTotals(plan, percentages),
    Month,
    Year,
    Planned_Material_Data: quantitiesOf(plan),
  })
}
