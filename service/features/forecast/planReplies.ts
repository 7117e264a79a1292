// What the replies give of a territory's plan.
import { sumOf } from '@/core/lists'
import { getFixed } from '@/core/money'
import type {
  MaterialDetail,
  MaterialList,
  PlannedProducts,
  PlannedSkus,
  ProductDetail,
  ProductList,
  RprMarks,
} from '@/features/forecast/contract'
import { valueOnNrv } from '@/features/forecast/figures'
import { addMonths, yearOf, type Month } from '../../company'
import { monthName } from './ladder'
import { isRpr, rprColourOf, schemesOf } from './marks'
import { referencesOf, type Item, type Months, type PlanRecord, type PlanSku } from './planRecords'
import type { ProductForecast } from './plans'

/**
 * An absent quantity goes out as empty text and a planned zero as '0', so a reader can tell "not
 * planned" from "planned as nothing".
 */
const text = (quantity: number | undefined) => (quantity === undefined ? '' : String(quantity))

/** A product has the mark of the first of its SKUs that has one. */
function colourOf(skus: readonly PlanSku[], month: Month) {
  // The search stops at the first marked SKU in list order. Its colour for the month is the
  // answer, and the SKUs after it are not looked at.
  const marked = skus.find(({ material }) => isRpr(material))
  return marked ? rprColourOf(marked.material, month) : ''
}

/**
 * The flag is derived from the colour, so the two can't disagree: a marked SKU without a colour in
 * this month counts as unmarked. The computed keys, NIs_RPR and NRPR_Color_Code for 'N', are too
 * loose for the compiler, hence the cast.
 */
function rprOf<M extends keyof Months>(m: M, skus: readonly PlanSku[], months: Months) {
  const colour = colourOf(skus, months[m])
  return { [`${m}Is_RPR`]: !!colour, [`${m}RPR_Color_Code`]: colour } as RprMarks<M>
}

const figuresOf = (skus: readonly PlanSku[], months: Months) => ({
  ...referencesOf('N', skus),
  ...referencesOf('NN', skus),
  ...rprOf('N', skus, months),
  ...rprOf('NN', skus, months),
})

/**
 * Lets one SKU go through the code written for a product with its SKUs. The item has no forecast
 * of its own, so callers must take that from the SKU.
 */
const byItself = (sku: PlanSku): Item => ({ product: sku.material.product, skus: [sku] })

const productQuantities = (forecast?: ProductForecast) => ({
  NForecast_Qty: text(forecast?.whole),
  NNForecast_Qty: text(forecast?.next),
})

/**
 * The month goes out as its two halves, where productQuantities gives it whole. The forecast and
 * the ad hoc quantity are independent: either can be empty while the other is filled.
 */
const skuQuantities = ({ material, forecast, adhoc }: PlanSku) => ({
  Material_Code: material.code,
  Material_Name: material.name,
  Conversion_Factor: material.conversionFactor,
  NForecast_Qty1: text(forecast?.first),
  NForecast_Qty2: text(forecast?.second),
  NNForecast_Qty: text(forecast?.next),
  NAdhoc_Qty: text(adhoc),
})

/** In the order of the codes; all when none are named. */
const chosen = <T>(items: readonly T[], codeOf: (item: T) => string, codes?: string) =>
  codes?.split(',').flatMap((code) => items.filter((item) => codeOf(item) === code)) ?? items

/**
 * For 'B,A' the result has B before A. A code named twice gives its product twice, and an unknown
 * code gives nothing.
 */
const chosenProducts = ({ products }: PlanRecord, codes?: string) =>
  chosen(products, ({ product }) => product.code, codes)

/**
 * Serves product lines and, through byItself, SKU lines. One overall SKU is enough to make a whole
 * product overall.
 */
const plannedLine = ({ product, skus }: Item, months: Months) => ({
  Product_Code: product.code,
  Product_Name: product.name,
  Category_Code: product.category.code,
  Category_Name: product.category.name,
  LOB_Code: product.lob,
  Is_Overall: skus.some(({ isOverall }) => isOverall),
  ...figuresOf(skus, months),
})

export const plannedProductOf = ({ header, months, products }: PlanRecord): PlannedProducts => ({
  ...header,
  Product_Details: products.map((item) => ({
    ...plannedLine(item, months),
    ...productQuantities(item.forecast),
    Is_Forecasted: !!item.forecast,
  })),
})

export function plannedMaterialOf({ header, standing, months, skus }: PlanRecord): PlannedSkus {
  // A forecast of three zeros is still an object and counts as planned; only an absent one leaves
  // the SKU out.
  const planned = skus.filter(({ forecast }) => forecast)
  const countRpr = (some: PlanSku[]) => some.filter(({ material }) => isRpr(material)).length
  return {
    ...header,
    ...standing,
    Total_Material: skus.length,
    Total_RPR_Material: countRpr(skus),
    Total_Planned_Material: planned.length,
    Total_Planned_RPR_Material: countRpr(planned),
    Material_Detail: skus.map((sku) => ({
      ...plannedLine(byItself(sku), months),
      ...skuQuantities(sku),
      Is_Forecasted: !!sku.forecast,
    })),
  }
}

/**
 * The AOPB quantity is read for N whatever month is passed, so a caller with another month would
 * mix figures of two months. Both callers pass N.
 */
