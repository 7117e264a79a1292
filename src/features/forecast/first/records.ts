// A territory's records, kept in cases: how they are read in a unit, and what a change makes of them.
// Nothing here alters what it is given.
import { getObjectFromKey, sumOf } from '@/core/lists'
import { toNumber, withoutNoise, type Figure } from '@/core/money'
import type { Unit } from '../contract'
import { isEmpty, isSet } from '../figures'
import type {
  CurrentMonth,
  FirstRecords,
  ForecastChange,
  MaterialInfo,
  Percentages,
  Planned,
  PlannedQuantity,
  PlannedRow,
  SentSku,
  SkuDetail,
  SkuDetails,
  Standing,
  Unplanned,
} from './contract'
import {
  caseSizeOf,
  casesOf,
  getAOPBPercentage,
  getSalesPercentage,
  getValueOnNrv,
  kilogramsOf,
  percentOrFull,
  scaledTotals,
} from './figures'
import { FLAG } from './rights'

export const SUBMIT_TYPE = { update: 2, submit: 3 }

const codeOf = ({ Material_Info }: SkuDetail) => Material_Info.Material_Code
const isPlanned = ({ Material_Info }: SkuDetail) => toNumber(Material_Info.Forecast_Qty) > 0

export const detailsByCode = ({ MaterialDetail }: FirstRecords) =>
  // Reversed, so that the first record of a code is the one that stays.
  new Map(MaterialDetail.Material_Data.toReversed().map((detail) => [codeOf(detail), detail]))

export function plannedIn(unit: Unit, { PlannedMaterial }: FirstRecords): Planned {
  const plan = structuredClone(PlannedMaterial)
  if (unit !== 'KGLTR') return plan
  for (const row of plan.Planned_Material_Data) {
    for (const name of ['Forecast_Qty', 'Sales_Qty', 'Aopb_Qty'] as const)
      row[name] = kilogramsOf(row[name], row.Conversion_Factor)
  }
  return plan
}

function detailIn(unit: Unit, stored: SkuDetail): SkuDetail {
  const detail = { ...structuredClone(stored), Overall_Status_Flag: 0 }
  const {
    Material_Info: info,
    YTD,
    Previous_Month,
    Current_Month,
    Current_Month_Prev_Year: lastYear,
  } = detail
  if (!isPlanned(detail)) info.Forecast_Qty = info.Sales_Outlook = info.Value_on_NRV = null
  if (unit !== 'KGLTR') return detail

  const converted = <Cases extends Figure | null | undefined>(cases: Cases) =>
    isEmpty(cases) ? cases : kilogramsOf(cases, info.Conversion_Factor)
  info.Forecast_Qty = converted(info.Forecast_Qty)
  Current_Month.AOPB_QTY = converted(Current_Month.AOPB_QTY)
  for (const period of [YTD, Previous_Month]) {
    period.AOPB_Qty = converted(period.AOPB_Qty)
    period.Sales_Qty = converted(period.Sales_Qty)
  }
  lastYear.Sales_Qty = withoutNoise(toNumber(lastYear.Sales_Qty) * caseSizeOf(info.Conversion_Factor))
  return detail
}

export function getOfflineMaterialDetails(records: FirstRecords, codes: string[], unit: Unit): SkuDetails {
  const details = detailsByCode(records)
  const Material_Data = codes
    .flatMap((code) => details.get(code) ?? [])
    .map((detail) => detailIn(unit, detail))
  return { ...records.MaterialDetail, Material_Data }
}

/** `known` is the row that the SKU had before, whose budget and sales stand. */
function plannedRowOf(detail: SkuDetail, known?: PlannedRow): PlannedRow {
  const { Material_Code, Material_Name, Forecast_Qty, Sales_Outlook, Conversion_Factor } =
    detail.Material_Info
  const row = known ?? {
    Product_Code: Material_Code,
    Product_Name: Material_Name,
    Aopb_Qty: detail.Current_Month.AOPB_QTY,
    Sales_Qty: detail.Current_Month_Prev_Year.Sales_Qty,
    RPR_Product_Color_Code: detail.RPR_Color_Code,
    Is_RPR: isSet(detail.Material_Info.RPR_MATERIAL_FLAG),
    Conversion_Factor,
  }
  // Of kilograms or litres: less than one case on both sides would count as 100 percent.
  const [forecast, aopb, sales] = [Forecast_Qty!, row.Aopb_Qty, row.Sales_Qty].map((cases) =>
    kilogramsOf(cases, Conversion_Factor),
  ) as [string, string, string]
  return {
    ...row,
    Forecast_Qty: Forecast_Qty!,
    Sales_Outlook,
    AOPB_Percent: getAOPBPercentage(forecast, aopb),
    Sales_Percent: getSalesPercentage(forecast, sales),
  }
}

