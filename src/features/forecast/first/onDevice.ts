// One copy a territory, whatever its month, and a waiting request for each change to it.
import { shallowReactive } from 'vue'
import { Config } from '@/core/Config'
import { isSameMonth } from '@/core/dates'
import { stopWith } from '@/core/failures'
import { showAlert, whileBusy } from '@/core/feedback'
import { callLocalDB, callLocalDBDelete, callLocalDBInsert, saveOutbound, type Row } from '@/core/localDB'
import { userData } from '@/core/user'
import type { MadeFrom } from '@/planning/savings'
import { deviceCopyOf, type DeviceCopy, type PlanOnDevice } from '@/planning/whichPlan'
import type { PlanKey } from '../contract'
import { tellDeleteFailure } from '../copy/onDevice'
import { NOTHING_PLANNED } from '../figures'
import { STATUS } from '../status'
import type { FirstRecords, ForecastChange, Planned, Task } from './contract'
import * as Queries from './queries'
import {
  SUBMIT_TYPE,
  getOutboundRequestData,
  reopened,
  sentBack,
  submitted,
  withEntries,
  withPercentages,
} from './records'

/** Its stage is that of its newest change, since each holds the whole plan. */
export interface FirstCopy extends FirstRecords, DeviceCopy {
  Downloaded_At?: number
  /** Its newest change goes out as a submit. */
  isSubmit: boolean
}

const OfflineData = shallowReactive(new Map<string, FirstCopy>())

/** The copy that answers for the territory, connected or not. `checkOfflineData` loads it. */
export const copyOf = ({ Territory_Code }: { Territory_Code: string }) =>
  Config.isApp ? OfflineData.get(Territory_Code) : undefined

function loadedCopy(row: Row<'FirstForecastCopy'>, change?: Row<'ForecastOutboundMaster'>): FirstCopy {
  const Downloaded_At = row.Downloaded_At || undefined
  const records = {
    UnplannedProductList: JSON.parse(row.UnplannedProductList),
    MaterialDetail: JSON.parse(row.MaterialDetail),
    PlannedMaterial: JSON.parse(row.PlannedMaterial),
  }
  if (!change)
    return {
      ...records,
      Downloaded_At,
      stage: 'downloaded',
      reason: '',
      madeAt: Downloaded_At,
      isSubmit: false,
    }
  const copy = deviceCopyOf(change)
  const isSubmit = Number(change.Submit_Type) === SUBMIT_TYPE.submit
  // A refused submit is no submit: it can be corrected.
  const shown = isSubmit && copy.stage === 'refused' ? reopened(records) : records
  return { ...shown, ...copy, Downloaded_At, isSubmit }
}

export const checkOfflineData = (territory: string) =>
  whileBusy(async () => {
    if (!Config.isApp) return
    const [row] = (await callLocalDB<Row<'FirstForecastCopy'>>(Queries.getFirstCopy(territory))).Data
    if (!row) return void OfflineData.delete(territory)
    OfflineData.set(territory, loadedCopy(row, (await checkOutboundData(territory)).at(-1)))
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

export async function getDevicePlans(): Promise<PlanOnDevice[]> {
  if (!Config.isApp) return []
  const { Data } = await callLocalDB<Row<'ForecastOutboundMaster'> & PlanKey>(Queries.getUnsentPlans())
  return Data.map(({ Territory_Code, Month, Year, ...row }) => ({
    Territory_Code,
    Month,
    Year,
    copy: deviceCopyOf(row),
  }))
}

const copyRow = (
  Territory_Code: string,
  { UnplannedProductList, MaterialDetail, PlannedMaterial }: FirstRecords,
  Downloaded_At?: number,
) =>
  ({
    tableName: 'FirstForecastCopy',
    wantReplace: 'true',
    data: { Territory_Code, UnplannedProductList, MaterialDetail, PlannedMaterial, Downloaded_At },
  }) as const

/** In the place of whatever the device has of the plan. */
export async function storeCopy(territory: string, records: FirstRecords) {
  const tellFailure = (message: string) => showAlert(JSON.stringify(message))
  await callLocalDBInsert([copyRow(territory, records, Date.now())], tellFailure)
  await callLocalDBDelete('ForecastOutboundMaster', Queries.isUnsentOf(territory), tellFailure)
}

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
const storeChange = (copy: FirstCopy, records: FirstRecords, submitType: number) =>
  whileBusy(async () => {
    const { Territory_Code } = records.PlannedMaterial
    const row = {
      Territory_Code,
      Submit_Type: String(submitType),
      Planned_Material: getOutboundRequestData(records, userData.value),
    }
    await saveOutbound('ForecastOutboundMaster', () => row, undefined, [
      copyRow(Territory_Code, records, copy.Downloaded_At),
    ])
    await checkOfflineData(Territory_Code)
  })

export async function changeCopy(copy: FirstCopy, request: ForecastChange) {
  const submitType = request.Save_Type === 'UPDATE' ? SUBMIT_TYPE.update : SUBMIT_TYPE.submit
  await storeChange(copy, withPercentages(changed(copy, request), request), submitType)
}

/**
 * A copy knows where its plan stood when it was downloaded or sent. Without what the summary has heard since, a plan that
 * was sent back would open as submitted, and could not be corrected.
 */
export async function noteSentBack({ Territory_Code, Month, Year, Overall_Status, Remark }: Task) {
  if (Number(Overall_Status) !== STATUS.sentBack) return
  await checkOfflineData(Territory_Code)
  const copy = copyOf({ Territory_Code })
  // A copy with changes is ahead of the service.
  if (copy?.stage !== 'downloaded') return
  if (!isSameMonth(copy.PlannedMaterial, { Month, Year })) return
  await callLocalDBInsert([copyRow(Territory_Code, sentBack(copy, Remark ?? ''), copy.Downloaded_At)])
  await checkOfflineData(Territory_Code)
}

/** The copy goes out again as it was, but as one that knows of the service's latest saving. */
export function keepCopy(copy: FirstCopy, { Saving_Code }: MadeFrom) {
  const records = copy.isSubmit ? submitted(copy) : copy
  const PlannedMaterial = { ...records.PlannedMaterial, Saving_Code }
  return storeChange(
    copy,
    { ...records, PlannedMaterial },
    copy.isSubmit ? SUBMIT_TYPE.submit : SUBMIT_TYPE.update,
  )
}
