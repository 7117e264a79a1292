import { appyUnique } from '@/core/lists'
import type { AddedBrand, BrandRow, CarriedBrand } from './contract'

/** What the brand dialog ends with: one brand more, or all that the retailer carries. */
export type BrandChoice = { added: CarriedBrand } | { applied: CarriedBrand[] }

/** Its ids are texts, however the service wrote them. */
export const carriedOf = (row: BrandRow): CarriedBrand => ({
  Brand_Id: String(row.Brand_Id),
  Brand_Name: row.Brand_Name,
  Company_Id: String(row.Company_Id ?? row.Competitor_Id),
  Company_Name: row.Company_Name,
})

const addedOf = ({ Company_Id, ...named }: CarriedBrand, dataIndex: number): AddedBrand => ({
  ...named,
  Competitor_Id: Company_Id,
  dataIndex,
})

export const rowOfBrand = (rows: readonly BrandRow[], { Brand_Id }: BrandRow) =>
  rows.find((row) => String(row.Brand_Id) === String(Brand_Id))

/** Each brand once; a row that was there stays as it was. Applying nothing changes nothing. */
export function rowsAfter(
  rows: BrandRow[],
  choice: BrandChoice,
  { dataIndex, isUpdate }: { dataIndex: number; isUpdate: boolean },
): BrandRow[] {
  if ('added' in choice)
    return rowOfBrand(rows, choice.added) ? rows : [...rows, addedOf(choice.added, dataIndex)]
  if (!choice.applied.length) return rows
  return appyUnique(choice.applied, 'Brand_Id').map(
    (brand) => rowOfBrand(rows, brand) ?? (isUpdate ? brand : addedOf(brand, dataIndex)),
  )
}
