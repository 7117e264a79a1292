// The six records of a territory's month as the device keeps them: their SKU quantities are cases, unrounded.
// What goes in and what comes out is in kilograms or litres, and is never the copy's own record.
import { getObjectFromKey } from '@/core/lists'
import { asNumber, withoutNoise, type Figure } from '@/core/money'
import type {
  MaterialDetail,
  MaterialList,
  PlannedSkus,
  PlanRecords,
  ProductDetail,
  ProductQuantities,
  SkuQuantities,
  WholePlan,
} from '../contract'
import { hasCases, isEmpty, isSet } from '../figures'
import { STATUS } from '../status'

const IN_CASES = [
  'NForecast_Qty1',
  'NForecast_Qty2',
  'NNForecast_Qty',
  'NNNForecast_Qty',
  ...['N', 'NN', 'NNN', 'C', 'YTD_'].flatMap((period) => [`${period}AOPB_Qty`, `${period}Sales_Qty`]),
]

const converting =
  (convert: (quantity: number, factor: number) => number) =>
  <Line extends object>(line: Line, factor: Figure): Line => {
    const quantities = Object.entries(line).filter(
      ([name, value]) => IN_CASES.includes(name) && !isEmpty(value),
    )
    const size = hasCases(factor) ? asNumber(factor) : 1
    const converted = quantities.map(([name, quantity]) => [name, convert(asNumber(quantity), size)])
    return { ...line, ...Object.fromEntries(converted) }
  }

const toCases = converting((quantity, factor) => quantity / factor)
const toKilograms = converting((cases, factor) => withoutNoise(cases * factor))

const allIn = <Line extends { Conversion_Factor: Figure }>(convert: typeof toCases, lines: Line[]) =>
  lines.map((line) => convert(line, line.Conversion_Factor))

export const asCopy = ({ MaterialDetail, PlannedMaterial, ...others }: PlanRecords): PlanRecords => ({
  ...others,
  MaterialDetail: { ...MaterialDetail, Material_Details: allIn(toCases, MaterialDetail.Material_Details) },
  PlannedMaterial: { ...PlannedMaterial, Material_Detail: allIn(toCases, PlannedMaterial.Material_Detail) },
})

const productQuantities = ({ Product_Code, NForecast_Qty, NNForecast_Qty }: ProductQuantities) => ({
  Product_Code,
  NForecast_Qty,
  NNForecast_Qty,
})

const skuQuantities = ({ Material_Code, NForecast_Qty1, NForecast_Qty2, NNForecast_Qty }: SkuQuantities) => ({
  Material_Code,
  NForecast_Qty1,
  NForecast_Qty2,
  NNForecast_Qty,
})

const plannedProducts = (copy: PlanRecords) =>
  copy.PlannedProduct.Product_Details.filter((line) => isSet(line.Is_Forecasted))

export const plannedSkus = ({ Material_Detail }: PlannedSkus) =>
  Material_Detail.filter((line) => isSet(line.Is_Forecasted))

export const plannedMaterialOf = ({ PlannedMaterial }: PlanRecords): PlannedSkus =>
  structuredClone({
    ...PlannedMaterial,
    Material_Detail: allIn(toKilograms, PlannedMaterial.Material_Detail),
  })

export function materialListOf(copy: PlanRecords, Products: string): MaterialList {
  const codes =
    Products === 'NA' ? plannedProducts(copy).map((line) => line.Product_Code) : Products.split(',')
  const Product_Details = getObjectFromKey(copy.MaterialList.Product_Details, 'Product_Code', codes)
  return structuredClone({ ...copy.MaterialList, Product_Details })
}

export function getOfflineProductDetails(copy: PlanRecords, codes: string[]): ProductDetail {
  const plan = plannedProducts(copy)
  const Product_Details = getObjectFromKey(copy.ProductDetail.Product_Details, 'Product_Code', codes).map(
    (record) => {
      const [planned = record] = getObjectFromKey(plan, 'Product_Code', [record.Product_Code])
      return { ...record, ...productQuantities(planned) }
    },
  )
  return structuredClone({ ...copy.ProductDetail, Product_Details })
}

export function getOfflineMaterialDetails(copy: PlanRecords, codes: string[]): MaterialDetail {
  const plan = plannedSkus(copy.PlannedMaterial)
  const records = getObjectFromKey(copy.MaterialDetail.Material_Details, 'Material_Code', codes).map(
    (record) => {
      const [planned = record] = getObjectFromKey(plan, 'Material_Code', [record.Material_Code])
      return { ...record, ...skuQuantities(planned) }
    },
  )
  return structuredClone({ ...copy.MaterialDetail, Material_Details: allIn(toKilograms, records) })
}

/** Gives a function that lays, over each of some lines, what `changeOf` makes of the entry with that line's code. */
const overlay =
  <Entry>(entries: readonly Entry[], codeOf: (entry: Entry) => string) =>
  <Line>(lines: Line[], member: keyof Line, changeOf: (entry: Entry, line: Line) => Partial<Line>) =>
    lines.map((line) => {
      const entry = entries.find((entry) => codeOf(entry) === line[member])
      return entry ? { ...line, ...changeOf(entry, line) } : line
    })

