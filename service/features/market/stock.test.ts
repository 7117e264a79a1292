/*
 * Checks through a running service which stock and packs a user gets to see. The tests share one
 * service and its company, and the near search writes its stock straight into the depots, where it
 * stays.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { employeeByEmail, territoriesOf, type Depot, type Territory } from '../../company'
import { startService, type TestService } from '../../testing/testService'

let service: TestService
let territory: Territory
let farDepot: Depot

beforeAll(async () => {
  service = await startService()
  const { company } = service
  territory = territoriesOf(company, employeeByEmail(company, 'ti@tova.example')!)[0]!
  // Any depot of another zone will do: it is neither the user's own nor near.
  farDepot = [...company.territories.values()].find(({ zone }) => zone !== territory.zone)!.depot
})
afterAll(() => service.close())

test('a seller gets no stock of a depot or line that is not his', async () => {
  const { post } = await service.signIn('ti')
  // Asks for an own and a far depot together, so a right answer has to drop one of them without
  // refusing the request.
  const DepotCode = `${territory.depot.id},${farDepot.id}`
  const rowsOf = async (LOB_Code: string) =>
    (await post('StockCheck/GetStockCheckData', { DepotCode, ProductCategory: 'NA', LOB_Code })).Data

  expect(new Set((await rowsOf('01')).map((row) => row.Depot_Name))).toEqual(new Set([territory.depot.title]))
  expect(await rowsOf('03')).toEqual([])
  expect(
    (await post('StockCheck/SearchNearSearch', { Depot_Code: farDepot.id, Material_Code: 'NA' })).Code,
  ).toBe(403)
})

test("the near search lists the zone's depots that hold a pack, the most stock first", async () => {
  const { company } = service
  const { post } = await service.signIn('ti')
  const ofZone = [...company.territories.values()].filter(({ zone }) => zone === territory.zone)
  // Territories can share a depot, and the set keeps each once. The first of the others becomes
  // the neighbour with stock.
  const [neighbour, ...others] = new Set(
    ofZone.map(({ depot }) => depot).filter((depot) => depot !== territory.depot),
  )
  const { code } = [...company.materials.values()].find(({ lob }) => lob === '01')!
  const hold = (depot: Depot, current: number) =>
    depot.stock.set(code, { current, transit: 7, pending: 0, nearExpiry: 0, virtual: 0 })
  // Emptied so that seeded stock can't add depots to the expected list. The far depot's 500 would
  // come first if the zone were ignored.
  others.forEach((depot) => hold(depot, 0))
  hold(territory.depot, 90)
  hold(neighbour!, 100)
  hold(farDepot, 500)

  const { Data } = await post('StockCheck/SearchNearSearch', {
    Depot_Code: territory.depot.id,
    Material_Code: code,
  })
  expect(Data.productList.map(({ depotList }) => depotList)).toEqual([
    [
      { depotname: neighbour!.title, stock: 100 },
      { depotname: territory.depot.title, stock: 90 },
    ],
  ])
})

test('the product selection of an IB/EX user has categories, and his own packs before he names a line', async () => {
  const { post } = await service.signIn('ti_ibex')
  const [category] = (await post('Filters/GetProductCategory', { LOB: '01' })).Data.ProductCategoryCollection
  const { PM } = (await post('filters/GetProductMaterialByLOB_PG', { LOB: '', PC_Code: category!.PC_Code }))
    .Data
  // No line was named, so the packs must come from the user's own lines, even though the category
  // was found under 01.
  const lines = PM.map(({ Material_Code }) => service.company.materials.get(Material_Code)!.lob)
  expect(new Set(lines)).toEqual(new Set(['03', '04']))
})
