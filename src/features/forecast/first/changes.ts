// The two things that a territory sends: entries, and its submit.
import { showDone } from '@/core/feedback'
import { textOr } from '@/core/text'
import { userData } from '@/core/user'
import type { PlanKey, Unit } from '../contract'
import type { Percentages, Planned, SkuDetail } from './contract'
import { scaledTotals } from './figures'
import { getSubmitForecast } from './ForecastDao'
import { copyOf } from './onDevice'
import { quantitiesOf, sentSkuOf } from './records'

/** A SKU without a quantity leaves the plan. */
export async function saveEntries(key: PlanKey, plan: Planned, details: SkuDetail[], Conversion: Unit) {
  const { DEVICE_UID, Employee_Code } = userData.value
  const { Request_Code, N_PCT, NN_PCT } = plan
  const { Territory_Code, Month, Year } = key
  const reply = await getSubmitForecast({
    ...{ Save_Type: 'UPDATE', Conversion, Request_Code, DEVICE_UID, Territory_Code },
    ...{ Requester: Employee_Code, Employee_Code, Month, Year, N_PCT, NN_PCT },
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
    Employee_Code,
    C_Total_Forecast_NRV: plan.C_Total_Forecast_NRV,
    ...scaledTotals(plan, percentages),
    Month,
    Year,
    Planned_Material_Data: quantitiesOf(plan),
  })
  void showDone(textOr(reply.Data, 'Submitted successfully.'))
}
