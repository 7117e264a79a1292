// The heat map of sales, supply and stock against the RFC, and the lists behind its labels.
import { sumOf } from '@/core/lists'
import { getFixed, toNumber } from '@/core/money'
import type {
  AvailabilityRow,
  AvailabilityService,
  ListRequest,
  MapRequest,
  PctType,
  Quantities,
} from '@/features/dispatch/availability/contract'
import {
  cellOf,
  COMPARISONS,
  getConversionMapping,
  totalOf,
  withPercentages,
} from '@/features/dispatch/availability/figures'
import { itemOf, listedAxis, rowTitle } from '@/ui/heatmap/axes'
import { priceAt, type Amount, type Company, type Depot, type Material, type Month } from '../../company'
import { ok, refuse, type Context, type Handlers, type Received } from '../../server/handler'
import { codedLabel, monthLabel, pageOf, rowsOf, titledLabel } from '../../server/pivot'
import { sheetOf, storeWorkbook } from '../../server/workbooks'
import {
  depotFiguresBy,
  isSelected,
  noDepotFigures,
  prepareDepots,
  type DepotFigures,
  type DepotSelection,
} from './figures'
import { areaOf } from './plans'
import { depotsIn, lobsIn, monthsIn, packsIn } from './scope'
import { lengthOf, weeksIn, type Week } from './weeks'

/** A stretch of the period that has a label of its own; the whole period where no axis holds time. */
interface Span {
  month?: Month
  week?: Week
  days: number
}

/** A pack in a depot. */
interface Shelf {
  depot: Depot
  material: Material
}

interface Fact extends DepotFigures {
  shelf: Shelf
  span: Span
}

function spansOf({ months, weeks }: DepotSelection, axes: string[]): Span[] {
  const daysIn = (months: readonly Month[], weeks: readonly Week[]) =>
    sumOf(months, (month) => sumOf(weeks, (week) => lengthOf(month, week)))
  if (axes.includes('MONTH')) return months.map((month) => ({ month, days: daysIn([month], weeks) }))
  if (axes.includes('WEEK')) return weeks.map((week) => ({ week, days: daysIn(months, [week]) }))
  return [{ days: daysIn(months, weeks) }]
}

/** A pack that only lies in the depot has its facts too: it is part of its product's stock. */
function factsAt(company: Company, depot: Depot, selection: DepotSelection, spans: Span[]): Fact[] {
  const stocked = [...depot.stock]
    .filter(([, { current }]) => current)
    .map(([code]) => company.materials.get(code)!)
    .filter((material) => isSelected(selection, material))
  const spanOf = (month: Month, week: Week) =>
    spans.findIndex((span) => (span.month ?? month) === month && (span.week ?? week) === week)
  const packs = new Set(stocked)
  const sums = depotFiguresBy(company, { ...selection, depots: [depot] }, (material, _, month, week) => {
    packs.add(material)
    return `${material.code} ${spanOf(month, week)}`
  })
  return [...packs].flatMap((material) => {
    const shelf = { depot, material }
    return spans.map((span, index) => ({
      shelf,
      span,
      ...(sums.get(`${material.code} ${index}`) ?? noDepotFigures()),
    }))
  })
}

type Measure = (amount: Amount, material: Material) => number

function measureOf({ Value_Type, Conversion }: Received<MapRequest>): Measure {
  if (Value_Type === 'VALUE') return ({ value }) => value
  if (Conversion === 'CASES') return ({ quantity }, pack) => quantity / pack.conversionFactor
  return ({ quantity }) => quantity
}

function stockOn({ depot, material }: Shelf): Amount {
  const quantity = depot.stock.get(material.code)?.current ?? 0
  return { quantity, value: quantity * priceAt(depot, material) }
}

function sumUp(facts: readonly Fact[], measure: Measure) {
  const total = (figure: keyof DepotFigures) =>
    getFixed(sumOf(facts, (fact) => measure(fact[figure], fact.shelf.material)))
  const shelves = [...new Set(facts.map(({ shelf }) => shelf))]
  const days = sumOf([...new Set(facts.map(({ span }) => span))], (span) => span.days)
  const Stock = getFixed(sumOf(shelves, (shelf) => measure(stockOn(shelf), shelf.material)))
  const [RFC, Supply] = [total('rfc'), total('supply')]
  const Balance_Pending = getFixed(Math.max(0, RFC - Supply))
  return {
    ...withPercentages({ Stock, Sales: total('sales'), Supply, RFC, Balance_Pending }),
    StockOutDays: RFC ? Math.floor((Stock * days) / RFC) : undefined,
  }
}

