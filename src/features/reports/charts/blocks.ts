// What each report shows, tab by tab.
import type { Figure } from '@/core/money'
import { userData } from '@/core/user'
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
  return {
    title: 'Sales',
    figures: [
      { caption: '% of AOPB', figure: report.Sales_Pct },
      { caption: 'AOPB', figure: report.AOPB_Total },
      { caption: 'Sales', figure: report.Actual_Sales_Total },
    ],
    charts: [
      { id: 'LineBarChart', chart: report.sales_performance_sales_sales },
      { id: 'LineBarChart2', chart: report.sales_performance_sales_total },
      { id: 'LineBarChart3', chart: report.sales_performance_sales_trend },
    ],
    table: valueTable('Sales', 'Month', {
      sales: ['Sales', report.Actual_Sales],
      target: ['Target', report.AOPB],
      ...(userData.value.Role !== 'TI' && { Forecast: ['Forecast', report.Forecast] }),
      FySales: ['Last FY Sales', report.LFY_Actual_Sales],
    }),
  }
}

function collectionsBlock(report: SalesReport): Block {
  return {
    title: 'Collections',
    figures: [
      { caption: '% of Target', figure: report.Collections_Pct },
      { caption: 'Target', figure: report.Target_Collections_Total },
      { caption: 'Collection', figure: report.Actual_Collections_Total },
    ],
    charts: [
      { id: 'CollectionCollectionChart', chart: report.sales_performance_Collection_Collection },
      { id: 'CollectionTotalChart', chart: report.sales_performance_Collection_total },
      { id: 'CollectionTrendChart', chart: report.sales_performance_Collection_trend },
    ],
    table: valueTable('Collections', 'Month', {
      sales: ['Collection', report.Actual_Collections],
      target: ['Target', report.Target_Collections],
      FySales: ['FY Sales', report.Actual_Sales],
      LySales: ['Last FY Collection', report.LFY_Actual_Collections],
    }),
  }
}

function returnsBlock(report: SalesReport): Block {
  return {
    title: 'Returns',
    figures: [
      { caption: '% of Sales', figure: report.Returns_Pct },
      { caption: 'Returns', figure: report.Returns_Total },
      { caption: 'Gross Sales', figure: report.Gross_Sales_Total },
    ],
    charts: [
      { id: 'ReturnsReturnsChart', chart: report.sales_performance_returns_returns },
      { id: 'ReturnsTotalChart', chart: report.sales_performance_returns_total },
      { id: 'ReturnsTrendChart', chart: report.sales_performance_returns_trend },
    ],
    table: valueTable('Returns', 'Month', {
      sales: ['Returns', report.Returns],
      target: ['Target', report.Target_Returns],
    }),
  }
}

export const salesBlocks = (report: SalesReport) => [
  salesBlock(report),
  collectionsBlock(report),
  returnsBlock(report),
]

export const productBlocks = (report: ProductReport): Block[] => [
  {
    title: 'Value',
    charts: [{ id: 'ValueChart', chart: report.product_performace_value, pointHeight: 70 }],
    table: valueTable('Value', 'Product', {
      sales: ['Sales', report.Sales_Value],
      target: ['Target', report.AOPB_Value],
    }),
  },
  {
    title: 'Quantity',
    unit: ownScale().Text1,
    charts: [{ id: 'QuantityChart', chart: report.product_performace_quantity, pointHeight: 70 }],
    table: valueTable('Quantity', 'Product', {
      sales: ['Sales', report.Sales_Qty],
      target: ['Target', report.AOPB_Qty],
    }),
  },
  {
    title: 'Trend',
    charts: [{ id: 'TrendChart', chart: report.product_performace_trend }],
    table: valueTable('Trend', 'Month', {
      sales: ['Sales', report.Actual_Sales],
      forecast: ['Forecast', report.Forecast],
      aopb: ['AOPB', report.AOPB],
      lastYTD: ['Last FY', report.LFY_Actual_Sales],
    }),
  },
]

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
const lastYearTable = (report: LastYearReport): ValueTable => ({
  ...valueTable('Sales and Collections', 'Month', {
    sales: ['Sales', report.Actual_Sales],
    aobp: ['AOPB', report.AOPB],
    LFYSales: ['Last FY Sales', report.LFY_Actual_Sales],
    collection: ['Collection', report.Actual_Collections],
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
})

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
