import {
  GetLiquidityReport_Excel,
  GetLiquidityTrackingReportDataNew,
} from '@/features/liquidity/LiquidityTrackingDao'
import { percentageText } from '@/ui/heatmap/percentages'
import type { ReportDescription } from '../description'
import { wholeText } from '../figures'
import type { Query } from '../query'
import { reportRequest } from './requests'

const STOCKS = [
  'Opening Stock',
  'Sales',
  'Returns',
  'Distr. Stock',
  'Dealer Stock',
  'Closing Stock',
  'Liquidation',
]
const PERCENTAGE = 'Liquidation %'

const isQuantity = (measure: string) => measure.includes('Qty')

export const liquidityReport = (divisor: () => number): ReportDescription<Query> => ({
  title: 'Liquidity Report',
  async read(query) {
    const { Data, Total } = await GetLiquidityTrackingReportDataNew(reportRequest(query))
    return { rows: Data, total: Total }
  },
  download: (query, table) => GetLiquidityReport_Excel({ ...reportRequest(query), ...table }),
  fetchesAtOnce: false,
  backClimbs: false,
  emptyKey: '12',
  measures: [
    ...STOCKS.map((stock) => `${stock} Qty`),
    PERCENTAGE,
    ...STOCKS.map((stock) => `${stock} Value`),
  ],
  defaultMeasures: [
    'Opening Stock Qty',
    'Sales Qty',
    'Liquidation Qty',
    'Opening Stock Value',
    'Sales Value',
  ],
  numberExists: 'This Number already existed',
  cellOf(caption, figures) {
    const figure = figures[caption]?.Value
    if (caption === PERCENTAGE) return { caption, value: percentageText(figure) }
    return { caption, value: wholeText(figure, isQuantity(caption) ? 1 : divisor()) }
  },
  cellLines: 2,
  isInValueList: isQuantity,
  isPercentage: (measure) => measure === PERCENTAGE,
  sortsOnChoice: false,
  columnsHaveTicks: false,
})
