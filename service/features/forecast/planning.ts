/*
 * Answers the planning requests: reading a territory's plan, exporting it as a workbook, and
 * saving or submitting it. Reads build one plan record and hand it to the reply functions; exports
 * turn such a reply into grid rows, add a total and store the sheet. Writes go through
 * `changePlan`, which gives the handler a copy of the plan to edit and then moves the ladder,
 * publishes on submit and stores the copy. Entered quantities arrive as text, and blank ones
 * remove a record instead of planning zero.
 */
import type {
  ForecastPlanService,
  PlanKey,
  ProductQuantities,
  SkuQuantities,
  ViewSettings,
} from '@/features/forecast/contract'
import { NOTHING_PLANNED, isEmpty } from '@/features/forecast/figures'
import { productColumns, skuColumns, titleWithUnit, type GridColumn } from '@/features/forecast/grid/columns'
import { productRows, skuRows, totalOf, type GridRow } from '@/features/forecast/grid/rows'
import { SKU_VIEW } from '@/features/forecast/grid/view'
import type { MadeFrom } from '@/planning/savings'
import { ok, refuse, type Context, type Handlers, type Received } from '../../server/handler'
import { planSavings } from '../../server/savings'
import { sheetOf, storeWorkbook } from '../../server/workbooks'
import { planNamed, planRecordOf, requestCodeOf } from './planRecords'
import * as Replies from './planReplies'
import { lobsOf, planOf, publishPlan, storePlan, type Plan } from './plans'

/** Nothing when all are empty: the record is then not planned. */
function quantitiesIn<Name extends string>(entered: Record<Name, string | undefined>) {
  // The names given by the caller become the keys of the result: first '25', second '15' and next
  // '30' give the numbers 25, 15 and 30 under the same names.
  const entries = Object.entries<string | undefined>(entered)
  // Has to come before the check for numbers, which would otherwise refuse a record that is being
  // cleared.
  if (entries.every(([, text]) => isEmpty(text))) return undefined
  // Emptiness is tested on its own because Number('') is 0 and would pass as a number. A record
  // with one blank among filled months is refused, not completed with a zero.
  if (!entries.every(([, text]) => !isEmpty(text) && Number.isFinite(Number(text))))
    refuse('A forecast needs a number for each of its months.')
  return Object.fromEntries(entries.map(([name, text]) => [name, Number(text)])) as Record<Name, number>
}

/** Its SKUs go with it: no list of products would show that they are still forecast. */
function removeProduct({ company }: Context, { products, skus }: Plan, code: string) {
  // A code without an entry among the plan's products ends here, and its SKUs stay as they are.
  if (!products.delete(code)) return
  // Deleting the key being visited doesn't disturb the iteration of a Map. The lookup relies on
  // the company knowing each planned SKU.
  for (const sku of skus.keys()) if (company.materials.get(sku)!.product.code === code) skus.delete(sku)
}

function enterProducts(context: Context, plan: Plan, lines: Received<ProductQuantities[]> = []) {
  for (const { Product_Code, NForecast_Qty, NNForecast_Qty } of lines) {
    // An unknown code has no lob of its own and goes through the same range check as a product of
    // the other business.
    const lob = context.company.products.find(({ code }) => code === Product_Code)?.lob ?? ''
    if (!lobsOf(context).includes(lob)) refuse(`The product ${Product_Code} is not in your range.`)
    const forecast = quantitiesIn({ whole: NForecast_Qty, next: NNForecast_Qty })
    // The lines are merged into the plan: products not named keep their forecast, and a blank line
    // takes out the product together with its SKUs.
    if (forecast) plan.products.set(Product_Code, forecast)
    else removeProduct(context, plan, Product_Code)
  }
}

/**
 * An omitted list changes nothing. The products' quantities are not recomputed from the SKUs
 * entered here, so the two levels can differ.
 */
function enterSkus(context: Context, { skus }: Plan, lines: Received<SkuQuantities[]> = []) {
  for (const {
    Material_Code,
    NForecast_Qty1: first,
    NForecast_Qty2: second,
    NNForecast_Qty: next,
  } of lines) {
    const lob = context.company.materials.get(Material_Code)?.lob ?? ''
    if (!lobsOf(context).includes(lob)) refuse(`The SKU ${Material_Code} is not in your range.`)
    const forecast = quantitiesIn({ first, second, next })
    if (forecast) skus.set(Material_Code, forecast)
    else skus.delete(Material_Code)
  }
}

