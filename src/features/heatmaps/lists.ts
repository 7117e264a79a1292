// The lists behind the labels of a map of products by location, and the months behind their rows.
import type { Handover } from '@/core/handover'
import { navTo, orGoBack } from '@/core/navigation'
import { userData } from '@/core/user'
import { areaText, placeTitle, withKind } from '@/filters/scope'
import { percentageText } from '@/ui/heatmap/percentages'
import type {
  HeatMapRequest,
  LocationList,
  LocationRequest,
  MonthList,
  ProductList,
  ProductRequest,
  Recipient,
} from './contract'
import type { LocationMapDescription, ViewArguments } from './description'
import type { ListDescription } from './drillDownList'
import { GetMonthWiseDrillDown } from './LiquidityPerformanceTrackerDao'
import { argumentsOf, scopeOf } from './request'
import { LiquidityPerformanceMonthwiseDrillDown } from './routes'

/** What a map lends to its lists, so that a row has the colour of its cell. */
type Judge<Row> = Pick<
  LocationMapDescription<Row, Row>,
  'handover' | 'thresholds' | 'judgedTitle' | 'percentageOf' | 'colourOf' | 'colourNote' | 'figures'
>

/**
 * The three choices from the view's arguments override those in the handover. The rest, such as
 * the months From and To, stays as the map left it.
 */
const requestOf = (handover: Handover<HeatMapRequest>, args: ViewArguments) => ({
  ...orGoBack(handover.value),
  Product_Type: args.productType,
  Location_Type: args.locationType,
  ValueType: args.valueType,
})

/**
 * The code stands in for a null or missing name; an empty name is kept, as ?? doesn't replace it.
 */
const placeName = (request: HeatMapRequest, code: string, name: string | null | undefined) =>
  placeTitle(name ?? code, request.Location_Type, code, request)

/**
 * The parts that the three lists share, taken from their map. Callers spread the result first, so
 * a member they write after it, such as scope or legend, replaces the one from here.
 */
const judgedBy = <Row>(
  map: Judge<Row>,
  items: string,
  nameOf: (row: Row, request: HeatMapRequest) => string,
) => ({
  thresholds: map.thresholds,
  items: () => items,
  title: () => items,
  scope: scopeOf,
  legend: (request: HeatMapRequest) => ({
    caption: map.judgedTitle(request),
    note: map.colourNote?.(request),
  }),
  // Built anew for each request, since the judged title, the scale of the figures and the names of
  // places can all change with it.
  columns: (request: HeatMapRequest) => ({
    nameOf: (row: Row) => nameOf(row, request),
    judged: {
      title: map.judgedTitle(request),
      text: (row: Row) => percentageText(map.percentageOf(row, request)),
    },
    figures: map.figures(request),
  }),
  colourOf: map.colourOf,
})

type FileRead<Request> = (request: Request & Recipient) => Promise<string | null>

/**
 * Without a file request of the map the result is undefined, so the list gets no fileAddress.
 * Otherwise the call is wrapped to add who is asking.
 */
const sentToUser = <Request>(ask?: FileRead<Request>) =>
  ask &&
  ((request: Request) => {
    // Read at the time of the call, not when the list is described, so the current user's details
    // go out.
    const { Employee_Email, Role } = userData.value
    return ask({ ...request, Employee_Email, Employee_Role: Role })
  })

/**
 * Both lists lead here, each giving one code from the pressed row and the other from its own
 * request. The order is product, then location; both are plain texts, so the types wouldn't catch
 * a swap.
 */
const openMonths = (request: HeatMapRequest, product: string, location: string) =>
  navTo(LiquidityPerformanceMonthwiseDrillDown, { ...argumentsOf(request), product, location })

type ProductArguments = ViewArguments & { product: string }
type LocationArguments = ViewArguments & { location: string }

