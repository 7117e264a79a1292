// A map's reply as the two axes of a grid.
import type { Label } from '@/ui/heatmap/heatGrid'
import type { PageModel } from './contract'

export const PAGE_SHAPE = {
  product_list: 'rows',
  Locations: 'rows',
  Locations_dataArr: ['rows', { data_value: 'rows?' }],
} as const

export const WHOLE_COUNTRY: Label = { code: 'NA', title: 'ALL INDIA' }

export interface Layout<Cell> {
  locations: Label[]
  products: Label[]
  /** The products are the rows. */
  isTurned?: boolean
  cellOf: (location: Label, product: Label) => Cell | undefined
}

const productsOf = ({ product_list }: PageModel<unknown>) =>
  product_list.map(({ product_code, product_name }) => ({ code: product_code, title: product_name }))

export function locationGrid<Cell>(page: PageModel<Cell>): Layout<Cell> {
  const member = page.ProductType === 'SKU' ? 'Material_Code' : 'Product'
  const rows = new Map(
    page.Locations.map(({ location_code, location_name }, index) => [
      {
        code: page.LocationType === WHOLE_COUNTRY.title ? WHOLE_COUNTRY.code : location_code,
        title: location_name,
      },
      // Of two records for one product the first counts.
      new Map(page.Locations_dataArr[index]?.data_value.toReversed().map((cell) => [cell[member], cell])),
    ]),
  )
  return {
    locations: [...rows.keys()],
    products: productsOf(page),
    cellOf: (location, product) => rows.get(location)?.get(product.code),
  }
}

/** The liquidation of the whole country comes with a product in each row, and one value for it. */
export function liquidationGrid<Cell>(page: PageModel<Cell>): Layout<Cell> {
  if (page.LocationType !== WHOLE_COUNTRY.title) return locationGrid(page)
  const products = productsOf(page)
  const rows = new Map(
    page.Locations.map(({ location_code, location_name }, index) => {
      const product =
        products.find(({ code }) => code === location_code) ??
        products.find(({ title }) => title === location_name)
      return [
        { code: product?.code ?? '', title: location_name },
        page.Locations_dataArr[index]?.data_value[0],
      ]
    }),
  )
  return {
    locations: [WHOLE_COUNTRY],
    products: [...rows.keys()],
    isTurned: true,
    cellOf: (_, product) => rows.get(product),
  }
}
