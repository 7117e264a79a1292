import type { Handover } from '@/core/handover'
import type { Route } from '@/core/route'
import type { Choice } from '@/ui/fields/choice'
import type { ListFigure } from '@/ui/heatmap/colouredList'
import type {
  HeatMapRequest,
  LocationList,
  LocationRequest,
  ProductList,
  ProductRequest,
  Recipient,
} from './contract'
import type { MapDescription } from './heatMap'

export interface ViewArguments {
  productType: string
  locationType: string
  valueType: string
}

export type LocationMapAxis = 'Location' | 'Product'

export interface Menu {
  id: string
  label: string
  field: 'ValueType' | 'QtyType'
  /** The map opens on the first. */
  choices: [Choice, ...Choice[]]
}

/** A map of products by location. Its lists' rows hold at least what a cell does, and are judged by the same rule. */
export interface LocationMapDescription<Cell, Figures extends Cell> extends Omit<
  MapDescription<HeatMapRequest, Cell, LocationMapAxis>,
  'keptAfter' | 'scope' | 'legend' | 'openList'
> {
  productRoute: Route<ViewArguments & { product: string }>
  locationRoute: Route<ViewArguments & { location: string }>
  handover: Handover<HeatMapRequest>
  dao: {
    GetProductDrillDown(request: ProductRequest): Promise<ProductList<Figures>>
    GetLocationDrillDown(request: LocationRequest): Promise<LocationList<Figures>>
    GetDownloadFileProductDrilldown?(request: ProductRequest & Recipient): Promise<string | null>
    GetDownloadFileLocationDrilldown?(request: LocationRequest & Recipient): Promise<string | null>
  }
  menus: Menu[]
  /** The lines of business that it knows; all of the user's when absent. */
  lobs?: string[]
  /** The filter's choices are still there after a visit to a list. */
  keepsFilter: boolean
  /** What the percentage is. */
  judgedTitle(request: HeatMapRequest): string
  /** Why the colours of this period don't follow the thresholds, where they don't. */
  colourNote?(request: HeatMapRequest): string | undefined
  figures(request: HeatMapRequest): ListFigure<Figures>[]
  totalOf?(rows: readonly Figures[]): Figures
}
