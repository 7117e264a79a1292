import { Config } from '@/core/Config'
import { formatNumber, toNumber } from '@/core/money'
import { navTo, orGoBack } from '@/core/navigation'
import { userData } from '@/core/user'
import {
  announceCategory,
  asPicked,
  AXES_GRID,
  axesGrid,
  behindLabel,
  labelName,
  type ListDescription,
  type MapDescription,
} from '@/features/heatmaps/pieces'
import { areaText } from '@/filters/scope'
import { roundedUpBands } from '@/ui/colours/colour'
import { fixedText, itemsOf, listedAxis, TOTAL_IDS } from '@/ui/heatmap/axes'
import type { Axes } from '@/ui/heatmap/axesContract'
import { percentageText } from '@/ui/heatmap/percentages'
import {
  Get_Axis_DrillDown,
  Get_X_Axis_DrillDown,
  GetDPTHeatmapDrilldownFile,
  getHeatMap,
} from '../DispatchDao'
import { DispatchRequestObj } from '../handovers'
import { DispatchPlanningHeatMap, ProductAvailability } from '../routes'
import { requestedWeeks } from '../texts'
import type { AvailabilityCell, AvailabilityRow, ListRequest, MapRequest, Quantities } from './contract'
import { cellOf, COMPARISONS, getConversionMapping, ownRuleOf, RAGCalculator, totalOf } from './figures'
import { withAxisNames } from './request'

const thresholds = {
  key: 'DispatchRAGSettings',
  defaults: Config.DispatchPlanningRAGSettings,
  hasReset: true,
  bandsOf: roundedUpBands,
}

const scopeOf = (request: MapRequest) => ({
  period: requestedWeeks(request),
  area: areaText({ ...request, productCategory: request.Product_Category, products: request.Product }),
  unit: getConversionMapping(request).label,
})

export const dispatchMap: MapDescription<MapRequest, AvailabilityCell, keyof Axes> = {
  ...AXES_GRID,
  title: 'Dispatch Heatmap',
  route: DispatchPlanningHeatMap,
  keptAfter: [ProductAvailability],
  thresholds,
  withAxisNames,

  async read(request) {
    const grid = axesGrid(await getHeatMap(request), request)
    return { ...grid, rows: { ...grid.rows, leadsOn: ({ isTotal }) => !isTotal } }
  },

  percentageOf: ({ Pct }) => Pct,
  colourOf: (cell, { Pct_Type }, inForce) => RAGCalculator(cell, Pct_Type, inForce),
  scope: scopeOf,
  legend: (request) => ({
    caption: COMPARISONS[request.Pct_Type].title,
    ownRule: ownRuleOf(request.Pct_Type),
  }),
  markOf: ({ label }) => ({ IsTotal: label.code === TOTAL_IDS.X_Axis }),

  openList(request, press) {
    DispatchRequestObj.set({ ...behindLabel(request, press), Selected_label: press.label.title })
    return navTo(ProductAvailability)
  },

  announce: announceCategory,
}

export const availabilityList: ListDescription<unknown, ListRequest, AvailabilityRow> = {
  requestOf: () => orGoBack(DispatchRequestObj.value),
  thresholds,
  items: (request) => itemsOf(listedAxis(request)),
  title: ({ Selected_label }) => Selected_label,
  scope: (request) => scopeOf(asPicked(request)),
  legend: (request) => ({
    caption: COMPARISONS[request.Pct_Type].title,
    ownRule: ownRuleOf(request.Pct_Type),
  }),

  async read(request) {
    const rows =
      request.Drill_type === 'X_Axis'
        ? await Get_X_Axis_DrillDown(request)
        : await Get_Axis_DrillDown(request, 'Get_Y_Axis_DrillDown')
    return { rows, total: totalOf(rows, request) }
  },

  fileAddress: async (request) =>
    (await GetDPTHeatmapDrilldownFile({ ...request, Employee_Email: userData.value.Employee_Email })).URL,
  colourOf: (row, { Pct_Type }, inForce) => RAGCalculator(cellOf(row, Pct_Type), Pct_Type, inForce),

  columns(request) {
    const { divider, decimalPoint } = getConversionMapping(request)
    const text = fixedText(decimalPoint)
    const figure = (title: string, member: keyof Quantities) => ({
      title,
      text: (row: AvailabilityRow) => text(toNumber(row[member]) / divider),
    })
    const share = (title: string, member: 'SalesPct' | 'SupplyPct' | 'BalancePendingPct') => ({
      title,
      text: (row: AvailabilityRow) => percentageText(row[member]),
    })
    const { title, member } = COMPARISONS[request.Pct_Type]
    const compared = {
      StockOutPct: figure('Stock', 'Stock'),
      SalesPct: share('Sales %', 'SalesPct'),
      SupplyPct: share('Supply %', 'SupplyPct'),
    }
    const judged = compared[member]
    return {
      nameOf: (row) => labelName(row, request),
      judged: member === 'StockOutPct' ? judged : { ...judged, title },
      figures: [
        figure('RFC', 'RFC'),
        figure('Sales', 'Sales'),
        figure('Supply', 'Supply'),
        figure('Pending', 'Balance_Pending'),
        ...Object.values(compared).filter((one) => one !== judged),
        share('Pending %', 'BalancePendingPct'),
        {
          title: 'Stock-out in',
          text: ({ StockOutDays: days }) =>
            days == null ? '–' : `${formatNumber(days)} ${toNumber(days) === 1 ? 'day' : 'days'}`,
        },
      ],
    }
  },
}
