// What each tile shows. A group that the service left out shows dashes.
import { formatNumber, wholePart, type Figure } from '@/core/money'
import type { Bar } from '@/ui/charts/bar'
import type { TileFigure, TileHeadline } from '@/ui/tiles/tile'
import type { CampaignResults, Coverage, ExtensionResults, PlanAndActual, Results } from './contract'

export type Period = 'YTD' | 'MTD'
/**
 * The pattern expands to four names, two for each period, such as 'YTD-campaign' and
 * 'MTD-agri-extension'.
 */
export type TileName =
  'Summary-brenvik-potential' | 'Summary-area-crop' | `${Period}-${'agri-extension' | 'campaign'}`

/**
 * The figure is finished text, so a unit can be part of it, as the % of the liquidity tile is.
 */
export interface Count {
  figure: string
  caption: string
}

/**
 * The builders below fill a tile in one of two ways: with counts, at times under a total, or with
 * headlines and figures against a plan. Bars come only with the extension tiles.
 */
export interface Tile {
  title: string
  /** Only a tile that leads further has one. */
  name?: TileName
  total?: string
  /** Large figures side by side, which make the tile wide. */
  counts?: Count[]
  headlines?: TileHeadline[]
  figures?: TileFigure[]
  bars?: Bar[]
}

/**
 * The captions, not the group, decide which counts appear and in what order. `Farmers` holds four
 * figures, but its captions name three, as the total stands apart. Without a group each caption
 * still gives a count, so the tile keeps its shape.
 */
const countsOf = <Group extends Record<string, Figure>>(
  group: Group | undefined,
  captions: { [Member in keyof Group]?: string },
): Count[] =>
  Object.entries(captions).map(([member, caption]) => ({
    figure: formatNumber(group?.[member]),
    caption: caption!,
  }))

/**
 * Returns just the two members that a plan tile needs, so a caller can spread them beside a title
 * or take them apart. The percentage is the service's own and isn't worked out from plan and
 * actual.
 */
const againstPlan = (plan?: Figure, actual?: Figure, percentage?: Figure) => ({
  headlines: [{ figure: formatNumber(percentage), unit: '%', caption: 'of plan' }],
  figures: [
    { label: 'Plan', figure: formatNumber(plan) },
    { label: 'Act', figure: formatNumber(actual) },
  ],
})

/**
 * The groups may be missing one by one, yet the four tiles come in this order regardless. Only the
 * first two carry a name.
 */
export const coverageTiles = ({
  BrenvikPotential,
  CropArea,
  Farmers,
  MarketInformation,
}: Partial<Coverage>): Tile[] => [
  {
    title: 'Villages & Crops Covered',
    name: 'Summary-brenvik-potential',
    counts: countsOf(BrenvikPotential, { Customer: 'Customers', Villages: 'Villages', Crops: 'Crops' }),
  },
  {
    title: 'Covered Cropping Area (In Acres) Village',
    name: 'Summary-area-crop',
    counts: countsOf(CropArea, { Total: 'Total', Khariff: 'Khariff', Rabi: 'Rabi' }),
  },
  {
    title: 'Farmers Database',
    total: formatNumber(Farmers?.Total),
    counts: countsOf(Farmers, { Advance: 'Advance', Leader: 'Leader', Progressive: 'Progressive' }),
  },
  {
    title: 'Competitors & Retailers Covered',
    counts: countsOf(MarketInformation, {
      NewCompProducts: 'New Comp\nProducts',
      NonBrenvikRetailers: 'Non Brenvik\nRetailers',
      BrenvikRetailers: 'Brenvik\nRetailer',
    }),
  },
]

/**
 * Both periods give the same six tiles. The period changes only the caption of the customer count
 * and the names of two tiles, so 'MTD' leads to 'MTD-agri-extension' and 'MTD-campaign'.
 */
