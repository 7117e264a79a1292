import { serviceClient } from '@/core/service'
import type { TerritoryService, TerritoryUpdate } from './contract'

const { read, write } = serviceClient<TerritoryService>()

export async function getTerritoryDetail(Territory_Code: string) {
  const { Data } = await read(
    'Territory/GetTerritoryDetails',
    { Territory_Code },
    // Taken for empty, a missing list would be saved as such.
    { IdDetails: {}, KharrifDetails: 'rows', RabiDetails: 'rows' },
  )
  return Data
}

export const territoryUpdate = (update: TerritoryUpdate) => write('Territory/UpdateTerritoryDetails', update)
