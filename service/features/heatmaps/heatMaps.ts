import { getFYMonths } from '@/core/dates'
import { toNumber } from '@/core/money'
import type { HeatMapService, PageModel, SalesFigures, SalesQuantities } from '@/features/heatmaps/contract'
import { isInRupees, salesTotalOf, scaleOf } from '@/features/heatmaps/figures'
import {
  calendarMonth,
  fiscalMonths,
  matcher,
  prepareFigures,
  territoriesOf,
  type Selection,
} from '../../company'
import { checkedMonth } from '../../server/dates'
import { byName, dimensionOf, inCategories, keysBy, type Named } from '../../server/dimensions'
import { ok, refuse, type Context, type Handlers } from '../../server/handler'
import { sheetOf, storeWorkbook } from '../../server/workbooks'
import { liquidation, sales, type MapRequest, type Source } from './heatFigures'

const LEVELS = { Zone: 'zone', Region: 'region' } as const

/** What the request's filter leaves of the user's area, narrowed to these locations and products. */
async function selectionOf(
  { company, user }: Context,
  request: MapRequest,
  locations = 'NA',
  products = 'NA',
) {
  const { Location_Type, Product_Type } = request
  if (!['Zone', 'Region', 'Territory'].includes(Location_Type)) refuse('The location type is not valid.')
  if (!['Product', 'SKU'].includes(Product_Type)) refuse('The product type is not valid.')
  const isLocation = matcher(locations)
  const isProduct = matcher(products)
  const inCategory = inCategories(request.Product_Category)
  const level = LEVELS[Location_Type as keyof typeof LEVELS]
  const placed = territoriesOf(company, user, request)
    .map((territory) => ({ territory, place: level ? territory[level] : territory }))
    .filter(({ place }) => isLocation(place.id))
  const selection: Selection = {
    territories: placed.map(({ territory }) => territory),
    lobs: user.lobs.filter(matcher(request.LOB)),
    months: fiscalMonths(company, checkedMonth(request.From), checkedMonth(request.To)),
    packs: (pack) => inCategory(pack) && isProduct(Product_Type === 'SKU' ? pack.code : pack.product.code),
  }
  await prepareFigures(company, selection.territories)
  return {
    selection,
    Location_Name: locations === 'NA' ? 'ALL INDIA' : placed[0]?.place.title,
    Product_Name: (Product_Type === 'SKU'
      ? company.materials.get(products)
      : company.products.find(({ code }) => code === products)
    )?.name,
  }
}

const distinct = (names: Named[]) => [...new Map(names.map((one) => [one.code, one])).values()].sort(byName)

async function pageOf<Figures, Cell>(
  context: Context,
  request: MapRequest,
  source: Source<Figures>,
  cellOf: (figures: Figures) => Cell,
): Promise<PageModel<Cell>> {
  const { Location_Type, Product_Type } = request
  const { selection } = await selectionOf(context, request)
  const keyOf = keysBy([Location_Type, 'Product', Product_Type].map(dimensionOf))
  const sums = source(context.company, selection, request, keyOf)
  const locations = distinct(sums.keys.map((key) => key[0]!))
  const rows = new Map(locations.map(({ code }) => [code, [] as (Cell & { Product: string })[]]))
  for (const key of sums.keys) {
    const [location, product, column] = key as [Named, Named, Named]
    const Material_Code = Product_Type === 'SKU' ? column.code : undefined
    rows.get(location.code)!.push({ ...cellOf(sums.of(key)), Product: product.code, Material_Code })
  }
  return {
    product_list: distinct(sums.keys.map((key) => key[2]!)).map(({ code, name }) => ({
      product_code: code,
      product_name: name,
    })),
    Locations: locations.map(({ code, name }) => ({ location_code: code, location_name: name })),
    LocationType: Location_Type,
    ProductType: Product_Type,
    Locations_dataArr: [...rows.values()].map((data_value) => ({ data_value })),
  }
}

function rowsBy<Figures>(
  type: string,
  { company }: Context,
  selection: Selection,
  request: MapRequest,
  source: Source<Figures>,
) {
  const sums = source(company, selection, request, keysBy([dimensionOf(type)]))
  return sums.keys
    .map((key) => ({ code: key[0]!.code, name: key[0]!.name, figures: sums.of(key) }))
    .sort(byName)
}

async function productList<Figures>(
  context: Context,
  request: MapRequest & { Product_Code: string },
  source: Source<Figures>,
) {
  const { selection, Product_Name } = await selectionOf(
    context,
    request,
    request.LocationArray,
    request.Product_Code,
  )
  const ProductArr = rowsBy(request.Location_Type, context, selection, request, source).map(
    ({ code, name, figures }) => ({ ...figures, Location_Code: code, Location_Name: name }),
  )
  return { Product_Name, ProductArr }
}

