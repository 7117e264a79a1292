import { Config } from '@/core/Config'
import { goOn } from '@/core/failures'
import { callLocalDB } from '@/core/localDB'
import type { Sku } from './contract'
import * as Queries from './queries'

interface MaterialRow {
  Material_Code: string
  Material_Name?: string | null
}

/**
 * Fills in the names that the service has left out, as far as the device knows them: one look for all the rows.
 * Without one, the screens show the code.
 */
export async function nameMaterials(rows: readonly MaterialRow[]) {
  const nameless = rows.filter(({ Material_Code, Material_Name }) => Material_Code && !Material_Name)
  if (!nameless.length || !Config.isApp) return
  const codes = [...new Set(nameless.map(({ Material_Code }) => String(Material_Code)))]
  const known = await callLocalDB<Sku>(Queries.getMaterialNames(codes), () => {}).catch(goOn)
  const names = new Map(known?.Data.map((sku) => [String(sku.Material_Code), sku.Material_Name]))
  for (const row of nameless) row.Material_Name = names.get(String(row.Material_Code)) ?? row.Material_Code
}
