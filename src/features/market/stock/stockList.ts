import { ArrayToCommaSep } from '@/core/lists'
import { useLoader } from '@/core/loader'
import type { Route } from '@/core/route'
import { UNASKED, type ReadOptions } from '@/core/service'
import { userData } from '@/core/user'
import type { FilterSelection } from '@/filters/description'
import { findAllLobData, getAllProductCategoryFilter } from '@/filters/FilterDao'
import { choicesOf, type Choice } from '@/ui/fields/choice'
import type { StockRequest, StockRow } from './contract'

export interface StockListDescription {
  title: string
  route: Route
  listId: string
  read: (request: StockRequest, options?: ReadOptions) => Promise<StockRow[]>
  /** Under their headings, the one that matters most first. */
  figures: Record<string, 'Current_Stock' | 'Transit_Stock' | 'Pending_OS' | 'Near_Expiry'>
  /** What an empty list says. */
  empty: string
}

/** A list with what it answers. They are replaced as one, so a failed read leaves no list under another's choice. */
interface Stock {
  /** Without a `DepotCode` where the chosen zones have no depot of the line. */
  request: StockRequest
  categories: Choice[]
  rows: StockRow[]
}

const ALL = { key: 'NA', text: 'All' }

const AllDepotCode = () => ArrayToCommaSep(userData.value.Depot, 'Id', 'NA')

export function createStockList(read: StockListDescription['read']) {
  const { data: stock, state, readAt, load } = useLoader(readStock)

  async function categoriesOf(LOB: string): Promise<Choice[]> {
    if (stock.value?.request.LOB_Code === LOB) return stock.value.categories
    return [ALL, ...choicesOf(await getAllProductCategoryFilter({ LOB }), 'PC_Code', 'PC_Name')]
  }

  async function readStock(request: StockRequest, options?: ReadOptions): Promise<Stock> {
    const categories = await categoriesOf(request.LOB_Code)
    // The service would take no depot for no restriction.
    return { request, categories, rows: request.DepotCode ? await read(request, options) : [] }
  }

  /** The chosen category stays as long as the line does. */
  async function setData(DepotCode: string, lob?: string) {
    const LOB_Code = lob || findAllLobData()[0]?.Id
    if (!LOB_Code) return
    const shown = stock.value?.request
    const ProductCategory = shown?.LOB_Code === LOB_Code ? shown.ProductCategory : ALL.key
    await load({ DepotCode, ProductCategory, LOB_Code })
  }

  let asked: [depots: string, lob?: string] = [AllDepotCode()]

  return {
    stock,
    state,
    readAt,
    /** What is on show, as it is now. Until there is a list, what was asked for last, which the user waits for. */
    read: (isPressed = false) =>
      stock.value ? load(stock.value.request, isPressed ? undefined : UNASKED) : setData(...asked),

    apply({ lob, Zone, Depot, allDepot }: FilterSelection<'lob' | 'Zone' | 'Depot' | 'allDepot'>) {
      const listed = Zone === 'NA' || allDepot === 'NA' ? AllDepotCode() : allDepot
      asked = [Depot === 'NA' ? listed : Depot, lob]
      return setData(...asked)
    },

    onCategoryChange: (ProductCategory: string) => load({ ...stock.value!.request, ProductCategory }),
  }
}