async function locationList<Figures>(
  context: Context,
  request: MapRequest & { Location_Code: string },
  source: Source<Figures>,
) {
  const { selection, Location_Name } = await selectionOf(
    context,
    request,
    request.Location_Code,
    request.ProductArray,
  )
  const LocationArr = rowsBy(request.Product_Type, context, selection, request, source).map(
    ({ code, name, figures }) => ({ ...figures, Product_Code: code, Product_Name: name }),
  )
  return { Location_Name, LocationArr }
}

/** Quantities as the list on the screen has them, and amounts in rupees. */
function salesColumns(request: MapRequest) {
  const { caption, text } = scaleOf(request)
  const unit = isInRupees(request) ? '₹' : caption
  const column = (title: string, member: keyof SalesQuantities) => ({
    [`${title} (${unit})`]: (row: SalesFigures) =>
      unit === '₹' ? Math.round(toNumber(row[member])) : toNumber(text(row[member])),
  })
  return {
    ...column('Sales', 'Sales_Qty'),
    ...column('AOPB', 'AOPB_Qty'),
    ...column('LY Sales', 'LY_Sales_Qty'),
    ...column('Forecast', 'Forecast_Qty'),
    ...column('Returns', 'Return_Qty'),
    ...column('LY Returns', 'LFY_Return_Qty'),
    'AOPB %': (row: SalesFigures) => row.AOPBPercentage,
    'Growth %': (row: SalesFigures) => row.GrowthPercentage,
    'Forecast %': (row: SalesFigures) => row.ForecastPercentage,
    'Returns %': (row: SalesFigures) => row.ReturnPercentage,
  }
}

const actor = 'Employee_Code'

export const heatMaps: Handlers<HeatMapService> = {
  'LiquidityPerformance/GetHeatMapSummary': {
    actor,
    answer: async (request, context) =>
      ok(await pageOf(context, request, liquidation, ({ LiquidityPercentage }) => ({ LiquidityPercentage }))),
  },

  'LiquidityPerformance/GetProductDrillDown': {
    actor,
    answer: async (request, context) => ok(await productList(context, request, liquidation)),
  },

  'LiquidityPerformance/GetLocationDrillDown': {
    actor,
    answer: async (request, context) => ok(await locationList(context, request, liquidation)),
  },

  'LiquidityPerformance/GetMonthWiseDrillDown': {
    actor,
    async answer(request, context) {
      const { selection, ...names } = await selectionOf(
        context,
        request,
        request.Location_Code,
        request.Product_Code,
      )
      const titles = getFYMonths(new Date(`${context.company.today}T12:00`))
      const MonthArr = selection.months.map((month) => {
        const figuresFrom = <Figures>(source: Source<Figures>) =>
          source(context.company, { ...selection, months: [month] }, request, () => month).of(month)
        const { Id, Title } = titles.find(({ Id }) => Id === calendarMonth(month))!
        return { Month: Id, Month_Name: Title, ...figuresFrom(liquidation), ...figuresFrom(sales) }
      })
      return ok({ ...names, MonthArr })
    },
  },

  'HeatMap/GetHeatMapSummary': {
    actor,
    answer: async (request, context) =>
      ok(
        await pageOf(context, request, sales, ({ Sales_Qty, AOPB_Qty, LY_Sales_Qty, Forecast_Qty }) => ({
          Sales_Qty,
          AOPB_Qty,
          LY_Sales_Qty,
          Forecast_Qty,
        })),
      ),
  },

  'HeatMap/GetProductDrillDown': {
    actor,
    answer: async (request, context) => ok(await productList(context, request, sales)),
  },

  'HeatMap/GetLocationDrillDown': {
    actor,
    answer: async (request, context) => ok(await locationList(context, request, sales)),
  },

  'HeatMap/GetProductDrillDownFile': {
    actor,
    async answer(request, context) {
      const { Product_Name = 'Product', ProductArr } = await productList(context, request, sales)
      const total = { ...salesTotalOf(ProductArr), Location_Name: 'TOTAL' }
      const sheet = sheetOf(Product_Name, [...ProductArr, total], {
        [request.Location_Type]: (row) => row.Location_Name,
        ...salesColumns(request),
      })
      return ok(await storeWorkbook(context, 'Product performance by location', sheet))
    },
  },

  'HeatMap/GetLocationDrillDownFile': {
    actor,
    async answer(request, context) {
      const { Location_Name = 'Location', LocationArr } = await locationList(context, request, sales)
      const total = { ...salesTotalOf(LocationArr), Product_Code: '', Product_Name: 'TOTAL' }
      const sheet = sheetOf(Location_Name, [...LocationArr, total], {
        Code: (row) => row.Product_Code,
        [request.Product_Type]: (row) => row.Product_Name,
        ...salesColumns(request),
      })
      return ok(await storeWorkbook(context, 'Product performance by product', sheet))
    },
  },
}
