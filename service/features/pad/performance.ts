// The heat map of PAD against its targets, the market and the sales, and the lists behind its labels.
import { sumOf } from '@/core/lists'
import { getFixed } from '@/core/money'
import type {
  Acres,
  Goods,
  ListRequest,
  MapRequest,
  PcslType,
  PerformanceRow,
  PerformanceService,
} from '@/features/pad/performance/contract'
import {
  COMPARISONS,
  figuresFrom,
  getConversionMapping,
  percentagesOf,
  scaledRows,
} from '@/features/pad/performance/figures'
import { ALL } from '@/features/pad/performance/initiatives'
import { itemOf, listedAxis, rowTitle } from '@/ui/heatmap/axes'
import {
  channelStockBy,
  figuresBy,
  matcher,
  monthOf,
  prepareFigures,
  type Amount,
  type Company,
  type Customer,
  type Material,
  type Month,
  type Product,
  type Territory,
} from '../../company'
import { featureState, ok, refuse, type Context, type Handlers, type Received } from '../../server/handler'
import { monthLabel, pageOf, rowsOf, titledLabel } from '../../server/pivot'
import { sheetOf, storeWorkbook } from '../../server/workbooks'
import { padSelectionOf, submittedIn, targetSharesIn, type PadSelection, type TargetShare } from './figures'
import { initiativesOf } from './lists'

interface Fact {
  territory: Territory
  product: Product
  crop: string
  /** Read only where an axis holds months. */
  month: Month
  figures: Partial<Record<keyof (Acres & Goods), number>>
  /** Its market is there only once, in however many months it stands. */
  target?: TargetShare
}

/** A product's dose for an acre, and the mean list price of its packs. */
const ratesOf = featureState(
  (company) =>
    new Map(
      [...new Map(company.padTargets.map(({ product, dose }) => [product, dose]))].map(([product, dose]) => {
        const packs = [...company.materials.values()].filter((pack) => pack.product === product)
        return [product, { dose, price: sumOf(packs, ({ listPrice }) => listPrice) / packs.length }]
      }),
    ),
)

/** What acres of a product count for as land, and as the goods that they take. */
function measureOf(company: Company, request: Received<MapRequest>) {
  const isValue = request.Value_Type === 'VALUE'
  function goods(acres: number, product: Product) {
    const { dose = 0, price = 0 } = ratesOf(company).get(product) ?? {}
    return acres * dose * (isValue ? price : 1)
  }
  return {
    goods,
    land: (acres: number, product: Product) => (isValue ? goods(acres, product) : acres),
    of: (amount?: Amount) => amount?.[isValue ? 'value' : 'quantity'] ?? 0,
  }
}

type Measure = ReturnType<typeof measureOf>

function selectionOf(context: Context, request: Received<MapRequest>) {
  const { Zone, State, Region, Territory, Initiative = 'NA' } = request
  const initiatives = Initiative.split(',').filter((name) => name !== ALL)
  return padSelectionOf(context, {
    ...request,
    Zone_Code: Zone,
    State_Code: State,
    Region_Code: Region,
    Territory_Code: Territory,
    Initiative_Name: initiatives.join() || 'NA',
  })
}

function workIn(company: Company, selection: PadSelection, { land, goods }: Measure): Fact[] {
  const records = submittedIn(company, selection).map(({ territory, product, crop, day, acres }) => ({
    territory,
    product,
    crop,
    month: monthOf(day),
    figures: { Pad_Actual: land(acres, product), Potential_Sales: goods(acres, product) },
  }))
  const targets = targetSharesIn(company, selection).flatMap((target) => {
    const { territory, product, crop, months, acresPerMonth } = target
    return selection.months.map((month) => ({
      territory,
      product,
      crop,
      month,
      target,
      figures: { Pad_Target: months.includes(month) ? land(acresPerMonth, product) : 0 },
    }))
  })
  return [...records, ...targets]
}

/**
 * A product's sales count in the territories that have a target for it. No invoice names a crop, so they are
 * spread evenly over the crops of those targets.
 */
function tradeIn(
  { company, user }: Context,
  selection: PadSelection,
  spans: Month[][],
  measure: Measure,
): Fact[] {
  const keyOf = (product: Product, territory: Territory) => `${product.code} ${territory.id}`
  const worked = new Map<string, { territory: Territory; product: Product; crops: Set<string> }>()
  for (const { territory, product, crop } of targetSharesIn(company, { ...selection, crops: 'NA' })) {
    const key = keyOf(product, territory)
    if (!worked.has(key)) worked.set(key, { territory, product, crops: new Set() })
    worked.get(key)!.crops.add(crop)
  }
  const isCrop = matcher(selection.crops)
  const products = new Set([...worked.values()].map(({ product }) => product))
  const packs = ({ product }: Material) => products.has(product)
  const keyOfSale = ({ product }: Material, { territory }: Customer) => keyOf(product, territory)

  return spans.flatMap((months) => {
    const area = { territories: selection.territories, lobs: user.lobs, months, packs }
    const sold = figuresBy(company, area, keyOfSale)
    const stocks = channelStockBy(company, area, keyOfSale)
    return [...worked].flatMap(([key, { territory, product, crops }]) => {
      const figures = {
        Sales: measure.of(sold.get(key)?.sales) / crops.size,
        Liq_Conversion: measure.of(stocks.get(key)?.liquidation) / crops.size,
      }
      return [...crops]
        .filter(isCrop)
        .map((crop) => ({ territory, product, crop, month: months[0]!, figures }))
    })
  })
}

