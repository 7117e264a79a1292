// A territory's plan as the replies give it.
import { sumOf } from '@/core/lists'
import { getFixed } from '@/core/money'
import type {
  MaterialDetail,
  MaterialList,
  PlanHeader,
  PlanKey,
  PlannedProductLine,
  PlannedProducts,
  PlannedSkuLine,
  PlannedSkus,
  ProductDetail,
  ProductList,
  References,
  ReferenceValues,
  RprMarks,
} from '@/features/forecast/contract'
import { valueOnNrv } from '@/features/forecast/figures'
import type { MadeFrom } from '@/planning/savings'
import {
  addMonths,
  figuresBy,
  monthOf,
  monthsToDate,
  yearOf,
  type Material,
  type Month,
  type Product,
} from '../../company'
import { visiblePlace, type Place } from '../../server/places'
import { refuse, type Asker } from '../../server/handler'
import { planSavings } from '../../server/savings'
import { adhocFieldsOf, adhocQuantitiesOf } from './adhocRecords'
import { forecastLadderOf, isReopenedFor, monthFields, monthName, monthNamed, planStatusOf } from './ladder'
import { isRpr, rprColourOf, schemesOf } from './marks'
import { blankLine, lobsOf, planLinesOf, planOf, type PlanLine } from './plans'

/** The territory and month that a request names, for a user who may see them. */
export function planNamed(asker: Asker, named: PlanKey) {
  const territory = visiblePlace(asker, named.Territory_Code)
  if (territory.level !== 'Territory') refuse('A forecast is planned for a territory.')
  const month = monthNamed(named.Month, named.Year)
  return { territory, month, ladder: forecastLadderOf(asker, month) }
}

export const requestCodeOf = (territory: Place, month: Month) =>
  `FC${month.replace('-', '')}${territory.code}`

const text = (quantity: number | undefined) => (quantity === undefined ? '' : String(quantity))

/** Of one SKU, of a product's SKUs or of a whole plan. */
function referencesOf<M extends 'N' | 'NN'>(m: M, lines: readonly PlanLine[]) {
  const aopb = sumOf(lines, (line) => line[m].aopb.quantity)
  const aopbValue = sumOf(lines, (line) => line[m].aopb.value)
  return {
    [`${m}AOPB_Qty`]: getFixed(aopb, 1),
    [`${m}Sales_Qty`]: getFixed(
      sumOf(lines, (line) => line[m].lastYear.quantity),
      1,
    ),
    [`${m}Price`]: getFixed(aopb ? aopbValue / aopb : sumOf(lines, ({ price }) => price) / lines.length),
    [`${m}AOPB_Value`]: Math.round(aopbValue),
    [`${m}LY_Sales_Value`]: Math.round(sumOf(lines, (line) => line[m].lastYear.value)),
  } as References<M> & ReferenceValues<M>
}

/** A product has the mark of the first of its SKUs that has one. */
function colourOf(lines: readonly PlanLine[], month: Month) {
  const marked = lines.find(({ material }) => isRpr(material))
  return marked ? rprColourOf(marked.material, month) : ''
}

function rprOf<M extends string>(m: M, lines: readonly PlanLine[], month: Month) {
  const colour = colourOf(lines, month)
  return { [`${m}Is_RPR`]: !!colour, [`${m}RPR_Color_Code`]: colour } as RprMarks<M>
}

