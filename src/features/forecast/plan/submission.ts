import { leadingNumber } from '@/core/money'
import type { PlannedProducts, PlannedSkus } from '../contract'
import { plannedSkus } from '../copy/records'
import { isSet } from '../figures'

/** What the submit dialog says. It counts in the replies, whatever the tabs show of them. */
export function balanceOf(products: PlannedProducts, skus: PlannedSkus) {
  const planned = plannedSkus(skus)
  const withSkus = new Set(planned.map((line) => line.Product_Code))
  const plannedProducts = products.Product_Details.filter((line) => isSet(line.Is_Forecasted))
  const Total_Material = plannedProducts.length
  const Planned_Material = plannedProducts.filter((line) => withSkus.has(line.Product_Code)).length
  const Planned_RPR_Material = planned.filter((line) => isSet(line.NIs_RPR)).length
  // A total that is no number completes nothing.
  const Balance_Pending_RPR = leadingNumber(skus.Total_RPR_Material) - Planned_RPR_Material
  const isComplete = Balance_Pending_RPR === 0
  return {
    headingText: `FC for ${skus.NMonth}`,
    Total_RPR_Material: skus.Total_RPR_Material,
    Planned_RPR_Material,
    Balance_Pending_RPR,
    Total_Material,
    Planned_Material,
    Balance_Pending_Total: Total_Material - Planned_Material,
    isComplete,
    Message: `You have ${isComplete ? '' : 'not yet '}forecasted all SKU's as per above information. Confirm to proceed.`,
  }
}

export type Balance = ReturnType<typeof balanceOf>
