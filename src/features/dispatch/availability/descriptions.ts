import { Config } from '@/core/Config'
import { showToast } from '@/core/feedback'
import { formatNumber, toNumber } from '@/core/money'
import { inOneLine } from '@/core/text'
import { userData } from '@/core/user'
import type { AxesListDescription, AxesMapDescription } from '@/features/heatmaps/pieces'
import * as reports from '@/features/reports/pieces'
import { fixedText, narrowedTo, TOTAL_IDS } from '@/ui/heatmap/axes'
import { percentageText } from '@/ui/heatmap/percentages'
import {
  Get_Axis_DrillDown,
  Get_X_Axis_DrillDown,
  GetDPTHeatmapDrilldownFile,
  getHeatMap,
} from '../DispatchDao'
import { DispatchRequestObj } from '../handovers'
import { DispatchPlanningHeatMap, ProductAvailability } from '../routes'
import type { AvailabilityCell, AvailabilityRow, ListRequest, MapRequest, Quantities } from './contract'
import { cellOf, COMPARISONS, getConversionMapping, ownRuleOf, RAGCalculator, totalOf } from './figures'
import { withAxisNames } from './request'

const thresholds = {
  key: 'DispatchRAGSettings',
  defaults: Config.DispatchPlanningRAGSettings,
  hasReset: true,
}

const periodText = ({ From, To }: MapRequest) => reports.periodText(From, To)

export const dispatchMap: AxesMapDescription<MapRequest, AvailabilityCell> = {
  title: 'Dispatch Heatmap',
  route: DispatchPlanningHeatMap,
  listRoute: ProductAvailability,
  keptAfter: [ProductAvailability],
  thresholds,
  periodText,
  getHeatMap,
  withAxisNames,
  judge: (cell, { Pct_Type }, inForce) => ({
    percentage: cell.Pct,
    colorType: RAGCalculator(cell, Pct_Type, inForce),
  }),
  leadsOn: (axis, { code }) => axis === 'X_Axis' || code !== TOTAL_IDS.Y_Axis,
  markOf: ({ code }) => ({ IsTotal: code === TOTAL_IDS.X_Axis }),
  handOver: (request, axisName, { code, title }) =>
    DispatchRequestObj.set({ ...request, ...narrowedTo(axisName, code), Selected_label: title }),

  legend({ Pct_Type, Product_Type, Product_Category_Name }) {
    const parts = [COMPARISONS[Pct_Type].title, Product_Type !== 'SKU' && Product_Category_Name]
    return { caption: parts.filter(Boolean).join(' · '), ownRule: ownRuleOf(Pct_Type) }
  },

  announce({ Product_Type, Product_Category_Name }) {
    if (Product_Type === 'SKU') showToast(`Selected category is : ${Product_Category_Name}`, 5000)
  },
}

export const availabilityList: AxesListDescription<ListRequest, AvailabilityRow> = {
  route: ProductAvailability,
  handover: DispatchRequestObj,
  thresholds,
  periodText,
  read: (request) =>
    request.Drill_type === 'X_Axis'
      ? Get_X_Axis_DrillDown(request)
      : Get_Axis_DrillDown(request, 'Get_Y_Axis_DrillDown'),
  fileAddress: async (request) =>
    (await GetDPTHeatmapDrilldownFile({ ...request, Employee_Email: userData.value.Employee_Email })).URL,
  title: ({ Selected_label }) => Selected_label,
  legend: (request) => ({
    caption: inOneLine(
      getConversionMapping(request).label,
      request.Week !== 'NA' && request.Week.replaceAll(',', ', '),
    ),
    ownRule: ownRuleOf(request.Pct_Type),
  }),
  layOut: (rows, request) => ({ rows, total: totalOf(rows, request) }),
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
