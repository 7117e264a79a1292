import { sql } from '@/core/localDB'

/** The product groups, whatever their line of business. */
export const getAllProductCategoryFilter = () =>
  sql`SELECT DISTINCT PG_Code, PG_Name FROM ProductMaster ORDER BY PG_Code`

export const getSKUByProduct = (product: string) =>
  sql`SELECT Material_Code, Material_Name FROM ProductMaster WHERE Product_Code = ${product} ORDER BY Material_Code`

export const getMaterialNames = (materials: readonly string[]) =>
  sql`SELECT DISTINCT Material_Code AS Code, Material_Name AS Name FROM ProductMaster WHERE Material_Code IN (${materials})`

export const getProductNames = (products: readonly string[]) =>
  sql`SELECT DISTINCT Product_Code AS Code, Product_Name AS Name FROM ProductMaster WHERE Product_Code IN (${products})`