/** Every record of one territory's month. Each lists all products and SKUs of the user's business. */
export function planRecordsOf(asker: Asker, named: PlanKey & MadeFrom) {
  const { company } = asker
  const { territory, month, ladder } = planNamed(asker, named)
  const [next, third, current] = [addMonths(month, 1), addMonths(month, 2), monthOf(company.today)]
  const plan = planOf(asker, territory, month)
  const adhoc = adhocQuantitiesOf(asker, territory, month)

  const known = new Map(planLinesOf(asker, territory, month).map((line) => [line.material, line]))
  const skus = [...company.materials.values()]
    .filter(({ lob }) => lobsOf(asker).includes(lob))
    .map((material) => known.get(material) ?? blankLine(territory.territories[0]!, material))
  const products = company.products.filter(({ lob }) => lobsOf(asker).includes(lob))
  const skusOf = (product: Product) => skus.filter(({ material }) => material.product === product)

  const figuresIn = (months: Month[]) =>
    figuresBy(company, { territories: territory.territories, lobs: lobsOf(asker), months }, (pack) => pack)
  const sofar = { C: figuresIn([current]), YTD: figuresIn(monthsToDate(company)) }

  function quantitySofar(lines: PlanLine[], period: keyof typeof sofar, figure: 'aopb' | 'sales') {
    const quantityOf = (material: Material) => sofar[period].get(material)?.[figure].quantity ?? 0
    return getFixed(
      sumOf(lines, ({ material }) => quantityOf(material)),
      1,
    )
  }

  const figuresOf = (lines: PlanLine[]) => ({
    ...referencesOf('N', lines),
    ...referencesOf('NN', lines),
    ...rprOf('N', lines, month),
    ...rprOf('NN', lines, next),
  })

  const plannedLine = (product: Product, lines: PlanLine[]) => ({
    Product_Code: product.code,
    Product_Name: product.name,
    Category_Code: product.category.code,
    Category_Name: product.category.name,
    LOB_Code: product.lob,
    Is_Overall: lines.some(({ material }) => known.has(material)),
    ...figuresOf(lines),
  })

  function productQuantities({ code, name }: Product) {
    const { whole, next } = plan.products.get(code) ?? {}
    return { Product_Code: code, Product_Name: name, NForecast_Qty: text(whole), NNForecast_Qty: text(next) }
  }

  const skuQuantities = ({ material, forecast }: PlanLine) => ({
    Material_Code: material.code,
    Material_Name: material.name,
    Conversion_Factor: material.conversionFactor,
    NForecast_Qty1: text(forecast?.first),
    NForecast_Qty2: text(forecast?.second),
    NNForecast_Qty: text(forecast?.next),
    NAdhoc_Qty: text(adhoc.get(material.code)),
  })

  const plannedProduct = (product: Product): PlannedProductLine => ({
    ...plannedLine(product, skusOf(product)),
    ...productQuantities(product),
    Is_Forecasted: plan.products.has(product.code),
  })

  const plannedSku = (line: PlanLine): PlannedSkuLine => ({
    ...plannedLine(line.material.product, [line]),
    ...skuQuantities(line),
    Is_Forecasted: !!line.forecast,
  })

  const entryRecord = (product: Product, lines: PlanLine[]) => ({
    ...figuresOf(lines),
    ...rprOf('C', lines, current),
    ...rprOf('NNN', lines, third),
    CMonth: monthName(current),
    CYear: yearOf(current),
    LYear: yearOf(addMonths(month, -12)),
    NMonth: monthName(month),
    NYear: yearOf(month),
    NNMonth: monthName(next),
    NNYear: yearOf(next),
    NNNMonth: monthName(third),
    NNNYear: yearOf(third),
    CAOPB_Qty: quantitySofar(lines, 'C', 'aopb'),
    CSales_Qty: quantitySofar(lines, 'C', 'sales'),
    YTD_AOPB_Qty: quantitySofar(lines, 'YTD', 'aopb'),
    YTD_Sales_Qty: quantitySofar(lines, 'YTD', 'sales'),
    NScheme: schemesOf(product, month),
    NNScheme: schemesOf(product, next),
  })

  function skuRecord(line: PlanLine) {
    const { material, price, forecast } = line
    const record = entryRecord(material.product, [line])
    const ofProduct = productQuantities(material.product)
    return {
      ...record,
      ...skuQuantities(line),
      Product_Code: ofProduct.Product_Code,
      NProduct_Forecast_Qty: ofProduct.NForecast_Qty,
      NNProduct_Forecast_Qty: ofProduct.NNForecast_Qty,
      NValue_On_NRV: valueOnNrv(price, forecast ? forecast.first + forecast.second : ''),
      NNValue_On_NRV: valueOnNrv(price, forecast?.next ?? ''),
      NIs_Scheme: record.NScheme.length ? '1' : '0',
      NNIs_Scheme: record.NNScheme.length ? '1' : '0',
    }
  }

  function offer(product: Product, lines: PlanLine[], Is_Planned: boolean) {
    const [RPR_Color_Code, Scheme] = [colourOf(lines, month), schemesOf(product, month)]
    const AOPB_Qty = referencesOf('N', lines).NAOPB_Qty
    const marks = { Is_RPR: !!RPR_Color_Code, RPR_Color_Code, Is_Scheme: Scheme.length > 0, Scheme }
    return { Category: product.category.name, ...marks, AOPB_Qty, Is_Planned }
  }

  const offeredProduct = (product: Product) => ({
    Product_Code: product.code,
    Product_Name: product.name,
    Forecast_Qty: productQuantities(product).NForecast_Qty,
    ...offer(product, skusOf(product), plan.products.has(product.code)),
  })

  const offeredSku = (line: PlanLine) => ({
    Material_Code: line.material.code,
    Material_Name: line.material.name,
    ...offer(line.material.product, [line], !!line.forecast),
  })

  const request = {
    Request_Code: requestCodeOf(territory, month),
    Territory_Code: territory.code,
    Territory_Name: territory.name,
  }
  const detailHeader = { ...request, Current_Month: monthName(month), Current_Year: yearOf(month) }

  function planHeader(): PlanHeader {
    const { NAOPB_Value, NLY_Sales_Value, NNAOPB_Value, NNLY_Sales_Value } = figuresOf(skus)
    const months = { NMonth: monthName(month), NNMonth: monthName(next), NNNMonth: monthName(third) }
    const values = { NAOPB_Value, NLY_Sales_Value, NNAOPB_Value, NNLY_Sales_Value }
    return { ...request, ...monthFields(month), ...months, ...values }
  }

  /** In the order of the codes; all when none are named. */
  const chosen = <Item>(items: readonly Item[], codeOf: (item: Item) => string, codes?: string) =>
    codes?.split(',').flatMap((code) => items.filter((item) => codeOf(item) === code)) ?? items
  const chosenProducts = (codes?: string) => chosen(products, ({ code }) => code, codes)

  return {
    PlannedProduct: (): PlannedProducts => ({
      ...planHeader(),
      Product_Details: products.map(plannedProduct),
    }),

    PlannedMaterial(): PlannedSkus {
      const Overall_Status = planStatusOf(ladder, territory)
      const rpr = skus.filter(({ material }) => isRpr(material))
      const Reject_Reason = ladder.standingOf(territory).reason
      return {
        ...planHeader(),
        ...adhocFieldsOf(asker, territory, month),
        ...planSavings(asker, request.Request_Code).fieldsFor(named),
        Overall_Status,
        Reopen_Flag: isReopenedFor(asker) ? '1' : '0',
        Total_Material: skus.length,
        Total_RPR_Material: rpr.length,
        Total_Planned_Material: plan.skus.size,
        Total_Planned_RPR_Material: rpr.filter(({ forecast }) => forecast).length,
        Location_Info: [{ Location_Name: territory.name, Overall_Status, Reject_Reason }],
        Material_Detail: skus.map(plannedSku),
      }
    },

    ProductList: (): ProductList => ({ Product_Details: products.map(offeredProduct) }),

    /** "NA" names the planned products. */
    MaterialList: (codes?: string): MaterialList => ({
      ...detailHeader,
      Product_Details: chosenProducts(codes === 'NA' ? [...plan.products.keys()].join() : codes).map(
        (product) => ({ ...offeredProduct(product), Material_List: skusOf(product).map(offeredSku) }),
      ),
    }),

    ProductDetail: (codes?: string): ProductDetail => ({
      ...detailHeader,
      Product_Details: chosenProducts(codes).map((product) => ({
        ...entryRecord(product, skusOf(product)),
        ...productQuantities(product),
        Material_Scheme_Info: [...schemesOf(product, month), ...schemesOf(product, next)],
      })),
    }),

    MaterialDetail: (codes?: string): MaterialDetail => ({
      ...detailHeader,
      Material_Details: chosen(skus, ({ material }) => material.code, codes).map(skuRecord),
    }),
  }
}