/** A refusal at any step leaves the plan and its standing as they were. What `change` gives goes into the reply. */
function changePlan(
  context: Context,
  request: PlanKey & MadeFrom & { Save_Type: string },
  change: (plan: Plan) => object | void,
) {
  const { territory, month, ladder } = planNamed(context, request)
  const Request_Code = requestCodeOf(territory, month)
  const savings = planSavings(context, Request_Code)
  // Checked before anything is changed; the matching note is made only after the plan has been
  // stored, so a refused request leaves none.
  savings.check(request)
  // `planOf` gives a copy, so `change` may edit it freely. Until storePlan runs, a refusal simply
  // drops the edits.
  const plan = planOf(context, territory, month)
  const told = change(plan) || {}

  if (request.Save_Type === 'SUBMIT') {
    // Only the SKUs count here: a plan with product quantities alone can be saved but not
    // submitted.
    if (!plan.skus.size) refuse(NOTHING_PLANNED)
    // The ladder comes before publishing, so that a submission it refuses never reaches the
    // company's forecast.
    ladder.submit(context.user, territory)
    publishPlan(context, territory, month, plan)
  } else {
    // Every Save_Type other than 'SUBMIT' ends here, 'DELETE' included.
    ladder.save(context.user, territory)
  }
  storePlan(context, territory, month, plan)
  savings.note(request)
  return ok({ Request_Code, ...told })
}

/**
 * Settings missing from the request come from SKU_VIEW. Month_Type is narrowed to 'N' or 'NN'
 * because the exports build the header keys NMonth and NNMonth from it; any value but 'NN' becomes
 * 'N'.
 */
function viewOf(request: Partial<Received<ViewSettings>>) {
  const view = { ...SKU_VIEW, ...request } as ViewSettings
  return { ...view, Month_Type: view.Month_Type === 'NN' ? ('NN' as const) : ('N' as const) }
}

type FileColumn<Row> = Pick<GridColumn, 'title' | 'unit'> & {
  figure: (row: Row) => number | string | undefined
}

/** The file shows what the screen shows under the same settings. */
export async function planFile<Row extends GridRow>(
  context: Context,
  name: string,
  { Conversion_Type }: Pick<ViewSettings, 'Conversion_Type'>,
  rows: Row[],
  columns: FileColumn<Row>[],
) {
  // The titles become object keys, so they must differ once the unit is added: of two equal ones
  // only the later column would be left.
  const sheet = sheetOf('Forecast', rows, {
    Name: (row) => row.display_Name,
    ...Object.fromEntries(columns.map((column) => [titleWithUnit(column, Conversion_Type), column.figure])),
  })
  return ok({ URL: await storeWorkbook(context, name, sheet) })
}

