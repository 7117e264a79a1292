import { shallowRef } from 'vue'
import { numberAsText } from '@/core/codes'
import { Config } from '@/core/Config'
import { TodayDate } from '@/core/dates'
import { goOn } from '@/core/failures'
import { showAlert } from '@/core/feedback'
import { appyUnique, ArrayToCommaSep, sortBy } from '@/core/lists'
import { callLocalDB } from '@/core/localDB'
import { UNASKED, serviceClient, type ReadOptions } from '@/core/service'
import { userData, type LocationScope } from '@/core/user'
import type { Choice } from '@/ui/fields/choice'
import type { FilterService, LocationRow, ProductGroup, Sku, StateRow } from './contract'
import * as Queries from './queries'

const { read } = serviceClient<FilterService>()

const PREFIXES = {
  Zone: 'Z',
  State: 'S',
  Region: 'R',
  Territory: 'T',
  MktTerritory: 'MT',
  Depot: 'D',
} as const

export type LocationLevel = keyof typeof PREFIXES

export type TerritoryKind = 'Territory' | 'MktTerritory'

export const keyOf = (level: LocationLevel) => `${PREFIXES[level]}_Id` as const
export const titleOf = (level: LocationLevel) => `${PREFIXES[level]}_Title` as const

/** The part of the organisation that the user may see, and every state. Unset until the first lookup of a run. */
export const locationFilter = shallowRef<LocationRow[]>()
export const AllStateFilter = shallowRef<StateRow[]>()

let loading: Promise<void> | undefined
let loadedOn: string | undefined

const withTextCodes = <Row extends object>(row: Row) =>
  Object.fromEntries(
    Object.entries(row).map(([member, value]) => [member, numberAsText(member, value)]),
  ) as Row

async function loadTree(options: ReadOptions) {
  const { Data } = await read(
    'Filters/GetFilters',
    { Email: userData.value.Employee_Email },
    { Location: 'rows', AllState: 'rows' },
    options,
  )
  locationFilter.value = Data.Location.map(withTextCodes)
  AllStateFilter.value = Data.AllState.map(withTextCodes)
  loadedOn = TodayDate()
}

const PATIENCE = 8000

/** Once a day. Without an answer, the tree of the day before does for this one too. */
async function renewTree() {
  await loadTree({ ...UNASKED, timeLimit: PATIENCE }).catch(goOn)
  loadedOn = TodayDate()
}

function missingTree() {
  if (!locationFilter.value) return loadTree({ onNoAnswer: showAlert })
  if (loadedOn && loadedOn !== TodayDate() && Config.isOnline()) return renewTree()
}

/** Lookups that start together share one request. After a failure the next one asks again. */
export async function getAllLocationFilter() {
  await (loading ??= missingTree()?.finally(() => (loading = undefined)))
  return { locations: locationFilter.value!, states: AllStateFilter.value! }
}

/** The first row of each place represents it. */
const placesOf = (level: LocationLevel, rows: LocationRow[]) =>
  sortBy(appyUnique(rows, keyOf(level)), titleOf(level))

type Under = [parent: LocationLevel, keys: readonly string[]] | []

async function rowsUnder(...[parent, keys]: Under) {
  const { locations } = await getAllLocationFilter()
  if (!parent) return locations
  const wanted = new Set(keys)
  return locations.filter((row) => wanted.has(row[keyOf(parent)]))
}

/**
 * One row for each place of a level, by title: `findLocations('Zone')`, `findLocations('State', 'Zone', zones)`.
 * It also looks upwards or at the level itself. No keys, or "NA", find nothing.
 */
export async function findLocations(level: LocationLevel, ...under: Under) {
  return placesOf(level, await rowsUnder(...under))
}

/** `findLocations`, as a select field offers them. */
export async function findLocationChoices(level: LocationLevel, ...under: Under): Promise<Choice[]> {
  const places = await findLocations(level, ...under)
  // Rows that lie in no marketing territory give an entry without a key.
  return places.map((row) => ({ key: row[keyOf(level)], text: row[titleOf(level)] })).filter(({ key }) => key)
}

/** The keys of the territories under the lowest level that a selection restricts. */
export async function getallTerritories(
  selection: Pick<LocationScope, 'Zone' | 'State' | 'Region'>,
  kind: TerritoryKind = 'Territory',
) {
  const level = (['Region', 'State', 'Zone'] as const).find((level) => selection[level] !== 'NA')
  const under: Under = level ? [level, selection[level].split(',')] : []
  return ArrayToCommaSep(await findLocations(kind, ...under), keyOf(kind), '')
}

/** The chosen territories, else all that lie under the rest of the selection. */
export const territoriesOf = async (selection: Omit<LocationScope, 'LOB'>, kind?: TerritoryKind) =>
  selection.Territory === 'NA' ? getallTerritories(selection, kind) : selection.Territory

/** Every state, also those outside the user's area. */
export async function findAllStateData() {
  const { states } = await getAllLocationFilter()
  return sortBy(appyUnique(states, 'S_Id'), 'S_Title')
}

const isVessaDepot = (row: LocationRow) => row.D_Vessa_Id === row.D_Id

/** Without the depots of line "05". Nothing calls it at present. */
export async function findAllDepotByZone(zones: readonly string[]) {
  const rows = await rowsUnder('Zone', zones)
  return placesOf(
    'Depot',
    rows.filter((row) => !isVessaDepot(row)),
  )
}

/** Line "05" has depots of its own, which serve no other line. */
export async function findAllDepotByTerritoryLOB(territories: readonly string[], lob: string) {
  const depots = await findLocations('Depot', 'Territory', territories)
  return depots.filter((depot) => isVessaDepot(depot) === (lob === '05'))
}

/** The user's own depots, in the form of the tree's. Nothing calls it at present. */
export const findAllDepots = () =>
  userData.value.Depot.map(({ Id, Title, Vessa_Depot_Code }) => ({
    D_Id: Id,
    D_Title: Title,
    D_Vessa_Id: Vessa_Depot_Code,
  }))

export const findAllLobData = () => userData.value.LOB

export async function getAllProductCategoryFilter(request: { LOB: string }) {
  const { Data } = await read(
    'Filters/GetProductCategory',
    request,
    { ProductCategoryCollection: 'rows' },
    { onNoAnswer: showAlert },
  )
  return Data.ProductCategoryCollection
}

/** Inside the app the device answers for every role, and doesn't narrow by `LOB`. */
export async function getAllProductGroupFilter(request: { LOB: string }) {
  if (Config.isApp) return (await callLocalDB<ProductGroup>(Queries.getAllProductCategoryFilter())).Data
  const { Data } = await read(
    'Filters/GetProductGroup',
    request,
    { ProductGroupCollection: 'rows' },
    { onNoAnswer: showAlert },
  )
  return Data.ProductGroupCollection
}

export async function getAllProductByProductCategory(request: { PC_Code: string }) {
  const { Data } = await read('filters/GetProductByProductCategory', request, { Products: 'rows' })
  return Data.Products
}

export async function getAllMaterialByProductGroup(request: { LOB: string; PC_Code: string }) {
  const { Data } = await read('filters/GetProductMaterialByLOB_PG', request, { PM: 'rows' })
  return Data.PM
}

export async function findAllSKUByProduct(Product_Code: string) {
  if (Config.isModuleOfflineAllowed('LT'))
    return (await callLocalDB<Sku>(Queries.getSKUByProduct(Product_Code))).Data
  const { Data } = await read(
    'Filters/GetMaterialNameByProductCode',
    { Product_Code },
    { PM: 'rows' },
    { onNoAnswer: showAlert },
  )
  return Data.PM
}
