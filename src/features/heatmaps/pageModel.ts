// A reply of products by location as a grid.
import { ServiceFailure } from '@/core/service'
import { placeTitle, type Places } from '@/filters/scope'
import { labelOf } from '@/ui/heatmap/axes'
import type { Label } from '@/ui/heatmap/heatGrid'
import type { PageModel } from './contract'
import type { LocationMapAxis } from './description'
import type { Layout, MapAxis } from './heatMap'

export const PAGE_SHAPE = {
  product_list: 'rows',
  Locations: 'rows',
  Locations_dataArr: ['rows', { data_value: 'rows?' }],
} as const

/**
 * The title is also what a reply's LocationType is compared with, so rewording it would turn off
 * the national cases of both grids.
 */
export const WHOLE_COUNTRY: Label = { code: 'NA', title: 'ALL INDIA' }

type LocationGrid<Cell> = Layout<Cell, LocationMapAxis>

const axisOf = (id: LocationMapAxis, name: string, labels: Label[]): MapAxis<LocationMapAxis> => ({
  id,
  name,
  labels,
  // An empty code leads nowhere. liquidationGrid gives one to a row for which it finds no product.
  leadsOn: ({ code }) => !!code,
})

const productAxis = ({ ProductType }: PageModel<unknown>, labels: Label[]) =>
  axisOf('Product', ProductType === 'SKU' ? 'SKUs' : 'Products', labels)

const productsOf = ({ product_list }: PageModel<unknown>) =>
  product_list.map(({ product_code, product_name }) => labelOf(product_code, product_name))

/**
 * Rows are kept in a map keyed by the label objects themselves, so places of the same name stay
 * apart. In return, cellOf needs the very label from the axis; an equal copy finds nothing.
 */
export function locationGrid<Cell>(page: PageModel<Cell>, places: Places = {}): LocationGrid<Cell> {
  // The member that holds the same kind of code as product_code in this reply.
  const member = page.ProductType === 'SKU' ? 'Material_Code' : 'Product'
  // A location finds its data by position, and one without data becomes a row without cells. The
  // records are reversed because the last entry of a key stays in a Map: 10 and 11 for one product
  // go in as 11, then 10, and 10 remains. Codes become texts, since 2 and "2" would be different
  // keys.
  const rows = new Map(
    page.Locations.map(({ location_code, location_name }, index) => [
      labelOf(
        page.LocationType === WHOLE_COUNTRY.title ? WHOLE_COUNTRY.code : location_code,
        placeTitle(location_name ?? location_code, page.LocationType, String(location_code), places),
      ),
      // Of two records for one product the first counts.
      new Map(
        page.Locations_dataArr[index]?.data_value.toReversed().map((cell) => [String(cell[member]), cell]),
      ),
    ]),
  )
  const locations = axisOf('Location', 'Locations', [...rows.keys()])
  const products = productAxis(page, productsOf(page))
  const cellOf = (location: Label, product: Label) => rows.get(location)?.get(product.code)
  // One location would be a single row of all products.
  if (rows.size === 1)
    return {
      rows: products,
      columns: locations,
      // The lookup still takes the location first, so the swapped sides have to be swapped back.
      cellOf: (row, column) => cellOf(column, row),
      paged: 'columns',
    }
  return { rows: locations, columns: products, cellOf }
}

/** The liquidation of the whole country comes with a product in each row, and one value for it. */
export function liquidationGrid<Cell>(page: PageModel<Cell>, places?: Places): LocationGrid<Cell> {
  if (page.LocationType !== WHOLE_COUNTRY.title) return locationGrid(page, places)
  const products = productsOf(page)
  const rows = new Map(
    page.Locations.map(({ location_code, location_name }, index) => {
      // The code is tried before the name over the whole list, so a product with the right code
      // wins over an earlier one with the same title. If neither matches, the row still appears
      // under its name, with an empty code.
      const product =
        products.find(({ code }) => code === String(location_code)) ??
        products.find(({ title }) => title === location_name)
      return [
        labelOf(product?.code ?? '', location_name ?? location_code),
        page.Locations_dataArr[index]?.data_value[0],
      ]
    }),
  )
  return {
    rows: productAxis(page, [...rows.keys()]),
    columns: axisOf('Location', 'Locations', [WHOLE_COUNTRY]),
    // The column is ignored, as there is only the one for the whole country.
    cellOf: (product) => rows.get(product),
  }
}

/** A refusal leaves no grid; for want of an answer it stays. */
export function noGridIfRefused(error: unknown) {
  // Undefined resolves the load as a reply without a grid. Throwing makes the load itself fail, so
  // what was shown before is kept.
  if (error instanceof ServiceFailure && error.reply) return undefined
  throw error
}