function sumUp(facts: readonly Fact[], { land, goods }: Measure) {
  const sums = figuresFrom((member) => sumOf(facts, ({ figures }) => figures[member] ?? 0))
  const targets = [...new Set(facts.flatMap(({ target }) => target ?? []))]
  sums.Brenvik_Mi = sumOf(targets, ({ marketAcres, product }) => land(marketAcres, product))
  sums.Acrage = sumOf(targets, ({ marketAcres, product }) => goods(marketAcres, product))
  sums.Conversion = Math.min(sums.Potential_Sales, sums.Sales)
  const figures = figuresFrom((member) => getFixed(sums[member]))
  return { ...figures, ...percentagesOf(figures) }
}

const namedLabel = (name: string) => ({ Id: name, Title: name })

async function pivotOf(context: Context, request: Received<MapRequest>) {
  const selection = selectionOf(context, request)
  const measure = measureOf(context.company, request)
  const isByMonth = [request.X_Axis, request.Y_Axis].includes('MONTH')
  const spans = isByMonth ? selection.months.map((month) => [month]) : [[...selection.months]]
  await prepareFigures(context.company, selection.territories)
  return {
    facts: selection.months.length
      ? [...workIn(context.company, selection, measure), ...tradeIn(context, selection, spans, measure)]
      : [],
    sum: (facts: readonly Fact[]) => sumUp(facts, measure),
    axes: {
      ZONE: ({ territory }: Fact) => titledLabel(territory.zone),
      REGION: ({ territory }: Fact) => titledLabel(territory.region),
      TERRITORY: ({ territory }: Fact) => titledLabel(territory),
      PRODUCT: ({ product }: Fact) => namedLabel(product.name),
      CROP: ({ crop }: Fact) => namedLabel(crop),
      MONTH: ({ month }: Fact) => monthLabel(month),
    },
  }
}

const listOf = async (context: Context, request: Received<ListRequest>): Promise<PerformanceRow[]> =>
  rowsOf(await pivotOf(context, request), request, request.isTotal === 'true')

/** That of the list on the screen, but amounts in rupees. */
const fileScale = (Value_Type: string, role: string) =>
  Value_Type === 'VALUE'
    ? { divider_val: 1, label: '₹', divider_acre: 1, acreLabel: '₹', decimalPoint: 0 }
    : getConversionMapping(Value_Type, role)

const actor = 'Employee_Code'

export const padPerformance: Handlers<PerformanceService> = {
  'PAD/GetInitiativeListForHeatmap': {
    actor,
    answer: (_, context) =>
      ok({
        Initiative_List: [ALL, ...initiativesOf(context)].map((Initiative_Name) => ({ Initiative_Name })),
      }),
  },

  'PAD/GetPadHeatMap': {
    actor,
    async answer(request, context) {
      if (!Object.hasOwn(COMPARISONS, request.PCSL_Type)) refuse('The comparison is not valid.')
      const { member } = COMPARISONS[request.PCSL_Type as PcslType]
      return ok(pageOf(await pivotOf(context, request), request, (figures) => ({ pct: figures[member] })))
    },
  },

  'PAD/Get_PAD_DrillDown': {
    actor,
    answer: async (request, context) => ok({ ListArr: await listOf(context, request) }),
  },

  'PAD/GetPADDrilldownFile': {
    actor,
    async answer(request, context) {
      const scale = fileScale(request.Value_Type, context.user.role)
      const [land, goods] = [scale.acreLabel, scale.label].map((label) => label.replace(/^\* |[()]/g, ''))
      const list = await listOf(context, request)
      const { rows, total } = scaledRows(list, scale, listedAxis(request) === 'MONTH')
      const sheet = sheetOf('PAD performance', [...rows, total], {
        [itemOf(listedAxis(request))]: (row) => rowTitle(row, request),
        [`PAD (${land})`]: (row) => row.Pad_Actual,
        [`PAD Target (${land})`]: (row) => row.Pad_Target,
        [`Brenvik MI (${land})`]: (row) => row.Brenvik_Mi,
        [`Potential Sales (${goods})`]: (row) => row.Potential_Sales,
        [`Sales (${goods})`]: (row) => row.Sales,
        [`Liquidity (${goods})`]: (row) => row.Liq_Conversion,
        'PAD Target %': (row) => row.Pad_Target_Pct,
        'Brenvik MI %': (row) => row.Brenvik_Mi_Pct,
        'Sales %': (row) => row.Sales_Pct,
        'Liquidity %': (row) => row.Liquidity_Pct,
      })
      return ok({ URL: await storeWorkbook(context, 'PAD performance', sheet) })
    },
  },
}