export function resultTiles(period: Period, results: Partial<Results>): Tile[] {
  const {
    LiquidityTracker: liquidity,
    AgriExtension,
    Campaign,
    FairEvents,
    PestAttack,
    NotifyConcernSummary,
  } = results
  return [
    {
      title: 'LIQUIDITY TRACKER',
      counts: [
        {
          figure: formatNumber(liquidity?.NoOfCustomer),
          caption: `Number of\n${period === 'YTD' ? 'Customers' : 'Customer'}`,
        },
        { figure: `${formatNumber(liquidity?.Percentage)}%`, caption: '' },
        { figure: formatNumber(liquidity?.TouchedBasedCustomer), caption: 'Touch based\nCustomers' },
      ],
    },
    {
      title: 'AGRI EXTENSION',
      name: `${period}-agri-extension`,
      counts: countsOf(AgriExtension, {
        Demo: 'Demo',
        Meeting: 'Meeting',
        F_Contact: 'F Contact',
        Events: 'Events',
      }),
    },
    {
      title: 'CAMPAIGN',
      name: `${period}-campaign`,
      ...againstPlan(Campaign?.Plan, Campaign?.Actual, Campaign?.Percentage),
    },
    { title: 'FAIR / EVENTS', ...againstPlan(FairEvents?.Plan, FairEvents?.Actual, FairEvents?.Percentage) },
    {
      title: 'PEST ATTACK',
      total: formatNumber(PestAttack?.Total),
      counts: countsOf(PestAttack, { High: 'High', Medium: 'Medium', Low: 'Low' }),
    },
    {
      title: 'NOTIFY CONCERN SUMMARY',
      total: formatNumber(NotifyConcernSummary?.Total),
      counts: countsOf(NotifyConcernSummary, {
        Branding: 'Branding',
        Packing: 'Packing',
        Product: 'Product',
      }),
    },
  ]
}

/**
 * The order matters: the first color marks the plan and the second the actual, in the bars as well
 * as in the figures of an extension tile.
 */
const BAR_COLORS = ['blue', 'yellow'] as const

/**
 * Colors go by position and there are two, so the list may hold two figures at most; the `!` keeps
 * the compiler from noticing a third. A missing figure keeps its bar, with an empty title: [40,
 * undefined] gives the titles '40' and ''.
 */
export const barsOf = (figures: (Figure | undefined)[]): Bar[] =>
  figures.map((figure, index) => ({
    title: String(figure ?? ''),
    value: wholePart(figure),
    barColor: BAR_COLORS[index]!,
  }))

/**
 * Relies on `againstPlan` listing the plan before the actual, as both the colors and the bars are
 * matched to them by index.
 */
function extensionTile(title: string, group?: PlanAndActual): Tile {
  const { headlines, figures } = againstPlan(group?.PLAN, group?.ACTUAL, group?.PERCENTAGE)
  return {
    title,
    headlines,
    figures: figures.map((figure, index) => ({ ...figure, color: BAR_COLORS[index] })),
    bars: barsOf([group?.PLAN, group?.ACTUAL]),
  }
}

export const extensionTiles = (results: Partial<ExtensionResults>) => [
  extensionTile('DEMOSTRATION', results.DEMONSTRATION),
  extensionTile('DEMO FEEDBACK', results.DEMOFEEDBACK),
  extensionTile('VILLAGE MEETING', results.VILLAGEMEETING),
  extensionTile('SPOT MEETING', results.SPOTMEETING),
  extensionTile('FARMER CONTACT', results.FARMERCONTACT),
]

/**
 * The figures of a period lie directly in the results, so the results themselves serve as the one
 * group.
 */
export const campaignTiles = (results: CampaignResults): Tile[] => [
  {
    title: 'CAMPAIGN',
    counts: countsOf(results, {
      Demo: 'Demo',
      Meeting: 'Meeting',
      'F-Contact': 'F Contact',
      Others: 'Events',
    }),
  },
]
