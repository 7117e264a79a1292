import { readNumber, type Figure } from '@/core/money'
import type { Bar } from '@/ui/charts/bar'
import type { TileFigure, TileHeadline } from '@/ui/tiles/tile'
import type { DashboardFigures } from './contract'

type Member = keyof DashboardFigures
export type PeriodName = 'YTD' | 'MTD'

export interface Tile {
  /** Begins with its period. */
  name: `${PeriodName}-${string}`
  chartId: string
  title: string
  /** Its drill-down page's title. */
  subject: string
  percentages: { member: Member; caption?: string; columnTitle?: string }[]
  /** Under their labels, in the order of the chart's bars. */
  amounts: Record<string, Member>
  /** A large tile has room for horizontal bars. */
  isLarge?: boolean
  /** Its amounts are numbers of customers, which have no scale. */
  isCount?: boolean
}

const returns = {
  title: 'RETURNS',
  subject: 'Returns',
  percentages: [{ member: 'Main_Returns_Pct', caption: 'of sales' }],
  amounts: { Tar: 'Main_Returns_Target_Amt', Act: 'Main_Returns_Actual_Amt' },
} satisfies Partial<Tile>

const collections = {
  title: 'COLLECTIONS',
  subject: 'Collections',
  percentages: [{ member: 'Main_Collections_Pct' }],
  amounts: { Tar: 'Main_Collections_Target_Amt', Act: 'Main_Collections_Actual_Amt' },
} satisfies Partial<Tile>

const newCustomers = {
  subject: 'New Customers',
  percentages: [{ member: 'Main_NewCustomer_Pct' }],
  amounts: { Tar: 'Main_NewCustomer_Target_Amt', Act: 'Main_NewCustomer_Actual_Amt' },
  isCount: true,
} satisfies Partial<Tile>

export const DUES_TILE = 'MTD-dues'

export const TILES: Record<PeriodName, Tile[]> = {
  YTD: [
    {
      name: 'YTD-sales-aopb',
      chartId: 'ytdSalesBarChart',
      title: 'SALES',
      subject: 'Sales',
      percentages: [
        { member: 'Main_Sales_AOPB_Pct', caption: 'Vs AOPB' },
        { member: 'Main_Sales_Forecast_Pct', caption: 'Vs LY Sales' },
      ],
      amounts: { AOPB: 'Main_Sales_AOPB_Amt', Act: 'Main_Sales_Actual_Amt', LY: 'Main_Sales_Forecast_Amt' },
      isLarge: true,
    },
    { ...returns, name: 'YTD-return', chartId: 'ytdReturnBarChart' },
    { ...collections, name: 'YTD-collection', chartId: 'ytdCollectionBarChart' },
    {
      ...newCustomers,
      name: 'YTD-customer',
      chartId: 'ytdCustomerBarChart',
      title: 'NEW CUSTOMERS APPOINTMENT',
      isLarge: true,
    },
  ],
  MTD: [
    {
      name: 'MTD-sales-aopb',
      chartId: 'mtdSalesAopbBarChart',
      title: 'SALES Vs AOPB',
      subject: 'Sales Vs AOPB',
      percentages: [{ member: 'Main_Sales_AOPB_Pct' }],
      amounts: { Tar: 'Main_Sales_AOPB_Amt', Act: 'Main_Sales_Actual_Amt' },
    },
    {
      name: 'MTD-sales-forecast',
      chartId: 'mtdSalesForecastBarChart',
      title: 'SALES Vs LY Sales',
      subject: 'Sales Vs LY Sales',
      percentages: [{ member: 'Main_Sales_Forecast_Pct' }],
      amounts: { LY: 'Main_Sales_Forecast_Amt', Act: 'Main_Sales_Actual_Amt' },
    },
    { ...returns, name: 'MTD-return', chartId: 'mtdReturnBarChart' },
    { ...collections, name: 'MTD-collection', chartId: 'mtdCollectionBarChart' },
    { ...newCustomers, name: 'MTD-customer', chartId: 'mtdCustomerBarChart', title: 'NEW CUSTOMERS' },
    {
      name: DUES_TILE,
      chartId: 'mtdDuesBarChart',
      title: 'DUES',
      subject: 'Dues',
      percentages: [{ member: 'Main_Dues_Pct', columnTitle: 'Overdue %' }],
      amounts: { OS: 'Main_Dues_OS_Amt', OD: 'Main_Dues_OD_Amt' },
    },
  ],
}

/** Of a tile's bars, by place alone. */
export const BAR_COLORS = ['blue', 'yellow', 'pink'] as const

const headline = (figure: Figure | undefined, unit: string, caption?: string): TileHeadline =>
  figure == null ? { figure: '–' } : { figure, unit, caption }

export const headlinesOf = (tile: Tile, figures?: DashboardFigures) =>
  tile.percentages.map(({ member, caption }) => headline(figures?.[member], '%', caption))

export const dsoOf = (figures?: DashboardFigures) => headline(figures?.Main_DSO_Amt, '\u00a0Days')

export const amountsOf = (tile: Tile, figures: DashboardFigures): TileFigure[] =>
  Object.entries(tile.amounts).map(([label, member], i) => ({
    label,
    figure: figures[member],
    color: BAR_COLORS[i],
  }))

export const horizontalBars = (amounts: readonly TileFigure[]): Bar[] =>
  amounts.map(({ figure, color = 'blue' }) => ({ title: '', value: readNumber(figure), barColor: color }))

/** Two equal figures are kept apart by a hair, which their titles don't show. */
export const verticalBars = (amounts: readonly TileFigure[]): Bar[] =>
  horizontalBars(amounts).map((bar, i) => ({
    ...bar,
    title: String(amounts[i]?.figure ?? ''),
    value: bar.value && bar.value + (i + 1) * 1e-9,
  }))
