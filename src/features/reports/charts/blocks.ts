// What each report shows, tab by tab.
import type { Figure } from '@/core/money'
import { userData } from '@/core/user'
import type { ChartDescription } from '@/ui/charts/series'
import type { AccountReport } from '../AccountSummaryDao'
import type { LastYearReport } from '../LastFYSalesDataDao'
import type { ProductReport } from '../ProductPerformanceDao'
import type { SalesReport } from '../SalesPerformanceDao'
import { ownScale } from '../ownScale'
import type { Block } from './block'
import { valueTable, type ValueTable } from './valueTable'

/** A percentage of nothing, for one, comes as no figure at all. */
const withUnit = (figure: Figure | null | undefined, unit: string) =>
  figure == null || figure === '' ? '–' : `${figure}${unit}`

function salesBlock(report: SalesReport): Block {
  const { sales_performance_sales_sales: main, sales_performance_sales_trend: trend } = report
  return {
    title: 'Sales',
    figures: [
      { caption: '% of AOPB', figure: report.Sales_Pct },
      { caption: 'AOPB', figure: report.AOPB_Total },
      { caption: 'Sales', figure: report.Actual_Sales_Total },
    ],
    charts: [
      { id: 'LineBarChart', chart: main },
      { id: 'LineBarChart2', chart: report.sales_performance_sales_total },
      { id: 'LineBarChart3', chart: trend },
    ],
    table: valueTable('Sales', 'Month', {
      sales: ['Sales', main, 0],
      target: ['Target', main, 1],
      ...(userData.value.Role !== 'TI' && { Forecast: ['Forecast', main, 2] }),
      FySales: ['Last FY Sales', trend, 0],
    }),
  }
}

function collectionsBlock(report: SalesReport): Block {
  const { sales_performance_Collection_Collection: main, sales_performance_Collection_trend: trend } = report
  return {
    title: 'Collections',
    figures: [
      { caption: '% of Target', figure: report.Collections_Pct },
      { caption: 'Target', figure: report.Target_Collections_Total },
      { caption: 'Collection', figure: report.Actual_Collections_Total },
    ],
    charts: [
      { id: 'CollectionCollectionChart', chart: main },
      { id: 'CollectionTotalChart', chart: report.sales_performance_Collection_total },
      { id: 'CollectionTrendChart', chart: trend },
    ],
    table: valueTable('Collections', 'Month', {
      sales: ['Collection', main, 0],
      target: ['Target', main, 1],
      FySales: ['FY Sales', trend, 0],
      LySales: ['Last FY Collection', trend, 2],
    }),
  }
}

function returnsBlock(report: SalesReport): Block {
  const { sales_performance_returns_returns: main, sales_performance_returns_trend: trend } = report
  return {
    title: 'Returns',
    figures: [
      { caption: '% of Sales', figure: report.Returns_Pct },
      { caption: 'Returns', figure: report.Returns_Total },
      { caption: 'Gross Sales', figure: report.Gross_Sales_Total },
    ],
    charts: [
      { id: 'ReturnsReturnsChart', chart: main },
      { id: 'ReturnsTotalChart', chart: report.sales_performance_returns_total },
      { id: 'ReturnsTrendChart', chart: trend },
    ],
    table: valueTable('Returns', 'Month', { sales: ['Returns', main, 0], target: ['Target', trend, 0] }),
  }
}

export const salesBlocks = (report: SalesReport) => [
  salesBlock(report),
  collectionsBlock(report),
  returnsBlock(report),
]

export function productBlocks(report: ProductReport): Block[] {
  const againstTarget = (title: string, chart: ChartDescription): Block => ({
    title,
    charts: [{ id: `${title}Chart`, chart }],
    table: valueTable(title, 'Product', { sales: ['Sales', chart, 0], target: ['Target', chart, 1] }),
  })
  const trend = report.product_performace_trend
  return [
    againstTarget('Value', report.product_performace_value),
    { ...againstTarget('Quantity', report.product_performace_quantity), unit: ownScale().Text1 },
    {
      title: 'Trend',
      charts: [{ id: 'TrendChart', chart: trend }],
      table: valueTable('Trend', 'Month', {
        sales: ['Sales', trend, 0],
        forecast: ['Forecast', trend, 1],
        aopb: ['AOPB', trend, 2],
        lastYTD: ['Last FY', trend, 3],
      }),
    },
  ]
}

export function accountBlocks(report: AccountReport): Block[] {
  const totals = (idSuffix: string) =>
    [
      ['Outstanding', 'os', report.OS_Total] as const,
      ['Overdue', 'OverDues', report.OverDues_Total] as const,
      ['Non-due', 'NonDues', report.NonDues_Total] as const,
    ].map(([caption, id, total]) => ({
      caption,
      id: `accountsummary_${id}${idSuffix}`,
      figure: withUnit(total, ` ${ownScale().Text2}`),
    }))
  return [
    {
      title: 'Overdue',
      figures: totals(''),
      charts: [{ id: 'OverDueChart', chart: report.account_summary_overdue, colorcode: ['#FC783E'] }],
    },
    {
      title: 'Non-due',
      figures: totals('2'),
      charts: [{ id: 'NonDueChart', chart: report.account_summary_nondue, colorcode: ['#65D4EA'] }],
    },
  ]
}

/** Its totals are the service's own, not the sums of the rows. */
function lastYearTable(report: LastYearReport): ValueTable {
  const { lastyear_FY_sales: main, lastyear_FY_returns: returns } = report
  return {
    ...valueTable('Sales and Collections', 'Month', {
      sales: ['Sales', main, 0],
      aobp: ['AOPB', main, 1],
      LFYSales: ['Last FY Sales', returns, 0],
      collection: ['Collection', main, 2],
    }),
    closing: [
      {
        label: 'Total',
        aobp: report.AOPB_Total,
        sales: report.Actual_Sales_Total,
        LFYSales: report.LFY_Actual_Sales_Total,
        collection: report.Actual_Collections_Total,
      },
      {
        label: '% Curr Sales',
        aobp: withUnit(report.AOPB_Percent, '%'),
        LFYSales: withUnit(report.LFY_Actual_Sales_Percent, '%'),
      },
    ],
  }
}

export function lastYearBlocks(report: LastYearReport): Block[] {
  const table = lastYearTable(report)
  return [
    {
      title: 'Sales',
      figures: [
        { caption: 'AOBP & Collection', figure: withUnit(report.AOPB_Percent, '%') },
        { caption: 'Sales', figure: report.Actual_Sales_Total },
        { caption: 'Last FY Sales', figure: report.LFY_Actual_Sales_Total },
      ],
      charts: [
        { id: 'SalesChart', chart: report.lastyear_FY_sales, colorcode: ['#FC783E', '#65D4EA', '#86B402'] },
      ],
      table,
    },
    {
      title: 'Collections',
      charts: [
        { id: 'CollectionChart', chart: report.lastyear_FY_Collection, colorcode: ['#FC783E', '#65D4EA'] },
      ],
      table,
    },
    { title: 'Returns', charts: [{ id: 'ReturnChart', chart: report.lastyear_FY_returns }], table },
    { title: 'Trend Reports', charts: [] },
  ]
}
