// The lists behind a map's labels, and the months behind their rows.
import { navTo, orGoBack } from '@/core/navigation'
import type { Route } from '@/core/route'
import { userData } from '@/core/user'
import { periodText } from '@/features/reports/pieces'
import type { ThresholdSettings, Thresholds } from '@/ui/colours/thresholds'
import type { ListContent } from '@/ui/heatmap/colouredList'
import { percentageText } from '@/ui/heatmap/percentages'
import type { HeatMapRequest, Recipient } from './contract'
import type { MapDescription, ViewArguments } from './description'
import { scaleOf } from './figures'
import { LiquidityPerformanceMonthwiseDrillDown } from './routes'

/** A row as it is shown. */
export interface ListRow {
  name: string
  colorType?: string
  percentage: number
  texts: string[]
  open?: () => unknown
}

export interface Listing extends ListContent<ListRow> {
  title: string
  subtitle: string
  caption: string
  thresholds: Thresholds
  colourNote?: string
  fileAddress?: () => Promise<string | null>
}

export interface DrillDown<Args> {
  route: Route<Args>
  /** What the rows are, in the plural. */
  label: string
  thresholdsOf(args: Args): ThresholdSettings
  read(args: Args, thresholds: Thresholds): Promise<Listing>
}

export const argumentsOf = (request: HeatMapRequest): ViewArguments => ({
  productType: request.Product_Type,
  locationType: request.Location_Type,
  valueType: request.ValueType,
})

export const requestOf = <Cell, Figures extends Cell>(
  map: MapDescription<Cell, Figures>,
  args: ViewArguments,
) => ({
  ...orGoBack(map.handover.value),
  Product_Type: args.productType,
  Location_Type: args.locationType,
  ValueType: args.valueType,
})

export interface Entry<Figures> {
  name: string
  figures: Figures
  /** Where it isn't the request's. */
  period?: Pick<HeatMapRequest, 'From' | 'To'>
  open?: () => unknown
}

/** By the map's own rule and thresholds, so that a row has the colour of its cell. */
export function listingOf<Cell, Figures extends Cell>(
  map: MapDescription<Cell, Figures>,
  request: HeatMapRequest,
  thresholds: Thresholds,
  entries: Entry<Figures>[],
): Omit<Listing, 'title'> {
  const columns = map.figures(request)
  const rowOf = ({ name, figures, period, open }: Entry<Figures>): ListRow => ({
    name,
    open,
    texts: columns.map(({ text }) => text(figures)),
    ...map.judge(figures, { ...request, ...period }, thresholds),
  })
  const total = map.totalOf?.(entries.map(({ figures }) => figures))
  return {
    subtitle: periodText(request.From, request.To),
    caption: scaleOf(request).caption,
    thresholds,
    colourNote: entries.map(({ period = request }) => map.colourNote?.(period)).find(Boolean),
    list: {
      nameOf: ({ name }) => name,
      judged: { title: map.judgedTitle(request), text: ({ percentage }) => percentageText(percentage) },
      figures: columns.map(({ title }, place) => ({ title, text: ({ texts }) => texts[place]! })),
    },
    rows: entries.map(rowOf),
    total: total && rowOf({ name: 'TOTAL', figures: total }),
  }
}

const monthsOpener = (request: HeatMapRequest, product: string, location: string) => () =>
  navTo(LiquidityPerformanceMonthwiseDrillDown, { ...argumentsOf(request), product, location })

function fileOf<Request>(request: Request, ask?: (request: Request & Recipient) => Promise<string | null>) {
  const { Employee_Email, Role } = userData.value
  return ask && (() => ask({ ...request, Employee_Email, Employee_Role: Role }))
}

export const productDrillDown = <Cell, Figures extends Cell>(
  map: MapDescription<Cell, Figures>,
): DrillDown<ViewArguments & { product: string }> => ({
  route: map.productRoute,
  label: 'Locations',
  thresholdsOf: () => map.thresholds,
  async read(args, thresholds) {
    const request = { ...requestOf(map, args), Product_Code: args.product }
    const { Product_Name, ProductArr } = await map.dao.GetProductDrillDown(request)
    const entries = ProductArr.map((row) => ({
      name: row.Location_Name,
      figures: row,
      open: monthsOpener(request, args.product, row.Location_Code),
    }))
    return {
      ...listingOf<Cell, Figures>(map, request, thresholds, entries),
      title: Product_Name ?? 'Locations',
      fileAddress: fileOf(request, map.dao.GetDownloadFileProductDrilldown),
    }
  },
})

export const locationDrillDown = <Cell, Figures extends Cell>(
  map: MapDescription<Cell, Figures>,
): DrillDown<ViewArguments & { location: string }> => ({
  route: map.locationRoute,
  label: 'Products',
  thresholdsOf: () => map.thresholds,
  async read(args, thresholds) {
    const request = { ...requestOf(map, args), Location_Code: args.location }
    const { Location_Name, LocationArr } = await map.dao.GetLocationDrillDown(request)
    const entries = LocationArr.map((row) => ({
      name: row.Product_Name,
      figures: row,
      open: monthsOpener(request, row.Product_Code, args.location),
    }))
    return {
      ...listingOf<Cell, Figures>(map, request, thresholds, entries),
      title: Location_Name ?? 'Products',
      fileAddress: fileOf(request, map.dao.GetDownloadFileLocationDrilldown),
    }
  },
})
