// What the depots hold: the same figures that the order screens are given.
import type { StockCheckService, StockRequest, StockRow } from '@/features/market/stock/contract'
import { sortBy } from '@/core/lists'
import { matcher, territoriesOf, type Depot, type Material, type Territory } from '../../company'
import { forbid, ok, type Context, type Handlers } from '../../server/handler'
import { sheetOf, storeWorkbook } from '../../server/workbooks'

const UNITS = { KG: 'kg', L: 'L' }

/**
 * A territory has two depots and may share them with others; the set keeps each depot once, by
 * identity.
 */
const depotsOf = (territories: readonly Territory[]) => [
  ...new Set(territories.flatMap(({ depot, vessaDepot }) => [depot, vessaDepot])),
]

/**
 * An empty array stands for no row, because the caller's flatMap drops it. A depot that lists the
 * pack with zero stock still gets a row.
 */
function rowOf(depot: Depot, { code, name, unit }: Material): Required<StockRow> | [] {
  const stock = depot.stock.get(code)
  if (!stock) return []
  return {
    Material_Code: code,
    Material_Name: name,
    Depot_Name: depot.title,
    Unit: UNITS[unit],
    Current_Stock: stock.current,
    Transit_Stock: stock.transit,
    Pending_OS: stock.pending,
    Near_Expiry: stock.nearExpiry,
  }
}

/** By product, whose packs stay in the order of their size. */
function packsOf({ company, user }: Context, isWanted: (material: Material) => boolean) {
  // Sorts a new array, so the company's map keeps its order. The sort is stable, which leaves
  // packs of one product in the order they had there.
  return [...company.materials.values()]
    .filter((material) => user.lobs.includes(material.lob) && isWanted(material))
    .sort((a, b) => a.product.name.localeCompare(b.product.name))
}

function stockRows(request: StockRequest, context: Context) {
  const isAsked = matcher(request.DepotCode)
  const inCategory = matcher(request.ProductCategory)
  // Starts from the user's own depots and lets the request only narrow them, so a foreign code
  // just finds nothing.
  const own = depotsOf(territoriesOf(context.company, context.user))
  const depots = sortBy(
    own.filter(({ id }) => isAsked(id)),
    'title',
  )
  // The line is compared exactly, so an empty one gives no rows, and packsOf also drops a line
  // that isn't the user's.
  const packs = packsOf(
    context,
    ({ lob, product }) => lob === request.LOB_Code && inCategory(product.category.code),
  )
  // Packs outside, depots inside: all depots of one pack follow one another by title, so two packs
  // in three depots give at most six rows.
  return packs.flatMap((pack) => depots.flatMap((depot) => rowOf(depot, pack)))
}

/** All depots of the zones in which these lie, also those that aren't the user's. He starts from his own. */
function depotsWithinReach({ company, user }: Context, depotCodes: string) {
  const isAsked = matcher(depotCodes)
  // A territory counts as soon as either of its two depots is asked for.
  const served = territoriesOf(company, user).filter((territory) =>
    depotsOf([territory]).some(({ id }) => isAsked(id)),
  )
  // One own depot among the codes is enough. Without any, the request is forbidden, where an empty
  // list could be read as no stock nearby.
  if (!served.length) forbid('This is not one of your depots.')
  const zones = new Set(served.map(({ zone }) => zone))
  return depotsOf([...company.territories.values()].filter(({ zone }) => zones.has(zone)))
}

export const stockCheck: Handlers<StockCheckService> = {
  'StockCheck/GetStockCheckData': {
    actor: null,
    answer: (request, context) => ok(stockRows(request, context)),
  },

  'StockCheck/GetOldStock': {
    actor: null,
    // Keeps the rows whose amount near expiry isn't zero.
    answer: (request, context) => ok(stockRows(request, context).filter(({ Near_Expiry }) => Near_Expiry)),
  },

  'StockCheck/GetDownloadFileStockCheck': {
    actor: 'Employee_Code',
    async answer(request, context) {
      // The keys become the columns, in this order, over the same rows that the screen is given.
      const sheet = sheetOf('Stock Status', stockRows(request, context), {
        'Material Code': (row) => row.Material_Code,
        Product: (row) => row.Material_Name,
        Depot: (row) => row.Depot_Name,
        Unit: (row) => row.Unit,
        'Current Stock': (row) => row.Current_Stock,
        'Transit Stock': (row) => row.Transit_Stock,
        'Pending Orders': (row) => row.Pending_OS,
      })
      return ok(await storeWorkbook(context, 'Stock Status', sheet))
    },
  },

  'StockCheck/SearchNearSearch': {
    actor: null,
    answer({ Depot_Code, Material_Code }, context) {
      const depots = depotsWithinReach(context, Depot_Code)
      const isAsked = matcher(Material_Code)
      const productList = packsOf(context, ({ code }) => isAsked(code)).map(({ code, name, unit }) => {
        // A depot without the pack counts as 0 and drops out below with the empty ones. The pack
        // itself stays in the answer, even with no depot left.
        const held = depots.map(({ title, stock }) => ({
          depotname: title,
          stock: stock.get(code)?.current ?? 0,
        }))
        // Most stock first, equal amounts by name: 90, 0 and 100 become 100 and 90.
        const depotList = sortBy(
          held.filter(({ stock }) => stock > 0),
          '-stock',
          'depotname',
        )
        return { productName: name, unit: UNITS[unit], depotList }
      })
      return ok({ productList })
    },
  },
}
