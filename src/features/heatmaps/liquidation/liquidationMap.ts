/*
 * Describes the liquidation heat map as data and small functions, which the shared map and list
 * code calls. A request is read into a grid, and each cell brings its percentage ready made, which
 * is passed on for the text and held against two thresholds for the colour. There is no totalOf or
 * colourNote here, so the lists built from it have neither a total nor a note.
 */
import { Config } from '@/core/Config'
import { leadingNumber } from '@/core/money'
import { columnsWithin } from '@/ui/heatmap/heatGrid'
import { liquidationBands, liquidationColour } from '../colours'
import type { LiquidationCell, LiquidationFigures } from '../contract'
import type { LocationMapDescription } from '../description'
import { scaleOf } from '../figures'
import { LiquidityPerformanceRequestObj } from '../handovers'
import * as dao from '../LiquidityPerformanceTrackerDao'
import { liquidationGrid, noGridIfRefused } from '../pageModel'
import { MEASURES } from '../request'
import {
  LiquidityPerformanceHeatMap,
  LiquidityPerformanceLocationDrillDown,
  LiquidityPerformanceProductDrillDown,
} from '../routes'

export const liquidationMap: LocationMapDescription<LiquidationCell, LiquidationFigures> = {
  title: 'Liquidation Heatmap',
  route: LiquidityPerformanceHeatMap,
  productRoute: LiquidityPerformanceProductDrillDown,
  locationRoute: LiquidityPerformanceLocationDrillDown,
  handover: LiquidityPerformanceRequestObj,
  thresholds: {
    key: 'LiquidityRAGSettings',
    defaults: Config.LiquidityPerformanceRAGSettings,
    hasReset: false,
    bandsOf: liquidationBands,
  },
  dao,
  menus: [{ id: 'valueTypeId', label: 'Measure', field: 'ValueType', choices: MEASURES }],
  lobs: ['01', '05'],
  // The handler is the second argument of then, so it sees failures of the request but not errors
  // thrown while the grid is built.
  read: (request) => dao.getHeatMap(request).then((page) => liquidationGrid(page, request), noGridIfRefused),
  paged: 'columns',
  pageSize: (width) => columnsWithin(width, 8),
  keepsPage: true,
  keepsFilter: false,
  judgedTitle: () => 'Liquidated',

  percentageOf: ({ LiquidityPercentage }) => LiquidityPercentage,
  // The request plays no part: the colour depends on the percentage and the two limits alone.
  colourOf: ({ LiquidityPercentage }, _, { redbar, yellowbar }) =>
    liquidationColour(leadingNumber(LiquidityPercentage), redbar, yellowbar),

  // The scale is taken once for all four columns, so their figures in a row can be compared
  // directly.
  figures(request) {
    const { text } = scaleOf(request)
    return [
      { title: 'Opening Stock', text: (row) => text(row.Opening_Qty) },
      { title: 'Sales', text: (row) => text(row.Sales_Qty) },
      { title: 'Closing Stock', text: (row) => text(row.Closing_Qty) },
      { title: 'Liquidation', text: (row) => text(row.Liquidation_Qty) },
    ]
  },
}