function plannedRowsAfter(rows: PlannedRow[], changed: SkuDetail[]) {
  const byCode = new Map(rows.map((row) => [row.Product_Code, row]))
  for (const detail of changed) {
    const code = codeOf(detail)
    if (isPlanned(detail)) byCode.set(code, plannedRowOf(detail, byCode.get(code)))
    else byCode.delete(code)
  }
  return [...byCode.values()]
}

function unplannedAfter(list: Unplanned, changed: SkuDetail[]): Unplanned {
  const planned = new Set(changed.filter(isPlanned).map(codeOf))
  const Products = list.Products.map((product) => ({
    ...product,
    Materials: product.Materials.filter(({ Material_Code }) => !planned.has(Material_Code)),
  }))
  const listed = new Set(Products.flatMap(({ Materials }) => Materials.map((sku) => sku.Material_Code)))

  for (const detail of changed.filter((detail) => !isPlanned(detail) && !listed.has(codeOf(detail)))) {
    const { Material_Info: info, Product_Name, Category } = detail
    let [product] = getObjectFromKey(Products, 'Product_Code', [info.Product_Code])
    if (!product)
      Products.push((product = { Product_Code: info.Product_Code, Product_Name, Category, Materials: [] }))
    product.Materials.push({
      Material_Code: info.Material_Code,
      Material_Name: info.Material_Name,
      Aopb_Qty: kilogramsOf(detail.Current_Month.AOPB_QTY, info.Conversion_Factor),
      Material_Is_RMR: Number(isSet(info.RPR_MATERIAL_FLAG)),
      RPR_Color_Code: detail.RPR_Color_Code,
      Material_Scheme_Array: detail.Material_Scheme_Info,
    })
  }
  return { ...list, Products: Products.filter(({ Materials }) => Materials.length) }
}

export type SkuEntry = Pick<MaterialInfo, 'Material_Code' | 'Forecast_Qty' | 'Sales_Outlook'>

/** A quantity that comes back as it was handed out was not touched, and keeps what the rounding has hidden. */
function casesEntered({ Forecast_Qty }: SkuEntry, stored: MaterialInfo, unit: Unit) {
  if (!toNumber(Forecast_Qty)) return null
  const handedOut = kilogramsOf(stored.Forecast_Qty ?? 0, stored.Conversion_Factor)
  const isUntouched = unit === 'KGLTR' && Number(Forecast_Qty) === Number(handedOut)
  return isUntouched ? stored.Forecast_Qty : casesOf(Forecast_Qty!, stored.Conversion_Factor, unit)
}

function withEntry(detail: SkuDetail, entry: SkuEntry, unit: Unit): SkuDetail {
  const { Material_Info: info, Current_Month } = detail
  const Forecast_Qty = casesEntered(entry, info, unit)
  const inKilograms = (cases: Figure) => kilogramsOf(cases, info.Conversion_Factor)
  return {
    ...detail,
    Material_Info: {
      ...info,
      Forecast_Qty,
      Sales_Outlook: Forecast_Qty ? entry.Sales_Outlook : null,
      Value_on_NRV:
        Forecast_Qty && getValueOnNrv(detail.Price, Forecast_Qty, info.Conversion_Factor, 'CASES'),
    },
    Current_Month: {
      ...Current_Month,
      Target_AOPB_Achievement_Percent: getAOPBPercentage(
        Forecast_Qty && inKilograms(Forecast_Qty),
        inKilograms(Current_Month.AOPB_QTY),
      ),
    },
  }
}

/** A new plan is saved from its first quantity on. Any other keeps its standing. */
const infoOfSaved = ({ Location_Info, Overall_Status_Flag }: Planned, entries: readonly SkuEntry[]) =>
  Number(Overall_Status_Flag) === FLAG.open && entries.some(({ Forecast_Qty }) => toNumber(Forecast_Qty))
    ? Location_Info.map((info) => ({ ...info, Location_Status: 'Saved' }))
    : Location_Info

/** An entry without a quantity takes its SKU out of the plan. `withPercentages` then brings the totals up to date. */
export function withEntries(records: FirstRecords, entries: readonly SkuEntry[], unit: Unit): FirstRecords {
  const { UnplannedProductList, MaterialDetail, PlannedMaterial } = records
  const byCode = new Map(entries.map((entry) => [entry.Material_Code, entry]))
  const Material_Data = MaterialDetail.Material_Data.map((detail) => {
    const entry = byCode.get(codeOf(detail))
    return entry ? withEntry(detail, entry, unit) : detail
  })
  const changed = Material_Data.filter((detail) => byCode.has(codeOf(detail)))
  return {
    UnplannedProductList: unplannedAfter(UnplannedProductList, changed),
    MaterialDetail: { ...MaterialDetail, Material_Data },
    PlannedMaterial: {
      ...PlannedMaterial,
      Location_Info: infoOfSaved(PlannedMaterial, entries),
      Planned_Material_Data: plannedRowsAfter(PlannedMaterial.Planned_Material_Data, changed),
    },
  }
}

