import { afterAll, afterEach, expect, test, vi } from 'vitest'
import { Config } from '@/core/Config'
import { recordFeedback } from '@/core/testing'
import { startDevice } from '../../service/testing/testDevice'
import * as FilterDao from './FilterDao'

recordFeedback()
const device = await startDevice('ti')
afterAll(device.close)
afterEach(() => void (Config.isApp = true))

test.each<[string, () => Promise<object[]>]>([
  ['product groups', () => FilterDao.getAllProductGroupFilter({ LOB: '01,02,05' })],
  ['packs of a product', () => FilterDao.findAllSKUByProduct('3001')],
])('the device gives the %s that the service gives, without asking it', async (_name, lookup) => {
  const fetched = vi.spyOn(globalThis, 'fetch')
  const fromDevice = await lookup()
  expect(fetched).not.toHaveBeenCalled()
  Config.isApp = false
  expect(await lookup()).toEqual(fromDevice)
  expect(fetched).toHaveBeenCalledOnce()
  expect(fromDevice.length).toBeGreaterThan(1)
  fetched.mockRestore()
})

test('places are found under one another although the service writes their codes as numbers', async () => {
  const Location = [{ Z_Id: 11, S_Id: 121, S_Title: 'Maharashtra' }]
  const tree = Response.json({ Code: 200, Data: { Location, AllState: [] } })
  const fetched = vi.spyOn(globalThis, 'fetch').mockResolvedValueOnce(tree)
  const states = await FilterDao.findLocationChoices('State', 'Zone', ['11'])
  fetched.mockRestore()
  FilterDao.locationFilter.value = undefined
  expect(states).toEqual([{ key: '121', text: 'Maharashtra' }])
})

test('the service gives the user’s own area and lines, and every state', async () => {
  const { user, service } = device
  expect(await FilterDao.findLocationChoices('Territory')).toEqual(
    user.Territory.map(({ Id, Title }) => ({ key: Id, text: Title })),
  )
  expect(await FilterDao.findAllStateData()).toHaveLength(service.company.allStates.length)

  const categories = await FilterDao.getAllProductCategoryFilter({ LOB: '02,03' })
  expect(categories.map(({ PC_Name }) => PC_Name)).toEqual(['Nutrients', 'Growth Regulators'])
  const { PC_Code } = categories[0]!
  const products = await FilterDao.getAllProductByProductCategory({ PC_Code })
  const packs = await FilterDao.getAllMaterialByProductGroup({ LOB: 'NA', PC_Code })
  expect(
    new Set(packs.map(({ Material_Code }) => service.company.materials.get(Material_Code)?.product.code)),
  ).toEqual(new Set(products.map(({ Product_Code }) => Product_Code)))
  expect(await FilterDao.getAllMaterialByProductGroup({ LOB: '03', PC_Code: 'NA' })).toEqual([])
})
