/*
 * Describes the sales heat map, in which sales are held against one of three references. The
 * request's ValueType picks the comparison through comparisonOf, and percentage, colour and title
 * all ask it, so they can't disagree. QtyType separately decides how the figures are scaled. The
 * lists use the same description, and totalOf gives them a total with percentages worked out from
 * the sums.
 */
import { Config } from '@/core/Config'
import { toNumber } from '@/core/money'
import { percentageOf, percentageText } from '@/ui/heatmap/percentages'
import { announceCategory } from '../announceCategory'
import { isProrated, RAGCalculator, salesBands } from '../colours'
import type { ComparedSales, HeatMapRequest, SalesFigures } from '../contract'
import type { LocationMapDescription } from '../description'
import { salesTotalOf, scaleOf } from '../figures'
import { ProductPerformanceRequestObj } from '../handovers'
import { locationGrid, noGridIfRefused } from '../pageModel'
import * as dao from '../ProductPerformanceTrackerDao'
import { MEASURES } from '../request'
import {
  ProductPerformanceHeatMap,
  ProductPerformanceLocationDrillDown,
  ProductPerformanceProductDrillDown,
} from '../routes'

interface Comparison {
  key: string
  text: string
  title: string
  /**
   * The member of a cell that sales are divided by.
   */
  reference: keyof ComparedSales
}

/**
 * The tuple type demands at least one entry, so the first is there as a fallback. Putting another
 * one first changes that default.
 */
const COMPARISONS: [Comparison, ...Comparison[]] = [
  { key: 'SALES_VS_AOPB', text: 'SALES VS AOPB', title: 'Sales vs AOPB', reference: 'AOPB_Qty' },
  { key: 'SALES_VS_LY_SALES', text: 'SALES VS LY SALES', title: 'Sales vs LY', reference: 'LY_Sales_Qty' },
  {
    key: 'SALES_VS_FORECAST',
    text: 'SALES VS FORECAST',
    title: 'Sales vs forecast',
    reference: 'Forecast_Qty',
  },
]

export const isComparison = (valueType: string) => COMPARISONS.some(({ key }) => key === valueType)

/**
 * A ValueType that is none of the three keys, such as a measure, is read as sales against AOPB.
 */
const comparisonOf = ({ ValueType }: HeatMapRequest) =>
  COMPARISONS.find(({ key }) => key === ValueType) ?? COMPARISONS[0]

export const productMap: LocationMapDescription<ComparedSales, SalesFigures> = {
  title: 'Product Heatmap',
  route: ProductPerformanceHeatMap,
  productRoute: ProductPerformanceProductDrillDown,
  locationRoute: ProductPerformanceLocationDrillDown,
  handover: ProductPerformanceRequestObj,
  thresholds: {
    key: 'ProductRAGSettings',
    defaults: Config.ProductPerformanceRAGSettings,
    hasReset: true,
    bandsOf: salesBands,
  },
  dao,
  menus: [
    { id: 'valueTypeId', label: 'Comparison', field: 'ValueType', choices: COMPARISONS },
    { id: 'qtyTypeId', label: 'Measure', field: 'QtyType', choices: MEASURES },
  ],
  // The request is also passed as the places from which the titles of the locations are made.
  read: (request) => dao.getHeatMap(request).then((page) => locationGrid(page, request), noGridIfRefused),
  pickers: { Location: 'title', Product: 'code' },
  paged: 'rows',
  // Ten rows to a page, whatever the width.
  pageSize: () => 10,
  keepsFilter: true,
  // What the pickers have confirmed narrows the lists, and goes with the later requests.
  markOf: ({ axis, chosen }) =>
    axis === 'Product' ? { LocationArray: chosen.Location } : { ProductArray: chosen.Product },
  judgedTitle: (request) => comparisonOf(request).title,
  announce: announceCategory,

  // Sales of 900 give about 41 percent against an AOPB of 2200, and 90 against last year's 1000.
  percentageOf: (cell, request) => percentageOf(cell.Sales_Qty, cell[comparisonOf(request).reference]),

  colourOf(cell, request, { redbar, yellowbar }) {
    // The quantities are made numbers first, as RAGCalculator weighs them as well as the
    // percentage.
    const sales = toNumber(cell.Sales_Qty)
    // Under every comparison the running month is held against that comparison's own reference.
    const reference = toNumber(cell[comparisonOf(request).reference])
    // NaN stands in where no percentage can be formed, as for sales of 5 against 0, which are
    // white from the 22nd on.
    const percentage = percentageOf(sales, reference) ?? NaN
    // The months go along because they decide the rule: the running month alone is judged by the
    // part of the reference that is due, a longer range by the percentage.
    return RAGCalculator(request.From, request.To, sales, reference, percentage, redbar, yellowbar)
  },

  // Asks about the range it is given. The list of months passes its last month alone, so the note
  // can appear there even for a longer range.
  colourNote: ({ From, To }) =>
    isProrated(From, To) ? 'The running month is coloured by what is due so far.' : undefined,

  // The six quantities share one scale; the percentages are shown without it, as they are ratios.
  figures(request) {
    const { text } = scaleOf(request)
    return [
      { title: 'Sales', text: (row) => text(row.Sales_Qty) },
      { title: 'AOPB', text: (row) => text(row.AOPB_Qty) },
      { title: 'LY Sales', text: (row) => text(row.LY_Sales_Qty) },
      { title: 'Forecast', text: (row) => text(row.Forecast_Qty) },
      { title: 'Returns', text: (row) => text(row.Return_Qty) },
      { title: 'LY Returns', text: (row) => text(row.LFY_Return_Qty) },
      { title: 'AOPB %', text: (row) => percentageText(row.AOPBPercentage) },
      { title: 'Growth %', text: (row) => percentageText(row.GrowthPercentage) },
      { title: 'Forecast %', text: (row) => percentageText(row.ForecastPercentage) },
      { title: 'Returns %', text: (row) => percentageText(row.ReturnPercentage) },
    ]
  },

  totalOf: salesTotalOf,
}
