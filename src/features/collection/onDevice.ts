// The territory plans on the device: downloaded, or saved there and not yet sent.
import { Config } from '@/core/Config'
import { whileBusy } from '@/core/feedback'
import { callLocalDB, saveDownload, saveOutbound, type Row } from '@/core/localDB'
import { roleMapping } from '@/core/roles'
import { placeName } from '@/core/user'
import { deviceCopyOf, type DeviceCopy, type PlanOnDevice } from '@/planning/whichPlan'
import type { CollectionPlan, CollectionPlanRecord, PlanChange } from './contract'
import { monthYearOf } from './months'
import * as Queries from './queries'

type PlanRow = Row<'CollectionMaster'>

export interface CollectionCopy extends DeviceCopy {
  TEMP_REQUEST_CODE: string
  type: 'SAVE' | 'SUBMIT'
}

/** `copy` is absent from a plan that the service gave. */
export type ShownPlan = CollectionPlan & { copy?: CollectionCopy }

export const plansOnDevice = (role: string) =>
  Config.isApp && (roleMapping[role] === 'Territory' || roleMapping[role] === 'Region')

function storedPlan(row: PlanRow): Required<ShownPlan> {
  const record: CollectionPlanRecord = JSON.parse(row.Collection_JSON)
  const copy = deviceCopyOf(row)
  return {
    TerritoryDetailsById: record,
    // A refused submit is no submit: it can be corrected, or replaced by a download.
    OverallStatus: copy.stage === 'refused' ? '1' : (record.OverallStatus ?? '0'),
    copy: {
      ...copy,
      TEMP_REQUEST_CODE: row.TEMP_REQUEST_CODE,
      type: row.Submit_Type === 'SUBMIT' ? 'SUBMIT' : 'SAVE',
    },
  }
}

export async function checkOfflineData(territory: string, monthYear: string) {
  const { Data } = await whileBusy(() => callLocalDB<PlanRow>(Queries.getUnsentPlan(territory, monthYear)))
  return Data[0] && storedPlan(Data[0])
}

export async function getDevicePlans(): Promise<PlanOnDevice[]> {
  if (!Config.isApp) return []
  const { Data } = await callLocalDB<PlanRow>(Queries.getUnsentPlans())
  return Data.map((row) => {
    const { TerritoryDetailsById: plan, copy } = storedPlan(row)
    const { collectionMonth: Month, collectionYear: Year } = plan
    const Territory_Name = plan.areaName || placeName(row.Territory_Code)
    return { Territory_Code: row.Territory_Code, Territory_Name, Month, Year, copy }
  })
}

export function storeDownload(
  Territory_Code: string,
  { TerritoryDetailsById, OverallStatus }: CollectionPlan,
) {
  const Month_Year = monthYearOf(TerritoryDetailsById.collectionMonth, TerritoryDetailsById.collectionYear)
  const row = {
    Territory_Code,
    Month_Year,
    Collection_JSON: { ...TerritoryDetailsById, OverallStatus },
    Submit_Type: String(OverallStatus) === '2' ? 'SUBMIT' : 'SAVE',
  }
  return whileBusy(() =>
    saveDownload('CollectionMaster', [row], Queries.isPlanOf(Territory_Code, Month_Year)),
  )
}

/** Always under a new code: under the old one the service would repeat its first answer and drop the change. */
export const storeChange = (change: PlanChange) =>
  whileBusy(async () => {
    const Month_Year = monthYearOf(change.collectionMonth, change.collectionYear)
    const earlier = await checkOfflineData(change.areaCode, Month_Year)
    const row = {
      Territory_Code: change.areaCode,
      Month_Year,
      Collection_JSON: { ...change, OverallStatus: change.type === 'SAVE' ? '1' : '2' },
      Submit_Type: change.type,
    }
    await saveOutbound('CollectionMaster', () => row, earlier?.copy.TEMP_REQUEST_CODE)
  })
