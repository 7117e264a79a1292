import { showToast } from '@/core/feedback'
import type { HeatMapRequest } from './contract'

export function announceCategory({
  Product_Type,
  Product_Category_Name,
}: Pick<HeatMapRequest, 'Product_Type' | 'Product_Category_Name'>) {
  if (Product_Type === 'SKU') showToast(`Selected category is : ${Product_Category_Name}`, 5000)
}