function offer({ product, skus }: Item, Is_Planned: boolean, month: Month) {
  const RPR_Color_Code = colourOf(skus, month)
  const Scheme = schemesOf(product, month)
  return {
    Category: product.category.name,
    Is_RPR: !!RPR_Color_Code,
    RPR_Color_Code,
    Is_Scheme: Scheme.length > 0,
    Scheme,
    AOPB_Qty: referencesOf('N', skus).NAOPB_Qty,
    Is_Planned,
  }
}

const offeredProduct = (item: PlanRecord['products'][number], { N }: Months) => ({
  Product_Code: item.product.code,
  Product_Name: item.product.name,
  Forecast_Qty: productQuantities(item.forecast).NForecast_Qty,
  ...offer(item, !!item.forecast, N),
})

const offeredSku = (sku: PlanSku, { N }: Months) => ({
  Material_Code: sku.material.code,
  Material_Name: sku.material.name,
  ...offer(byItself(sku), !!sku.forecast, N),
})

export const productListOf = ({ products, months }: PlanRecord): ProductList => ({
  Product_Details: products.map((item) => offeredProduct(item, months)),
})

const detailHeader = ({ header }: PlanRecord) => ({
  Request_Code: header.Request_Code,
  Territory_Code: header.Territory_Code,
  Territory_Name: header.Territory_Name,
  Current_Month: header.Month,
  Current_Year: header.Year,
})

/** "NA" names the planned products. */
export function materialListOf(plan: PlanRecord, codes?: string): MaterialList {
  // 'NA' has to be tested before the codes are split, or it would be looked up as a product code.
  // The choice is made by product: a chosen product lists its unplanned SKUs too.
  const items =
    codes === 'NA' ? plan.products.filter(({ forecast }) => forecast) : chosenProducts(plan, codes)
  return {
    ...detailHeader(plan),
    Product_Details: items.map((item) => ({
      ...offeredProduct(item, plan.months),
      Material_List: item.skus.map((sku) => offeredSku(sku, plan.months)),
    })),
  }
}

/**
 * A SKU without figures for the period adds 0, so one missing entry can't turn the whole sum into
 * NaN.
 */
const quantitySoFar = (skus: PlanSku[], period: keyof PlanSku['soFar'], figure: 'aopb' | 'sales') =>
  getFixed(
    sumOf(skus, ({ soFar }) => soFar[period]?.[figure].quantity ?? 0),
    1,
  )

/**
 * Each year is taken from its own month, because the months can lie on both sides of a New Year.
 * LYear goes back twelve months from N: January 2025 gives 2024.
 */
const entryRecord = ({ product, skus }: Item, months: Months) => ({
  ...figuresOf(skus, months),
  ...rprOf('C', skus, months),
  ...rprOf('NNN', skus, months),
  CMonth: monthName(months.C),
  CYear: yearOf(months.C),
  LYear: yearOf(addMonths(months.N, -12)),
  NMonth: monthName(months.N),
  NYear: yearOf(months.N),
  NNMonth: monthName(months.NN),
  NNYear: yearOf(months.NN),
  NNNMonth: monthName(months.NNN),
  NNNYear: yearOf(months.NNN),
  CAOPB_Qty: quantitySoFar(skus, 'C', 'aopb'),
  CSales_Qty: quantitySoFar(skus, 'C', 'sales'),
  YTD_AOPB_Qty: quantitySoFar(skus, 'YTD', 'aopb'),
  YTD_Sales_Qty: quantitySoFar(skus, 'YTD', 'sales'),
  NScheme: schemesOf(product, months.N),
  NNScheme: schemesOf(product, months.NN),
})

export const productDetailOf = (plan: PlanRecord, codes?: string): ProductDetail => ({
  ...detailHeader(plan),
  Product_Details: chosenProducts(plan, codes).map((item) => {
    // Kept in a variable because its two scheme lists are also joined into Material_Scheme_Info,
    // with those of N before those of NN.
    const record = entryRecord(item, plan.months)
    return {
      ...record,
      Product_Code: item.product.code,
      Product_Name: item.product.name,
      ...productQuantities(item.forecast),
      Material_Scheme_Info: [...record.NScheme, ...record.NNScheme],
    }
  }),
})

/**
 * The value of N is taken on both halves together: 25 and 15 are valued as 40. An unplanned SKU
 * passes empty text instead of 0, which keeps it apart from one planned at zero. The product's own
 * forecast stands beside the SKU's and is not summed from it here.
 */
function skuRecord(sku: PlanSku, months: Months) {
  const { material, price, forecast, ofProduct } = sku
  const record = entryRecord(byItself(sku), months)
  return {
    ...record,
    ...skuQuantities(sku),
    Product_Code: material.product.code,
    NProduct_Forecast_Qty: text(ofProduct?.whole),
    NNProduct_Forecast_Qty: text(ofProduct?.next),
    NValue_On_NRV: valueOnNrv(price, forecast ? forecast.first + forecast.second : ''),
    NNValue_On_NRV: valueOnNrv(price, forecast?.next ?? ''),
    NIs_Scheme: record.NScheme.length ? '1' : '0',
    NNIs_Scheme: record.NNScheme.length ? '1' : '0',
  }
}

export const materialDetailOf = (plan: PlanRecord, codes?: string): MaterialDetail => ({
  ...detailHeader(plan),
  Material_Details: chosen(plan.skus, ({ material }) => material.code, codes).map((sku) =>
    skuRecord(sku, plan.months),
  ),
})
