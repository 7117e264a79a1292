// The downloaded copies: their rows on the device, and those that are loaded.
import { shallowReactive } from 'vue'
import { Config } from '@/core/Config'
import { monthText } from '@/core/dates'
import { showAlert, whileBusy } from '@/core/feedback'
import {
  callLocalDB,
  callLocalDBDelete,
  callLocalDBInsert,
  saveDownload,
  saveOutbound,
  type Row,
} from '@/core/localDB'
import { userData } from '@/core/user'
import { SENT } from '@/device/database/schema'
import type { MadeFrom } from '@/planning/savings'
import { deviceCopyOf, type DeviceCopy, type PlanOnDevice } from '@/planning/whichPlan'
import type { PlanKey, PlannedSkus, PlanRecords } from '../contract'
import * as Queries from './queries'
import { asCopy, isSubmitted, reopened, submitted, wholePlanOf } from './records'

type CopyRow = Row<'ForecastInboundMaster'>

export interface ForecastOfflineCopy extends DeviceCopy {
  records: PlanRecords
  TEMP_REQUEST_CODE: string
  /** Its changes go out as a submit. */
  isSubmit: boolean
}

const OfflineData = shallowReactive(new Map<string, ForecastOfflineCopy>())

/** The same text for a plan, however its month is spelled. */
export const keyOf = ({ Territory_Code, Month, Year }: PlanKey) =>
  `${Territory_Code} ${monthText(Month, Year)}`
const columnsOf = ({ Territory_Code, Month, Year }: PlanKey) => ({ Territory_Code, Month, Year })

/** The copy that answers for the plan, connected or not. `checkOfflineData` loads it. */
export const copyOf = (key: PlanKey) => (Config.isApp ? OfflineData.get(keyOf(key)) : undefined)

const rowsOf = async (key: PlanKey, onFailure?: () => unknown) =>
  (await callLocalDB<CopyRow>(Queries.getCopies(key), onFailure)).Data

/** A copy whose changes were sent is out of date: only the service knows what was decided on them. */
const currentRowOf = async (key: PlanKey) => (await rowsOf(key)).find((row) => row.Overall_Status !== SENT)

export const checkOfflineData = (key: PlanKey) =>
  whileBusy(async () => {
    const row = Config.isApp && (await currentRowOf(key))
    if (!row) return void OfflineData.delete(keyOf(key))
    const copy = deviceCopyOf(row)
    const records = {
      ProductList: JSON.parse(row.ProductList),
      ProductDetail: JSON.parse(row.ProductDetail),
      PlannedProduct: JSON.parse(row.PlannedProduct),
      MaterialList: JSON.parse(row.MaterialList),
      MaterialDetail: JSON.parse(row.MaterialDetail),
      PlannedMaterial: JSON.parse(row.PlannedMaterial),
    }
    const isSubmit = isSubmitted(records)
    OfflineData.set(keyOf(key), {
      ...copy,
      // A refused submit is no submit: it can be corrected.
      records: isSubmit && copy.stage === 'refused' ? reopened(records) : records,
      TEMP_REQUEST_CODE: row.TEMP_REQUEST_CODE,
      isSubmit,
    })
  })

export const checkOutboundData = (territory: string) =>
  whileBusy(async () => (await callLocalDB<CopyRow>(Queries.getCopiesOfTerritory(territory))).Data)

export const tellDeleteFailure = (message: string) =>
  ['errorCallBack', JSON.stringify(message)].map(showAlert)

export const DeleteInboundRecord = (key: PlanKey) =>
  whileBusy(async () => {
    const { Data } = await callLocalDBDelete(
      'ForecastInboundMaster',
      Queries.isCopyOf(key),
      tellDeleteFailure,
    )
    OfflineData.delete(keyOf(key))
    return Data
  })

/** After a row was deleted from the unsent list: forgets its copy, unless another row still holds one. */
export async function deleteInboundForecast(key: PlanKey) {
  const left = await whileBusy(() => rowsOf(key, () => showAlert('Error while loading data')))
  if (!left.length) await DeleteInboundRecord(key)
}

export function storeCopy(key: PlanKey, records: PlanRecords) {
  const { ProductList, ProductDetail, PlannedProduct, MaterialList, MaterialDetail, PlannedMaterial } =
    asCopy(records)
  const row = { ProductList, ProductDetail, PlannedProduct, MaterialList, MaterialDetail, PlannedMaterial }
  return whileBusy(() =>
    saveDownload('ForecastInboundMaster', [{ ...columnsOf(key), ...row }], Queries.isCopyOf(key)),
  )
}

/** The changed records take the copy's place, under a new code, and wait for the outbound run. */
export const changeCopy = (key: PlanKey, { TEMP_REQUEST_CODE }: ForecastOfflineCopy, records: PlanRecords) =>
  whileBusy(async () => {
    const row = {
      ...columnsOf(key),
      ...records,
      Whole_Plan: wholePlanOf(records, userData.value.Employee_Code),
    }
    // What stood in the way, such as a sending meanwhile, shows on the copy.
    await saveOutbound('ForecastInboundMaster', () => row, TEMP_REQUEST_CODE).finally(() =>
      checkOfflineData(key),
    )
  })

/** The copy goes out again as it was, but as one that knows of the service's latest saving. */
export function keepCopy(key: PlanKey, { Saving_Code }: MadeFrom) {
  const copy = copyOf(key)!
  const records = copy.isSubmit ? submitted(copy.records) : copy.records
  return changeCopy(key, copy, {
    ...records,
    PlannedMaterial: { ...records.PlannedMaterial, Saving_Code },
  })
}

export async function getDevicePlans(): Promise<PlanOnDevice[]> {
  if (!Config.isApp) return []
  const { Data } = await callLocalDB<Omit<CopyRow, keyof PlanRecords>>(Queries.getCurrentCopies())
  return Data.map((row) => ({ ...columnsOf(row), copy: deviceCopyOf(row) }))
}

/**
 * Writes into a copy, if there is one, what the service has accepted already: it is no change to send.
 * `amend` gets the copy's own record, whose plan quantities are cases; `NAdhoc_Qty` is never converted.
 */
export async function amendCopy(key: PlanKey, amend: (plan: PlannedSkus) => PlannedSkus) {
  const row = copyOf(key) && (await currentRowOf(key))
  if (!row) return
  const data = { ...row, PlannedMaterial: amend(JSON.parse(row.PlannedMaterial)) }
  await callLocalDBInsert([{ tableName: 'ForecastInboundMaster', wantReplace: 'true', data }])
  await checkOfflineData(key)
}
