// One copy a territory, whatever its month, and a waiting request for each change to it.
import { shallowReactive } from 'vue'
import { Config } from '@/core/Config'
import { Handled, stopWith } from '@/core/failures'
import { showAlert, whileBusy } from '@/core/feedback'
import { callLocalDB, callLocalDBDelete, callLocalDBInsert, saveOutbound, type Row } from '@/core/localDB'
import { userData } from '@/core/user'
import { tellDeleteFailure } from '../copy/onDevice'
import { NOTHING_PLANNED } from '../figures'
import type { FirstRecords, ForecastChange, Planned } from './contract'
import * as Queries from './queries'
import { SUBMIT_TYPE, getOutboundRequestData, submitted, withEntries, withPercentages } from './records'

const OfflineData = shallowReactive(new Map<string, FirstRecords>())

/** The copy that answers for the territory, connected or not. `checkOfflineData` loads it. */
export const copyOf = ({ Territory_Code }: { Territory_Code: string }) =>
  Config.isApp ? OfflineData.get(Territory_Code) : undefined

export const checkOfflineData = (territory: string) =>
  whileBusy(async () => {
    if (!Config.isApp) return
    const [row] = (await callLocalDB<Row<'FirstForecastCopy'>>(Queries.getFirstCopy(territory))).Data
    if (!row) return void OfflineData.delete(territory)
    OfflineData.set(territory, {
      UnplannedProductList: JSON.parse(row.UnplannedProductList),
      MaterialDetail: JSON.parse(row.MaterialDetail),
      PlannedMaterial: JSON.parse(row.PlannedMaterial),
    })
  })

/** The territory's changes that the service hasn't accepted yet. */
export const checkOutboundData = (territory: string) =>
  whileBusy(
    async () => (await callLocalDB<Row<'ForecastOutboundMaster'>>(Queries.getUnsentChanges(territory))).Data,
  )

export async function getCopiedPlans(): Promise<Planned[]> {
  if (!Config.isApp) return []
  const { Data } = await callLocalDB<{ PlannedMaterial: string }>(Queries.getFirstPlans())
  return Data.map(({ PlannedMaterial }) => JSON.parse(PlannedMaterial))
}

export const DeleteInboundRecord = (territory: string) =>
  whileBusy(async () => {
    await callLocalDBDelete('FirstForecastCopy', Queries.isOfTerritory(territory), tellDeleteFailure)
    OfflineData.delete(territory)
  })

const copyRow = (
  Territory_Code: string,
  { UnplannedProductList, MaterialDetail, PlannedMaterial }: FirstRecords,
) =>
  ({
    tableName: 'FirstForecastCopy',
    wantReplace: 'true',
    data: { Territory_Code, UnplannedProductList, MaterialDetail, PlannedMaterial },
  }) as const

export const storeCopy = (territory: string, records: FirstRecords) =>
  callLocalDBInsert([copyRow(territory, records)], (message) => showAlert(JSON.stringify(message)))

function changed(
  copy: FirstRecords,
  { Save_Type, Material_Data = [], Conversion = 'KGLTR' }: ForecastChange,
) {
  if (Save_Type === 'UPDATE')
    return withEntries(
      copy,
      Material_Data.flatMap(({ Material_Info }) => Material_Info ?? []),
      Conversion,
    )
  if (copy.PlannedMaterial.Planned_Material_Data.length) return submitted(copy)
  // The service would refuse it, and by then the copy could no longer be corrected.
  stopWith(NOTHING_PLANNED)
}

/** The copy and its waiting request are written together, and only then does the copy read as changed. */
export const changeCopy = (copy: FirstRecords, request: ForecastChange) =>
  whileBusy(async () => {
    const { Territory_Code, Save_Type } = request
    const records = withPercentages(changed(copy, request), request)
    const row = {
      Territory_Code,
      Submit_Type: String(Save_Type === 'UPDATE' ? SUBMIT_TYPE.update : SUBMIT_TYPE.submit),
      Planned_Material: getOutboundRequestData(records, userData.value),
    }
    const { Code } = await saveOutbound('ForecastOutboundMaster', () => row, undefined, [
      copyRow(Territory_Code, records),
    ])
    if (Code !== 200) throw new Handled('The copy was not changed')
    OfflineData.set(Territory_Code, records)
  })