/** In a narrow column its days stay on one line. */
const weekLabel = ({ title, days }: Week) => ({
  Id: days,
  Title: `${title} (${days.replace(' - ', '\u2011')})`,
})

async function pivotOf(context: Context, request: Received<MapRequest>) {
  const { company } = context
  const axes = [request.X_Axis, request.Y_Axis]
  if (axes.filter((name) => name === 'PRODUCT' || name === 'SKU').length !== 1)
    refuse('One axis must hold products or SKUs.')
  const selection: DepotSelection = {
    depots: depotsIn(context, request),
    lobs: lobsIn(context, request.LOB),
    months: monthsIn(context, request),
    weeks: weeksIn(request.Week),
    packs: packsIn(request.Product_Category, request.Product),
  }
  await prepareDepots(company, selection.depots)
  const spans = spansOf(selection, axes)
  const zones = new Map(selection.depots.map((depot) => [depot, areaOf(company, depot).territories[0]!.zone]))
  const measure = measureOf(request)
  return {
    facts: selection.depots.flatMap((depot) => factsAt(company, depot, selection, spans)),
    sum: (facts: readonly Fact[]) => sumUp(facts, measure),
    axes: {
      PRODUCT: ({ shelf }: Fact) => codedLabel(shelf.material.product),
      SKU: ({ shelf }: Fact) => codedLabel(shelf.material),
      ZONE: ({ shelf }: Fact) => titledLabel(zones.get(shelf.depot)!),
      DEPOT: ({ shelf }: Fact) => titledLabel(shelf.depot),
      MONTH: ({ span }: Fact) => monthLabel(span.month!),
      WEEK: ({ span }: Fact) => weekLabel(span.week!),
    },
  }
}

const listOf = async (context: Context, request: Received<ListRequest>): Promise<AvailabilityRow[]> =>
  rowsOf(await pivotOf(context, request), request, request.IsTotal === 'true')

/** In the list's own scale, but amounts in rupees. */
function figureColumns(request: Received<ListRequest>) {
  const { divider, label, decimalPoint } =
    request.Value_Type === 'VALUE'
      ? { divider: 1, label: '(₹)', decimalPoint: 0 }
      : getConversionMapping(request)
  const column = (title: string, member: keyof Quantities) => ({
    [`${title} ${label}`]: (row: AvailabilityRow) => getFixed(toNumber(row[member]) / divider, decimalPoint),
  })
  return {
    ...column('RFC', 'RFC'),
    ...column('Sales', 'Sales'),
    ...column('Supply', 'Supply'),
    ...column('Balance Pending', 'Balance_Pending'),
    ...column('Stock', 'Stock'),
  }
}

const actor = 'Employee_Code'

const drillDown: Handlers<AvailabilityService>['DispatchPlanning/Get_X_Axis_DrillDown'] = {
  actor,
  answer: async (request, context) => ok({ ListArr: await listOf(context, request) }),
}

export const availability: Handlers<AvailabilityService> = {
  'DispatchPlanning/GetHeatMap': {
    actor,
    async answer(request, context) {
      if (!Object.hasOwn(COMPARISONS, request.Pct_Type)) refuse('The comparison is not valid.')
      const type = request.Pct_Type as PctType
      const page = pageOf(await pivotOf(context, request), request, (figures) => cellOf(figures, type))
      return ok({ ...page, LocationType: request.Location_Type })
    },
  },

  'DispatchPlanning/Get_X_Axis_DrillDown': drillDown,
  'DispatchPlanning/Get_Y_Axis_DrillDown': drillDown,

  'DispatchPlanning/GetHeatMapFile': {
    actor,
    async answer(request, context) {
      const rows = await listOf(context, request)
      const total = totalOf(rows, request)
      const sheet = sheetOf(request.Selected_label || 'Availability', [...rows, total], {
        [itemOf(listedAxis(request))]: (row) => rowTitle(row, request),
        ...figureColumns(request),
        'Sales %': (row) => row.SalesPct,
        'Supply %': (row) => row.SupplyPct,
        'Balance Pending %': (row) => row.BalancePendingPct,
        'Days to Stock-out': (row) => row.StockOutDays,
      })
      return ok({ URL: await storeWorkbook(context, 'Product availability', sheet) })
    },
  },
}
