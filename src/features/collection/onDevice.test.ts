import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Config } from '@/core/Config'
import { Handled } from '@/core/failures'
import { recordFeedback } from '@/core/testing'
import { describeWaiting } from '@/core/waiting'
import { weigh } from '@/planning/whichPlan'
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
afterEach(() => (vi.restoreAllMocks(), device.close()))

const goOffline = () => vi.spyOn(Config, 'isOnline').mockReturnValue(false)

async function change(type: PlanChange['type'], amount: number, changes?: Partial<PlanChange>) {
  const record = { ...(await Dao.GetCollectionData(request)).TerritoryDetailsById, ...changes }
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

test('a saved plan is found again however its month is spelled', async () => {
  await change('SAVE', 3)
  request = { ...request, Month: `${request.Month.toUpperCase()} ` }
  expect(await shown()).toEqual([3, '1', 'waiting'])

  // Earlier builds kept a download in the other spelling, which would stay when this plan is sent.
  device.db
    .exec(`INSERT INTO CollectionMaster (TEMP_REQUEST_CODE, Overall_Status, Territory_Code, Month_Year, Collection_JSON)
    SELECT '9999999999999', '2', Territory_Code, upper(Month_Year), Collection_JSON FROM CollectionMaster`)
  await device.restart()
  expect(await Dao.getDevicePlans()).toMatchObject([{ copy: { stage: 'waiting' } }])
})

test("a mere download is whole and sends nothing, and deleting a row brings the service's plan back", async () => {
  await Dao.downloadOfflineData({ ...request, LOB: '02' })
  const { TerritoryDetailsById } = await Dao.TerritoryDetailsById(request)
  goOffline()
  expect((await Dao.GetCollectionData(request)).TerritoryDetailsById).toMatchObject(TerritoryDetailsById)
  vi.restoreAllMocks()
  expect(await describeWaiting()).toBe('')
  await device.sendOutbound()
  expect(await onService()).toEqual([0, '0', undefined])

  await change('SUBMIT', 3)
  expect(await shown()).toEqual([3, '2', 'waiting'])
  device.db.exec('DELETE FROM CollectionMaster')
  expect(await shown()).toEqual([0, '0', undefined])
})

test('a download asks before it replaces a saved plan, and nothing replaces an unanswered one', async () => {
  await change('SAVE', 3)
  await Dao.downloadOfflineData(request)
  expect(told[0]).toContain('has not been sent')
  expect(await shown()).toEqual([0, '0', undefined])

  await change('SAVE', 4)
  device.db.exec('UPDATE CollectionMaster SET Is_Unanswered = 1')
  await expect(change('SAVE', 5)).rejects.toBeInstanceOf(Handled)
  await Dao.downloadOfflineData(request)
  expect(await shown()).toEqual([4, '1', 'unanswered'])
})

test('a refused submit can be corrected', async () => {
  await change('SUBMIT', -1)
  await device.sendOutbound()
  expect(await shown()).toEqual([-1, '1', 'refused'])
  await change('SUBMIT', 1)
  await device.sendOutbound()
  expect(await shown()).toEqual([1, '2', undefined])
})

/** The regional manager plans for the territory, or sends its plan back. */
async function asManager() {
  const { post, user } = await device.service.signIn('rsm')
  const area = { empCode: user.Employee_Code, empRole: 'RSM', areaCode: request.areaCode }
  return {
    name: user.Employee_Name,
    async submit(amount: number) {
      const { Data } = await post('CollectionPlan/GetCollectionPlanData', { ...request, ...area })
      const record = Data.TerritoryDetailsById
      record.overDueInformation[0]!.collectionPlan = amount
      const sent = { ...record, ...area, requestID: 'NA', LOBText: '', lobArray: [] }
      await post('CollectionPlan/SubmitTerritoryCollectionPlan', { ...sent, type: 'SUBMIT' })
    },
    sendBack: (Reject_Reason: string) =>
      post('CollectionPlan/SaveApprovalStatus', {
        Save_Type: 'SAVE',
        Month: '',
        Year: '',
        DEVICE_UID: '',
        Employee_Role: 'RSM',
        Location_Code: user.Region[0]!.Id,
        Employee_Code: user.Employee_Code,
        Location_Information: [
          { Location_Code: request.areaCode, Location_Status: '3', Action: 'REJECT', Reject_Reason },
        ],
      }),
  }
}

test('a download gives way to the service whenever that can be asked', async () => {
  await Dao.downloadOfflineData(request)
  const manager = await asManager()
  await manager.submit(30)
  await manager.sendBack('Too little')
  const { TerritoryDetailsById, ...plan } = await Dao.GetCollectionData(request)
  expect([TerritoryDetailsById.rejectReason, plan]).toEqual(['Too little', { OverallStatus: '1' }])
  for (const loseSignal of [
    goOffline,
    () => vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError()),
  ]) {
    loseSignal()
    expect(await shown()).toEqual([0, '0', 'downloaded'])
    vi.restoreAllMocks()
  }
})

test("an older plan never replaces a manager's, also once that was sent back, until the user chooses it", async () => {
  await change('SUBMIT', 8.47)
  const manager = await asManager()
  await manager.submit(30)
  await device.sendOutbound()
  await manager.sendBack('Too much')
  expect(await device.sendOutbound()).toBe('1 plan waits for your choice between yours and a newer one.')
  expect([await onService(), await shown()]).toEqual([
    [30, '1', undefined],
    [8.47, '1', 'refused'],
  ])

  const { Saving_Code } = (await Dao.GetCollectionData(request)).TerritoryDetailsById
  const theirs = await Dao.getServicePlan({ ...request, Saving_Code })
  expect(theirs).toMatchObject({ isOpen: true, Saved_Since: manager.name })
  await change('SUBMIT', 8.47, { Saving_Code: theirs.Saving_Code })
  expect(await device.sendOutbound()).toBe('Sync Completed!!')
  expect(await onService()).toEqual([8.47, '2', undefined])
})

test('a plan that the user has sent from another phone since is his to choose as well', async () => {
  await change('SAVE', 3)
  const { empCode, empRole, areaCode } = request
  const { TerritoryDetailsById } = await Dao.TerritoryDetailsById(request)
  const otherPhone = { TEMP_REQUEST_CODE: String(Date.now() + 1000), DEVICE_UID: 'other' }
  await device.post('CollectionPlan/SubmitTerritoryCollectionPlan', {
    ...TerritoryDetailsById,
    empCode,
    empRole,
    areaCode,
    type: 'SAVE',
    requestID: 'NA',
    LOBText: '',
    lobArray: [],
    ...otherPhone,
  })
  await device.sendOutbound()
  const { copy, TerritoryDetailsById: mine } = await Dao.GetCollectionData(request)
  const service = await Dao.getServicePlan({ ...request, Saving_Code: mine.Saving_Code })
  expect(weigh(copy!, { service })).toMatchObject({ goesOut: false, mayKeep: true, mayGiveUp: true })
})

test('a submit that the service fails with code 200 is told', async () => {
  const { empCode, empRole, areaCode, Month, Year } = request
  const submit = { empCode, empRole, areaCode, DEVICE_UID: '', collectionMonth: Month, collectionYear: Year }
  vi.spyOn(globalThis, 'fetch').mockResolvedValue(Response.json({ Code: 200, Data: 'Fail' }))
  await expect(Dao.SubmitCollectionPlan(submit)).rejects.toThrow(Handled)
  expect(told).toEqual([expect.stringContaining('was not submitted')])
})