/** The locations of one product. */
export const productDrillDown = <Cell, Figures extends Cell>(
  map: LocationMapDescription<Cell, Figures>,
): ListDescription<ProductArguments, ProductRequest, ProductList<Figures>['ProductArr'][number]> => ({
  ...judgedBy(map, 'Locations', (row: ProductList<Figures>['ProductArr'][number], request) =>
    placeName(request, row.Location_Code, row.Location_Name),
  ),
  // Where the map marks its request, a press on a product has left the confirmed locations in
  // LocationArray, and the scope takes them in.
  scope: (request) => scopeOf(request, request.Location_Type, request.LocationArray),
  requestOf: (args) => ({ ...requestOf(map.handover, args), Product_Code: args.product }),
  keptAfter: [LiquidityPerformanceMonthwiseDrillDown],
  // A map without totalOf gets no total. With it, the code and name TOTAL are laid over the sums,
  // so the total has the members by which the columns name a row.
  async read(request) {
    const { Product_Name, ProductArr } = await map.dao.GetProductDrillDown(request)
    return {
      title: Product_Name,
      rows: ProductArr,
      total: map.totalOf && { ...map.totalOf(ProductArr), Location_Code: 'TOTAL', Location_Name: 'TOTAL' },
    }
  },
  fileAddress: sentToUser(map.dao.GetDownloadFileProductDrilldown),
  open: ({ Location_Code }, request) => openMonths(request, request.Product_Code, Location_Code),
})

/** The products of one location. */
export const locationDrillDown = <Cell, Figures extends Cell>(
  map: LocationMapDescription<Cell, Figures>,
): ListDescription<LocationArguments, LocationRequest, LocationList<Figures>['LocationArr'][number]> => ({
  ...judgedBy(
    map,
    'Products',
    (row: LocationList<Figures>['LocationArr'][number]) => row.Product_Name ?? row.Product_Code,
  ),
  // The counterpart of the list by product: here the confirmed products narrow the list.
  scope: (request) => scopeOf(request, 'products', request.ProductArray),
  requestOf: (args) => ({ ...requestOf(map.handover, args), Location_Code: args.location }),
  keptAfter: [LiquidityPerformanceMonthwiseDrillDown],
  // A missing location name is passed on as it is. Calling placeName regardless would put the bare
  // code in the title.
  async read(request) {
    const { Location_Name, LocationArr } = await map.dao.GetLocationDrillDown(request)
    return {
      title: Location_Name && placeName(request, request.Location_Code, Location_Name),
      rows: LocationArr,
      total: map.totalOf && { ...map.totalOf(LocationArr), Product_Code: 'TOTAL', Product_Name: 'TOTAL' },
    }
  },
  fileAddress: sentToUser(map.dao.GetDownloadFileLocationDrilldown),
  open: ({ Product_Code }, request) => openMonths(request, Product_Code, request.Location_Code),
})

type Month = MonthList['MonthArr'][number]

/**
 * Returns a copy whose range is one month, because a running month is prorated only when it stands
 * alone. On 10 June, sales of 950 against 2200 are Red for months 4 to 6 but Green for 6 to 6.
 */
const monthAlone = <Request extends HeatMapRequest>(request: Request, month: number): Request => ({
  ...request,
  From: month,
  To: month,
})

/** The months of one product at one location, each judged as if the map showed it alone. */
export function monthsDrillDown(
  map: Judge<Month> & { totalOf?(months: readonly Month[]): object },
): ListDescription<ProductArguments & LocationArguments, ProductRequest & LocationRequest, Month> {
  // Kept in a constant because the legend below replaces the shared one and still calls it.
  const list = judgedBy(map, 'Months', ({ Month_Name }) => Month_Name)
  return {
    ...list,
    requestOf: (args) => ({
      ...requestOf(map.handover, args),
      Product_Code: args.product,
      Location_Code: args.location,
    }),
    async read(request) {
      const { Product_Name, Location_Name, MonthArr } = await GetMonthWiseDrillDown(request)
      // The first month lends the total any members that totalOf leaves out. Without months there
      // is no first one, and so no total.
      const [first] = MonthArr
      return {
        title: Product_Name,
        area:
          Location_Name &&
          areaText(
            { ...request, productCategory: request.Product_Category },
            placeName(request, request.Location_Code, withKind(request.Location_Type, Location_Name)),
          ),
        rows: MonthArr,
        // What the map doesn't add up it doesn't show either.
        total: first && map.totalOf && { ...first, ...map.totalOf(MonthArr), Month: '', Month_Name: 'TOTAL' },
      }
    },
    // Only the last month can be the running one.
    legend: (request) => list.legend(monthAlone(request, request.To)),
    // The total's Month is an empty text, so it is judged over the request's whole range; each
    // real month is judged alone. Number is needed because Month may be a text.
    colourOf: (row, request, thresholds) =>
      map.colourOf(row, row.Month ? monthAlone(request, Number(row.Month)) : request, thresholds),
  }
}