export const forecastPlanning: Handlers<ForecastPlanService> = {
  'ForecastPLanning_atProductLevel/FCEnforcer': {
    actor: 'Employee_Code',
    answer: () => ({ ...ok(null), Status: 0, Msg_Type: '1', Msg: '' }),
  },
  'ForecastPLanning_atProductLevel/GetPlannedProduct': {
    actor: null,
    answer: (request, context) => ok(Replies.plannedProductOf(planRecordOf(context, request))),
  },
  'ForecastPLanning_atProductLevel/GetPlannedMaterial': {
    actor: 'Employee_Code',
    answer: (request, context) => ok(Replies.plannedMaterialOf(planRecordOf(context, request))),
  },
  'ForecastPLanning_atProductLevel/GetProductList': {
    actor: null,
    answer: (request, context) => ok(Replies.productListOf(planRecordOf(context, request))),
  },
  'ForecastPLanning_atProductLevel/GetMaterialList': {
    actor: null,
    answer: (request, context) =>
      ok(Replies.materialListOf(planRecordOf(context, request), request.Products)),
  },
  'ForecastPLanning_atProductLevel/GetProductDetail': {
    actor: 'Employee_Code',
    answer: (request, context) =>
      ok(Replies.productDetailOf(planRecordOf(context, request), request.Product)),
  },
  'ForecastPLanning_atProductLevel/GetMaterialDetail': {
    actor: 'Employee_Code',
    answer: (request, context) =>
      ok(Replies.materialDetailOf(planRecordOf(context, request), request.Material)),
  },
  'ForecastPLanning_atProductLevel/GetForecastOfflineData': {
    actor: 'Employee_Code',
    // One record serves all six parts, so they describe the same state of the plan. No codes are
    // passed, which makes the lists complete.
    answer(request, context) {
      const plan = planRecordOf(context, request)
      return ok({
        ProductList: Replies.productListOf(plan),
        ProductDetail: Replies.productDetailOf(plan),
        PlannedProduct: Replies.plannedProductOf(plan),
        MaterialList: Replies.materialListOf(plan),
        MaterialDetail: Replies.materialDetailOf(plan),
        PlannedMaterial: Replies.plannedMaterialOf(plan),
      })
    },
  },

  'ForecastPLanning_atProductLevel/GetPlannedProductDetail_Excel': {
    actor: 'Employee_Email',
    answer(request, context) {
      const view = viewOf(request)
      const plan = Replies.plannedProductOf(planRecordOf(context, request))
      const name = `Product forecast ${plan.Territory_Name} ${plan[`${view.Month_Type}Month`]}`
      const rows = productRows(plan.Product_Details, view)
      // The total is computed from the rows before it is appended, so it doesn't count itself.
      return planFile(context, name, view, [...rows, totalOf('Total', rows)], productColumns(view))
    },
  },
  'ForecastPLanning_atProductLevel/GetPlannedMaterial_Excel': {
    actor: 'Employee_Code',
    answer(request, context) {
      const view = viewOf(request)
      // Kept because two replies are made from it: the SKU rows also need the details of the
      // products.
      const record = planRecordOf(context, request)
      const plan = Replies.plannedMaterialOf(record)
      const rows = skuRows(plan.Material_Detail, Replies.plannedProductOf(record).Product_Details, view)
      const name = `SKU forecast ${plan.Territory_Name} ${plan[`${view.Month_Type}Month`]}`
      return planFile(context, name, view, [...rows, totalOf('Total', rows)], skuColumns(view))
    },
  },

  'ForecastPLanning_atProductLevel/SaveProductDetail': {
    actor: 'Requester',
    nested: { Product_Details: [{}] },
    answer: (request, context) =>
      changePlan(context, request, (plan) => {
        // Counted as a difference because SKUs go both when products are deleted and when a
        // product's quantities are entered blank: 12 before and 9 after give 3.
        const before = plan.skus.size
        if (request.Save_Type === 'DELETE')
          request.Product?.split(',').forEach((code) => removeProduct(context, plan, code))
        else enterProducts(context, plan, request.Product_Details)
        return { Deleted_Materials: before - plan.skus.size }
      }),
  },
  'ForecastPLanning_atProductLevel/SaveMaterialDetail': {
    actor: 'Requester',
    nested: { Material_Details: [{}] },
    // Both branches give undefined, so the reply has just the Request_Code. A deletion takes a
    // comma-separated list of codes and, without one, removes nothing.
    answer: (request, context) =>
      changePlan(context, request, (plan) =>
        request.Save_Type === 'DELETE'
          ? request.Material?.split(',').forEach((code) => plan.skus.delete(code))
          : enterSkus(context, plan, request.Material_Details),
      ),
  },
  'ForecastPLanning_atProductLevel/SubmitForecast': {
    actor: 'Employee_Code',
    nested: { Material_Details: [{}] },
    answer: (request, context) =>
      changePlan(context, request, (plan) => {
        // The request's lines replace all planned SKUs, where SaveMaterialDetail merges them; the
        // product quantities stay. Save_Type still decides whether the plan is submitted.
        plan.skus.clear()
        enterSkus(context, plan, request.Material_Details)
      }),
  },
  'ForecastPLanning_atProductLevel/SaveOfflineForecast': {
    actor: 'Employee_Code',
    nested: { Product_Details: [{}], Material_Details: [{}] },
    answer: (request, context) =>
      changePlan(context, request, (plan) => {
        plan.products.clear()
        plan.skus.clear()
        // Products go before SKUs: a blank product line removes that product's SKUs, and in the
        // other order it could take out lines entered by the same request.
        enterProducts(context, plan, request.Product_Details)
        enterSkus(context, plan, request.Material_Details)
      }),
  },
}
