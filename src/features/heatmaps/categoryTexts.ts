import { showToast } from '@/core/feedback'
import { inOneLine } from '@/core/text'
import type { HeatMapRequest } from './contract'

type Shown = Pick<HeatMapRequest, 'Product_Type' | 'Product_Category_Name'>

/** A legend's caption. The category of SKUs stands in its menu. */
export const withCategory = (caption: string, { Product_Type, Product_Category_Name }: Shown) =>
  inOneLine(caption, Product_Type !== 'SKU' && Product_Category_Name)

export function announceCategory({ Product_Type, Product_Category_Name }: Shown) {
  if (Product_Type === 'SKU') showToast(`Selected category is : ${Product_Category_Name}`, 5000)
}
