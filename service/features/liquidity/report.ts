import { getFixed } from '@/core/money'
import type { LiquidityReportRequest, LiquidityReportService } from '@/features/liquidity/contract'
import {
  channelStockBy,
  figuresBy,
  liquidationPercentage,
  noChannelStock,
  noFigures,
  type Amount,
  type ChannelStock,
  type Customer,
  type Material,
} from '../../company'
import { byName, dimensionOf, keysBy, type Named } from '../../server/dimensions'
import { ok, refuse, type Context, type Handlers, type Received } from '../../server/handler'
import { sheetOf, storeWorkbook } from '../../server/workbooks'
import { codeUnder, columnsNamed, drillInto, sortedAsShown, titleOf } from '../drilldown/rows'

type Request = Received<LiquidityReportRequest>
type Stock = ChannelStock & { returns: Amount }
type Line = { names: Named[]; stock: Stock }

const STOCKS: Record<string, keyof Stock> = {
  'Opening Stock': 'opening',
  Sales: 'sales',
  Returns: 'returns',
  'Distr. Stock': 'distributor',
  'Dealer Stock': 'dealer',
  'Closing Stock': 'closing',
  Liquidation: 'liquidation',
}

const amounts = (suffix: string, measure: keyof Amount) =>
  Object.fromEntries(
    Object.entries(STOCKS).map(([title, member]) => [
      `${title} ${suffix}`,
      ({ stock }: Pick<Line, 'stock'>) => getFixed(stock[member][measure]),
    ]),
  )

const MEASURES: Record<string, (line: Pick<Line, 'stock'>) => number | null> = {
  ...amounts('Qty', 'quantity'),
  'Liquidation %'({ stock }) {
    const percentage = liquidationPercentage(stock)
    return percentage === undefined ? null : getFixed(percentage, 1)
  },
  ...amounts('Value', 'value'),
}

/** For a file, which has whole figures as the screen does, and says of what. */
const COLUMNS = Object.fromEntries(
  Object.entries(MEASURES).map(([title, of]) => {
    if (title.endsWith('%')) return [title, { [title]: of }]
    const unit = title.endsWith('Qty') ? 'kg / L' : '₹'
    return [title, { [`${title} (${unit})`]: (line: Pick<Line, 'stock'>) => Math.round(of(line)!) }]
  }),
)

async function linesBy(context: Context, request: Request, types: string[]): Promise<Line[]> {
  const { selection, isOnPath } = await drillInto(context, {
    LOB: request.LOB,
    Zone: request.ZoneFilter,
    Region: request.RegionFilter,
    Territory: request.TerritoryFilter,
    category: request.ProductCategoryFilter,
    FY: request.FY,
    From: request.FromMonth,
    To: request.ToMonth,
    code: request.DrillDownCode,
  })
  const namesOf = keysBy(types.map(dimensionOf))
  const keyOf = (pack: Material, customer: Customer) =>
    isOnPath(pack, customer) ? namesOf(pack, customer) : undefined
  const sales = figuresBy(context.company, selection, keyOf)
  return [...channelStockBy(context.company, selection, keyOf)]
    .flatMap(([names, stock]) =>
      names ? { names, stock: { ...stock, returns: (sales.get(names) ?? noFigures()).returns } } : [],
    )
    .sort((a, b) => a.names.reduce((order, name, place) => order || byName(name, b.names[place]!), 0))
}

function totalOf(lines: Line[]) {
  const total: Stock = { ...noChannelStock(), returns: noFigures().returns }
  for (const { stock } of lines) {
    for (const member of Object.values(STOCKS)) {
      total[member].quantity += stock[member].quantity
      total[member].value += stock[member].value
    }
  }
  return total
}

const valuesOf = (stock: Stock) =>
  Object.fromEntries(Object.entries(MEASURES).map(([title, of]) => [title, { Value: of({ stock }) }]))

async function report(request: Request, context: Context) {
  const type = request.SelectFilterParam1
  const lines = await linesBy(context, request, [type])
  return ok({
    Total: valuesOf(totalOf(lines)),
    Data: lines.map(({ names: [named], stock }) => ({
      Title: titleOf(type, named!),
      Code: codeUnder(request.DrillDownCode, type, named!),
      Value_Data: valuesOf(stock),
    })),
  })
}

const actor = 'EmployeeCode'

export const liquidityReport: Handlers<LiquidityReportService> = {
  'LiquidityTracking/GetLiquidityReport': { actor, answer: report },
  'LiquidityTracking/GetLTReport': { actor, answer: report },

  'LiquidityTracking/GetLiquidityReport_Excel': {
    actor,
    async answer(request, context) {
      const type = request.SelectFilterParam1
      const lines = await linesBy(context, request, [type])
      const total: Line = { names: [{ code: '', name: 'Total' }], stock: totalOf(lines) }
      const columns = columnsNamed<Line>(request.Columns, {
        Name: { Name: (line) => (line === total ? 'Total' : titleOf(type, line.names[0]!)) },
        ...COLUMNS,
      })
      const shown = sortedAsShown(lines, request, ({ stock }) => valuesOf(stock))
      const sheet = sheetOf(`By ${type}`, [...shown, total], columns)
      return ok({ URL: await storeWorkbook(context, 'Liquidity report', sheet) })
    },
  },

  'LiquidityTracking/DownloadLiquidityReportWebExcel': {
    actor,
    async answer(request, context) {
      const format = request.ReportSelection
      if (format !== 'Product' && format !== 'Customer') refuse('The report format is not valid.')
      const types = ['Zone', 'Region', 'Territory', format]
      const sheet = sheetOf(`By ${format}`, await linesBy(context, request, types), {
        ...Object.fromEntries(types.map((type, place) => [type, ({ names }: Line) => names[place]!.name])),
        Code: ({ names }) => names.at(-1)!.code,
        ...Object.assign({}, ...Object.values(COLUMNS)),
      })
      return { ...ok({ URL: await storeWorkbook(context, 'Full liquidity report', sheet) }), StatusCode: 200 }
    },
  },
}
