import type { Handover } from '@/core/handover'
import type { Route } from '@/core/route'
import type { Thresholds, ThresholdSettings } from '@/ui/colours/thresholds'
import type { Choice } from '@/ui/fields/choice'
import type { ListFigure } from '@/ui/heatmap/colouredList'
import type { Side } from '@/ui/heatmap/heatGrid'
import type {
  HeatMapRequest,
  LocationList,
  LocationRequest,
  PageModel,
  ProductList,
  ProductRequest,
  Recipient,
} from './contract'
import type { Layout } from './pageModel'

export interface ViewArguments {
  productType: string
  locationType: string
  valueType: string
}

export interface Menu {
  id: string
  label: string
  field: 'ValueType' | 'QtyType'
  /** The map opens on the first. */
  choices: [Choice, ...Choice[]]
}

/** One heat map with its lists. A list's row holds at least what a cell does, and is judged by the same rule. */
export interface MapDescription<Cell, Figures extends Cell> {
  title: string
  route: Route
  productRoute: Route<ViewArguments & { product: string }>
  locationRoute: Route<ViewArguments & { location: string }>
  handover: Handover<HeatMapRequest>
  thresholds: ThresholdSettings
  dao: {
    getHeatMap(request: HeatMapRequest): Promise<PageModel<Cell>>
    GetProductDrillDown(request: ProductRequest): Promise<ProductList<Figures>>
    GetLocationDrillDown(request: LocationRequest): Promise<LocationList<Figures>>
    GetDownloadFileProductDrilldown?(request: ProductRequest & Recipient): Promise<string | null>
    GetDownloadFileLocationDrilldown?(request: LocationRequest & Recipient): Promise<string | null>
  }
  menus: Menu[]
  /** The lines of business that it knows; all of the user's when absent. */
  lobs?: string[]
  layOut(page: PageModel<Cell>): Layout<Cell>
  paged: Side
  pageSize(): number
  /** Pickers narrow the grid and its lists. Each load then starts with all labels, on the first page. */
  hasPickers: boolean
  /** The filter's choices are still there after a visit to a list. */
  keepsFilter: boolean
  /** After each load. */
  announce?(request: HeatMapRequest): void
  /** What the percentage is. */
  judgedTitle(request: HeatMapRequest): string
  judge(
    cell: Cell,
    request: HeatMapRequest,
    thresholds: Thresholds,
  ): { percentage: number; colorType?: string }
  /** Why the colours of this period don't follow the legend, where they don't. */
  colourNote?(period: Pick<HeatMapRequest, 'From' | 'To'>): string | undefined
  figures(request: HeatMapRequest): ListFigure<Figures>[]
  totalOf?(rows: readonly Figures[]): Figures
}
