import { fillNames } from '@/core/missingNames'
import * as Queries from './queries'

interface MaterialRow {
  Material_Code?: string | null
  Material_Name?: string | null
}

interface ProductRow {
  Product_Code?: string | null
  Product_Name?: string | null
}

/** Nobody may know the name, as on a device without the product's data. */
export const materialText = ({ Material_Name, Material_Code }: MaterialRow) =>
  Material_Name || Material_Code || '–'

export const nameMaterials = (rows: readonly MaterialRow[]) =>
  fillNames(rows, ['Material_Code', 'Material_Name'], Queries.getMaterialNames)

export const nameProducts = (rows: readonly ProductRow[]) =>
  fillNames(rows, ['Product_Code', 'Product_Name'], Queries.getProductNames)