/** The two later months are the planned month's values, scaled. */
export function withPercentages(records: FirstRecords, { N_PCT, NN_PCT }: Percentages): FirstRecords {
  const details = detailsByCode(records)
  const planned = records.PlannedMaterial.Planned_Material_Data.flatMap(
    (row) => details.get(row.Product_Code) ?? [],
  )
  const forecast = sumOf(planned, ({ Material_Info }) => toNumber(Material_Info.Value_on_NRV))
  const aopb = sumOf(
    planned,
    ({ Price, Current_Month }) => toNumber(Price) * toNumber(Current_Month.AOPB_QTY),
  )
  const totals = scaledTotals(
    {
      N_PCT: 100,
      N_Total_Forecast_NRV: forecast,
      N_Total_AOPB_NRV: aopb,
      NN_PCT: 100,
      NN_Total_Forecast_NRV: forecast,
      NN_Total_AOPB_NRV: aopb,
    },
    { N_PCT: percentOrFull(N_PCT), NN_PCT: percentOrFull(NN_PCT) },
  )
  const PlannedMaterial = {
    ...records.PlannedMaterial,
    N_PCT,
    NN_PCT,
    C_Total_Forecast_NRV: forecast,
    ...totals,
  }
  return { ...records, PlannedMaterial }
}

function withStanding(
  { PlannedMaterial, ...records }: FirstRecords,
  standing: Partial<Standing>,
  told: Partial<Planned['Location_Info'][number]>,
): FirstRecords {
  const Location_Info = PlannedMaterial.Location_Info.map((info) => ({ ...info, ...told }))
  return { ...records, PlannedMaterial: { ...PlannedMaterial, ...standing, Location_Info } }
}

export const submitted = (records: FirstRecords) =>
  withStanding(
    records,
    { Overall_Status_Flag: FLAG.submitted, Approver_Level: 1, Reopen_Flag: 0 },
    { Location_Status: 'Submitted', Location_Comment: '' },
  )

/** Once more with the territory, which may change it. */
export const reopened = (records: FirstRecords) =>
  withStanding(records, { Overall_Status_Flag: FLAG.open, Approver_Level: 0 }, { Location_Status: 'Saved' })

export const sentBack = (records: FirstRecords, reason: string) =>
  withStanding(
    records,
    { Overall_Status_Flag: FLAG.rejected, Approver_Level: 0 },
    { Location_Status: 'Rejected', Location_Comment: reason },
  )

/** To be taken out of the plan. */
export const withoutEntry = (detail: SkuDetail): SkuDetail => ({
  ...detail,
  Material_Info: { ...detail.Material_Info, Forecast_Qty: null, Sales_Outlook: null, Value_on_NRV: null },
})

const INFO_SENT = [
  'RPR_MATERIAL_FLAG',
  'Conversion_Factor',
  'Forecast_Qty',
  'Sales_Outlook',
  'Value_on_NRV',
  'Business_Outlook',
  'Material_Code',
  'Material_Name',
  'Product_Code',
] as const

const only = <Whole, Name extends keyof Whole>(record: Whole, names: readonly Name[]) =>
  Object.fromEntries(names.map((name) => [name, record[name]])) as Pick<Whole, Name>

const MONTH_SENT: (keyof CurrentMonth)[] = ['Target_AOPB_Achievement_Percent', 'AOPB_QTY', 'Month']

export const sentSkuOf = (detail: SkuDetail | undefined): SentSku => ({
  Current_Month: detail ? only(detail.Current_Month, MONTH_SENT) : null,
  Material_Info: detail ? only(detail.Material_Info, INFO_SENT) : null,
})

export const quantitiesOf = ({ Planned_Material_Data }: Planned): PlannedQuantity[] =>
  Planned_Material_Data.map((row) => only(row, ['Product_Code', 'Forecast_Qty', 'Aopb_Qty']))

/** The request that makes the service's plan equal to the copy's. Its row's `Submit_Type` says whether it submits. */
export function getOutboundRequestData(
  records: FirstRecords,
  { DEVICE_UID, Employee_Code }: { DEVICE_UID: string; Employee_Code: string },
): ForecastChange {
  const plan = records.PlannedMaterial
  const details = detailsByCode(records)
  return {
    Save_Type: 'SUBMIT',
    Conversion: 'CASES',
    Request_Code: plan.Request_Code,
    DEVICE_UID,
    Territory_Code: plan.Territory_Code,
    Requester: Employee_Code,
    Employee_Code,
    ...only(plan, ['Month', 'Year', 'N_PCT', 'NN_PCT', 'Saving_Code']),
    N_Total_Forecast_NRV: '0',
    NN_Total_Forecast_NRV: '0',
    N_Total_AOPB_NRV: '0',
    NN_Total_AOPB_NRV: '0',
    Material_Data: plan.Planned_Material_Data.map((row) => sentSkuOf(details.get(row.Product_Code))),
    Planned_Material_Data: quantitiesOf(plan),
  }
}
