import { Config } from '@/core/Config'
import { userData } from '@/core/user'
import type { AxesListDescription, AxesMapDescription } from '@/features/heatmaps/pieces'
import { roundedUpColour } from '@/ui/colours/colour'
import { fixedText, isTotalId, listedAxis, narrowedTo } from '@/ui/heatmap/axes'
import { percentageText } from '@/ui/heatmap/percentages'
import { PADRequestObj } from '../handovers'
import { Get_PAD_DrillDown, getHeatMap, GetPADDrilldownFile } from '../PADDao'
import { periodText } from '../query'
import { PADHeatMap, PADPerformance } from '../routes'
import type { Acres, Goods, ListRequest, MapRequest, PerformanceCell, PerformanceRow } from './contract'
import { COMPARISONS, getConversionMapping, scaledRows } from './figures'
import { withAxisNames } from './request'

const thresholds = { key: 'PADRAGSettings', defaults: Config.PADRAGSettings, hasReset: true }

export const padMap: AxesMapDescription<MapRequest, PerformanceCell> = {
  title: 'PAD Heatmap',
  route: PADHeatMap,
  listRoute: PADPerformance,
  keptAfter: [PADPerformance, PADHeatMap],
  thresholds,
  periodText,
  keepsSearch: true,
  getHeatMap,
  withAxisNames,
  judge: ({ pct }, _, inForce) => ({ percentage: pct, colorType: roundedUpColour(pct, inForce) }),
  legend: ({ PCSL_Type }) => ({ caption: COMPARISONS[PCSL_Type].title }),
  markOf: ({ code }) => ({ isTotal: isTotalId(code) }),
  handOver: (request, axisName, { code }) => PADRequestObj.set({ ...request, ...narrowedTo(axisName, code) }),
}

const scaleOf = ({ Value_Type }: ListRequest) => getConversionMapping(Value_Type, userData.value.Role)

export const performanceList: AxesListDescription<ListRequest, PerformanceRow> = {
  route: PADPerformance,
  handover: PADRequestObj,
  thresholds,
  periodText,
  read: Get_PAD_DrillDown,
  title: ({ Drill_type }, [row]) => row?.[`${Drill_type}_Name`] ?? 'PAD Performance',
  legend: (request) => ({ caption: `${scaleOf(request).label} ${scaleOf(request).acreLabel}` }),
  layOut: (rows, request) => scaledRows(rows, scaleOf(request), listedAxis(request) === 'MONTH'),
  colourOf: (row, { PCSL_Type }, inForce) => roundedUpColour(row[COMPARISONS[PCSL_Type].member], inForce),

  async fileAddress(request) {
    const { Employee_Email, Role } = userData.value
    return (await GetPADDrilldownFile({ ...request, Employee_Email, Employee_Role: Role })).URL
  },

  columns(request) {
    const text = fixedText(scaleOf(request).decimalPoint)
    const figure = (title: string, member: keyof (Acres & Goods)) => ({
      title,
      text: (row: PerformanceRow) => text(row[member]),
    })
    const share = (title: string, member: (typeof COMPARISONS)[keyof typeof COMPARISONS]['member']) => ({
      title,
      text: (row: PerformanceRow) => percentageText(row[member]),
    })
    const { title, member } = COMPARISONS[request.PCSL_Type]
    return {
      judged: share(title, member),
      figures: [
        figure('PAD *', 'Pad_Actual'),
        figure('Target *', 'Pad_Target'),
        share('Target %', 'Pad_Target_Pct'),
        figure('MI *', 'Brenvik_Mi'),
        share('MI %', 'Brenvik_Mi_Pct'),
        figure('Potential', 'Potential_Sales'),
        figure('Sales', 'Sales'),
        share('Sales %', 'Sales_Pct'),
        figure('Liquidity', 'Liq_Conversion'),
        share('Liquidity %', 'Liquidity_Pct'),
      ],
    }
  },
}
