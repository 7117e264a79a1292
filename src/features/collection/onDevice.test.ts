import { afterEach, beforeEach, expect, test } from 'vitest'
import { Handled } from '@/core/failures'
import { recordFeedback } from '@/core/testing'
import { describeWaiting } from '@/core/waiting'
import { monthOf } from '../../../service/company'
import { monthFields } from '../../../service/features/collection/ladder'
import { startDevice, type TestDevice } from '../../../service/testing/testDevice'
import * as Dao from './CollectionPlanDao'
import type { PlanChange, PlanRequest } from './contract'
import type { ShownPlan } from './onDevice'
import { totalsOf } from './slabs'

let device: TestDevice
let told: string[]
let request: PlanRequest

beforeEach(async () => {
  told = recordFeedback()
  device = await startDevice('ti')
  const { Employee_Code: empCode, Territory } = device.user
  const month = monthFields(monthOf(device.service.company.today))
  request = {
    empCode,
    empRole: 'TI',
    areaCode: Territory[0]!.Id,
    viewType: 'add',
    LOB: Dao.allLobs(),
    ...month,
  }
})
afterEach(() => device.close())

async function change(type: PlanChange['type'], amount: number) {
  const record = (await Dao.GetCollectionData(request)).TerritoryDetailsById
  record.overDueInformation[0]!.collectionPlan = amount
  const { empCode, empRole, areaCode } = request
  await Dao.SaveSubmitCollectionPlan({
    ...record,
    empCode,
    empRole,
    areaCode,
    type,
    requestID: 'NA',
    LOBText: 'All',
    lobArray: [],
  })
}

const gist = ({ TerritoryDetailsById, OverallStatus, copy }: ShownPlan) => [
  totalsOf(TerritoryDetailsById.overDueInformation).plan,
  OverallStatus,
  copy?.stage,
]
const shown = async () => gist(await Dao.GetCollectionData(request))
const onService = async () => gist(await Dao.TerritoryDetailsById(request))

test('a plan that is saved and sent twice has its second figures on the service', async () => {
  await change('SAVE', 3)
  await device.sendOutbound()
  expect(await shown()).toEqual([3, '1', undefined])
  await change('SAVE', 4)
  await change('SAVE', 5)
  expect(await Dao.getDevicePlans()).toHaveLength(1)
  expect([await shown(), await onService()]).toEqual([
    [5, '1', 'waiting'],
    [3, '1', undefined],
  ])
  await device.sendOutbound()
  expect(await onService()).toEqual([5, '1', undefined])
})

test("a mere download is whole and sends nothing, and deleting a row brings the service's plan back", async () => {
  await Dao.downloadOfflineData({ ...request, LOB: '02' })
  expect((await Dao.GetCollectionData(request)).TerritoryDetailsById).toMatchObject(
    (await Dao.TerritoryDetailsById(request)).TerritoryDetailsById,
  )
  expect(await describeWaiting()).toBe('')
  await device.sendOutbound()
  expect([await shown(), await onService()]).toEqual([
    [0, '0', 'downloaded'],
    [0, '0', undefined],
  ])

  await change('SUBMIT', 3)
  expect(await shown()).toEqual([3, '2', 'waiting'])
  device.db.exec('DELETE FROM CollectionMaster')
  expect(await shown()).toEqual([0, '0', undefined])
})

test('a download asks before it replaces a saved plan, and nothing replaces an unanswered one', async () => {
  await change('SAVE', 3)
  await Dao.downloadOfflineData(request)
  expect(told[0]).toContain('has not been sent')
  expect(await shown()).toEqual([0, '0', 'downloaded'])

  await change('SAVE', 4)
  device.db.exec('UPDATE CollectionMaster SET Is_Unanswered = 1')
  await expect(change('SAVE', 5)).rejects.toBeInstanceOf(Handled)
  await Dao.downloadOfflineData(request)
  expect(await shown()).toEqual([4, '1', 'unanswered'])
})

test('a refused submit can be corrected, and a submitted download hides nothing from a connected user', async () => {
  await change('SUBMIT', -1)
  await device.sendOutbound()
  expect(await shown()).toEqual([-1, '1', 'refused'])
  await change('SUBMIT', 1)
  await device.sendOutbound()
  await Dao.downloadOfflineData(request)
  expect(await shown()).toEqual([1, '2', undefined])
})
