// The two things that a territory sends: entries, and its submit.
import { showDone } from '@/core/feedback'
import { textOr } from '@/core/text'
import { userData } from '@/core/user'
import type { PlanKey, Unit } from '../contract'
import type { Percentages, Planned, SkuDetail } from './contract'
import { scaledTotals } from './figures'
import { getPlannedMaterialData, getSubmitForecast } from './ForecastDao'
import { START_VIEW } from './menus'
import { copyOf } from './onDevice'
import { quantitiesOf, sentSkuOf } from './records'

/** The plan as it is now, in kilograms or litres. */
export const readPlan = ({ Territory_Code, Month, Year }: PlanKey) =>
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

/** A SKU without a quantity leaves the plan. */
export async function saveEntries(key: PlanKey, details: SkuDetail[], Conversion: Unit) {
  // The percentages go along, and may have been submitted since the plan was opened.
  const { Request_Code, N_PCT, NN_PCT } = await readPlan(key)
  const { DEVICE_UID, Employee_Code } = userData.value
  const reply = await getSubmitForecast({
    Save_Type: 'UPDATE',
    Conversion,
    Request_Code,
    DEVICE_UID,
    Territory_Code: key.Territory_Code,
    Requester: Employee_Code,
    Employee_Code,
    Month: key.Month,
    Year: key.Year,
    N_PCT,
    NN_PCT,
    Material_Data: details.map(sentSkuOf),
  })
  // A save on the device has told of itself.
  if (!copyOf(key)) void showDone(textOr(reply.Data, 'Saved successfully.'))
}

/** `plan` lists SKUs in kilograms or litres: the request names no unit. */
export async function submitPlan({ Month, Year }: PlanKey, plan: Planned, percentages: Percentages) {
  const { DEVICE_UID, Employee_Code } = userData.value
  const reply = await getSubmitForecast({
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
  void showDone(textOr(reply.Data, 'Submitted successfully.'))
}
