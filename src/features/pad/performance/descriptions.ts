import { Config } from '@/core/Config'
import { navTo, orGoBack } from '@/core/navigation'
import { userData } from '@/core/user'
import {
  asPicked,
  AXES_GRID,
  axesGrid,
  behindLabel,
  labelName,
  type ListDescription,
  type MapDescription,
} from '@/features/heatmaps/pieces'
import { noteNames } from '@/filters/names'
import { areaText } from '@/filters/scope'
import { roundedUpBands, roundedUpColour } from '@/ui/colours/colour'
import { choicesOf } from '@/ui/fields/choice'
import { fixedText, isTotalId, itemsOf, listedAxis } from '@/ui/heatmap/axes'
import type { Axes } from '@/ui/heatmap/axesContract'
import { percentageText } from '@/ui/heatmap/percentages'
import { PADRequestObj } from '../handovers'
import { Get_PAD_DrillDown, getHeatMap, GetPADDrilldownFile } from '../PADDao'
import { periodText } from '../query'
import { PADHeatMap, PADPerformance } from '../routes'
import type { Acres, Goods, ListRequest, MapRequest, PerformanceCell, PerformanceRow } from './contract'
import { COMPARISONS, getConversionMapping, scaledRows } from './figures'
import { withAxisNames } from './request'

const thresholds = {
  key: 'PADRAGSettings',
  defaults: Config.PADRAGSettings,
  hasReset: true,
  bandsOf: roundedUpBands,
}

const scopeOf = (request: Omit<MapRequest, 'Value_Type' | 'Conversion' | 'QtyType'>) => ({
  period: periodText(request),
  area: areaText({
    ...request,
    productCategory: request.Product_Category,
    products: request.Product,
    crops: request.Crop,
    initiatives: request.Initiative === request.Initiative_Names ? 'NA' : request.Initiative,
  }),
})

const legend = ({ PCSL_Type }: MapRequest) => ({ caption: COMPARISONS[PCSL_Type].title })

const FIELDS = new Map([
  ['PRODUCT', 'products'],
  ['CROP', 'crops'],
])

/** Products and crops go by their names, which may hold commas. */
async function readMap(request: MapRequest) {
  const page = await getHeatMap(request)
  for (const axis of ['X_Axis', 'Y_Axis'] as const) {
    const field = FIELDS.get(page[axis])
    if (field) noteNames(field, choicesOf(page[`${axis}_Labels`], 'Id', 'Title'))
  }
  return axesGrid(page, request)
}

export const padMap: MapDescription<MapRequest, PerformanceCell, keyof Axes> = {
  ...AXES_GRID,
  keepsSearch: true,
  title: 'PAD Heatmap',
  route: PADHeatMap,
  keptAfter: [PADPerformance, PADHeatMap],
  thresholds,
  withAxisNames,
  read: readMap,
  percentageOf: ({ pct }) => pct,
  colourOf: ({ pct }, _, inForce) => roundedUpColour(pct, inForce),
  scope: ({ Value_Type, Conversion, QtyType, ...request }) => ({
    ...scopeOf(request),
    unit: Value_Type === 'QTY' ? `${Conversion}, ${QtyType}` : undefined,
  }),
  legend,
  markOf: ({ label }) => ({ isTotal: isTotalId(label.code) }),

  openList(request, press) {
    PADRequestObj.set(behindLabel(request, press))
    return navTo(PADPerformance)
  },
}

const scaleOf = ({ Value_Type }: ListRequest) => getConversionMapping(Value_Type, userData.value.Role)

export const performanceList: ListDescription<unknown, ListRequest, PerformanceRow> = {
  requestOf: () => orGoBack(PADRequestObj.value),
  thresholds,
  items: (request) => itemsOf(listedAxis(request)),
  title: () => 'PAD Performance',
  scope: (request) => ({
    ...scopeOf(asPicked(request)),
    unit: `${scaleOf(request).label} ${scaleOf(request).acreLabel}`,
  }),
  legend,

  async read(request) {
    const received = await Get_PAD_DrillDown(request)
    return {
      title: received[0] && labelName(received[0], request, request.Drill_type),
      ...scaledRows(received, scaleOf(request), listedAxis(request) === 'MONTH'),
    }
  },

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
      nameOf: (row) => labelName(row, request),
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