function withStatus(copy: PlanRecords, Overall_Status: number): PlanRecords {
  const Location_Info = copy.PlannedMaterial.Location_Info.map((info) => ({ ...info, Overall_Status }))
  return { ...copy, PlannedMaterial: { ...copy.PlannedMaterial, Overall_Status, Location_Info } }
}

/** A plan that was sent back stays so until it is submitted. */
const saved = (copy: PlanRecords) =>
  Number(copy.PlannedMaterial.Overall_Status) === STATUS.new ? withStatus(copy, STATUS.saved) : copy

export const submitted = (copy: PlanRecords) => withStatus(copy, STATUS.submitted)

export const reopened = (copy: PlanRecords) => withStatus(copy, STATUS.saved)

export const isSubmitted = ({ PlannedMaterial }: PlanRecords) =>
  Number(PlannedMaterial.Overall_Status) === STATUS.submitted

/** The entries that take these SKUs out of the plan. */
export const emptySkus = (codes: string[]): SkuQuantities[] =>
  codes.map((Material_Code) => ({
    Material_Code,
    NForecast_Qty1: '',
    NForecast_Qty2: '',
    NNForecast_Qty: '',
  }))

/** An entry without quantities takes its product out of the plan, and the product's SKUs with it. */
export function withProducts(copy: PlanRecords, entries: readonly ProductQuantities[]): PlanRecords {
  const lay = overlay(entries, (entry) => entry.Product_Code)
  const isPlanned = (entry: ProductQuantities) => !isEmpty(entry.NForecast_Qty)
  const offer = (entry: ProductQuantities) => ({
    Is_Planned: isPlanned(entry),
    Forecast_Qty: entry.NForecast_Qty,
  })
  const emptied = entries.filter((entry) => !isPlanned(entry)).map((entry) => entry.Product_Code)
  const dropped = plannedProducts(copy).filter((line) => emptied.includes(line.Product_Code))
  const theirSkus = plannedSkus(copy.PlannedMaterial).filter((line) =>
    dropped.some(({ Product_Code }) => Product_Code === line.Product_Code),
  )
  const changed = structuredClone(copy)
  const { ProductList, ProductDetail, PlannedProduct, MaterialList, MaterialDetail } = changed

  ProductList.Product_Details = lay(ProductList.Product_Details, 'Product_Code', offer)
  MaterialList.Product_Details = lay(MaterialList.Product_Details, 'Product_Code', offer)
  ProductDetail.Product_Details = lay(ProductDetail.Product_Details, 'Product_Code', productQuantities)
  PlannedProduct.Product_Details = lay(PlannedProduct.Product_Details, 'Product_Code', (entry) => ({
    ...productQuantities(entry),
    Is_Forecasted: isPlanned(entry),
  }))
  MaterialDetail.Material_Details = lay(MaterialDetail.Material_Details, 'Product_Code', (entry) => ({
    NProduct_Forecast_Qty: entry.NForecast_Qty,
    NNProduct_Forecast_Qty: entry.NNForecast_Qty,
  }))
  return withSkus(changed, emptySkus(theirSkus.map((line) => line.Material_Code)))
}

/** An entry without quantities takes its SKU out of the plan. */
export function withSkus(copy: PlanRecords, entries: readonly SkuQuantities[]): PlanRecords {
  const lay = overlay(entries, (entry) => entry.Material_Code)
  const isPlanned = (entry: SkuQuantities) => !isEmpty(entry.NNForecast_Qty)
  const inCases = (entry: SkuQuantities, line: { Conversion_Factor: Figure }) =>
    toCases(skuQuantities(entry), line.Conversion_Factor)
  const changed = structuredClone(copy)
  const { MaterialList, MaterialDetail, PlannedMaterial } = changed

  for (const product of MaterialList.Product_Details) {
    product.Material_List = lay(product.Material_List, 'Material_Code', (entry) => ({
      Is_Planned: isPlanned(entry),
    }))
  }
  MaterialDetail.Material_Details = lay(MaterialDetail.Material_Details, 'Material_Code', inCases)
  PlannedMaterial.Material_Detail = lay(PlannedMaterial.Material_Detail, 'Material_Code', (entry, line) => ({
    ...inCases(entry, line),
    Is_Forecasted: isPlanned(entry),
  }))
  const planned = plannedSkus(PlannedMaterial)
  PlannedMaterial.Total_Planned_Material = planned.length
  PlannedMaterial.Total_Planned_RPR_Material = planned.filter((line) => isSet(line.NIs_RPR)).length
  return saved(changed)
}

/** The request that makes the service's plan equal to the copy's. */
export function wholePlanOf(copy: PlanRecords, Employee_Code: string): WholePlan {
  const { Territory_Code, Month, Year, Request_Code, Saving_Code } = copy.PlannedMaterial
  return {
    Save_Type: isSubmitted(copy) ? 'SUBMIT' : 'SAVE',
    Territory_Code,
    Month,
    Year,
    Request_Code,
    Saving_Code,
    Employee_Code,
    Product_Details: plannedProducts(copy).map(productQuantities),
    Material_Details: allIn(toKilograms, plannedSkus(copy.PlannedMaterial)).map(skuQuantities),
  }
}
