import { afterEach, expect, test } from 'vitest'
import { Config } from '@/core/Config'
import { TodayDate } from '@/core/dates'
import { Draft } from '@/core/service'
import { recordFeedback } from '@/core/testing'
import { exec } from '@/device/plugin'
import { customersOf, employeeByEmail, type Customer } from '../../../service/company'
import { limitsOf } from '../../../service/features/credit/limits'
import { isUnderWay } from '../../../service/features/credit/requests'
import { unblocksOf } from '../../../service/features/credit/unblocks'
import { USER_KEY, startDevice, type TestDevice } from '../../../service/testing/testDevice'
import { actor } from './calls'
import * as LimitDao from './EnhanceCreditLimitDao'
import * as IBLimitDao from './IBEnhanceCreditLimitDao'
import * as IBUnblockDao from './IBUnblockCustomerDao'
import * as UnblockDao from './UnblockCustomerDao'

let device: TestDevice
let customers: Customer[]
let told: string[]
let paths: string[]

async function start(account: string) {
  paths = []
  device = await startDevice(account, {
    intercept: (request, _response, next) => (paths.push(request.path), next()),
  })
  const { company } = device.service
  const busy = [...limitsOf(company).values(), ...unblocksOf(company).values()].filter(isUnderWay)
  customers = customersOf(company, employeeByEmail(company, `${account}@tova.example`)!).filter((own) =>
    busy.every(({ customer }) => customer !== own),
  )
  told = recordFeedback()
}

afterEach(() => ((Config.isApp = true), device.close()))

const count = (table: string) => device.db.selectValue(`SELECT count(*) FROM ${table}`)
const limitForm = ({ code }: Customer, Dao = IBLimitDao) =>
  Dao.getRequesterForm({ CustomerUID: code, ...actor() })

async function askLimit(customer: Customer, Customer_Proposed_CL_Amt: number, Dao = IBLimitDao) {
  const { Attachments, ...record } = (await limitForm(customer, Dao)).record
  const entries = {
    Customer_Proposed_CL_Enhance_Till: TodayDate(),
    Customer_Enhance_CL_Justification: 'Season',
  }
  await Dao.RequesterSubmitForm({ ...record, ...entries, Customer_Proposed_CL_Amt, ...actor() }, new Draft())
}

async function askUnblock({ code }: Customer, isIB: boolean) {
  const { record } = await (isIB
    ? IBUnblockDao.getBlockRequestDetailByCustomer(code)
    : UnblockDao.getBlockRequestDetailByCustomer('', code))
  const entries = { Unblock_Till: TodayDate(), Customer_Unblock_Justification: 'Will pay', AttachmentArr: [] }
  await (isIB ? IBUnblockDao : UnblockDao).SubmitBlockRequest(
    { ...record, ...entries, ...actor() },
    new Draft(),
  )
}

test.each([
  ['ti', true, { limit: 'service', unblock: 'device' }],
  ['rsm_ibex', true, { limit: 'device', unblock: 'device' }],
  ['rsm_ibex', false, { limit: 'service', unblock: 'service' }],
  ['zm_ibex', true, { limit: 'service', unblock: 'service' }],
])('%s, inside the app %s, reads and submits at %j', async (account, isApp, expected) => {
  await start(account)
  Config.isApp = isApp
  const isIB = account.endsWith('ibex')
  const customer = customers.find(({ block }) => block)!
  async function placeOf(ask: () => Promise<void>) {
    paths.length = 0
    await ask()
    return ['device', 'both', 'service'][paths.length]
  }
  const Dao = (isIB ? IBLimitDao : LimitDao) as typeof IBLimitDao
  expect({
    limit: await placeOf(() => askLimit(customer, customer.creditLimit, Dao)),
    unblock: await placeOf(() => askUnblock(customer, isIB)),
  }).toEqual(expected)
  expect(told).toEqual([])
})

test('a blank form has the same figures from the device as from the service', async () => {
  await start('ti_ibex')
  const flags = new Set()
  for (const customer of customers) {
    const request = { CustomerUID: customer.code, ...actor() }
    const { Data } = await device.post('EnhanceCL/GetRequestForm', request)
    flags.add(Data.FlagToShowBaselineCL)
    expect((await limitForm(customer)).record).toEqual({
      ...Data,
      Current_Limit_Pct: Math.trunc(Number(Data.Current_Limit_Pct)),
      Customer_Current_Enhance_Till_Date: null,
    })
    expect((await IBUnblockDao.getBlockRequestDetailByCustomer(customer.code)).record).toEqual({
      ...(await device.post('UnblockCustomer/GetRequestForm', request)).Data,
      AttachmentArr: [],
    })
  }
  expect(flags).toEqual(new Set(['0', '1']))
})

test('saved twice a request is one row; once sent it leaves a blank form, and the hourly run brings its result', async () => {
  await start('ti_ibex')
  const customer = customers.find(({ block }) => block)!
  const limit = customer.exposureLimit
  for (const amount of [limit - 1, limit]) {
    await askLimit(customer, amount)
    await askUnblock(customer, true)
  }
  expect([count('ECLMaster'), count('UBLMaster')]).toEqual([1, 1])
  expect(await limitForm(customer)).toMatchObject({
    sending: { stage: 'waiting' },
    record: {
      Customer_Proposed_CL_Amt: limit,
      Customer_AOPB: customer.annualPlan,
      Current_Limit_Pct: expect.any(Number),
    },
  })

  expect(await device.sendOutbound()).toBe('Sync Completed!!')
  expect((await limitForm(customer)).record.Request_Code).toBeNull()
  const codeIn = (table: string) => String(device.db.selectValue(`SELECT REQUEST_CODE FROM ${table}`))
  for (const account of ['rsm_ibex', 'zm_ibex', 'ds_ibex']) {
    const { post, user } = await device.service.signIn(account)
    const RequestArray = [{ RequestCode: codeIn('ECLMaster'), Date: 'NA' }]
    await post('EnhanceCL/SubmitApprovalForm', { RequestArray, UserUID: user.Employee_Code })
    await post('UnblockCustomer/SubmitApprovalForm', {
      Request_Code: codeIn('UBLMaster'),
      Employee_Code: user.Employee_Code,
      Comment: 'NA',
      Status: 2,
      Customer_Unblock_Justification: 'Will pay',
    })
  }
  await exec('Hello', 'hourlySyncCall', USER_KEY)
  expect((await limitForm(customer)).record).toMatchObject({
    Current_Limit: limit,
    Customer_Proposed_CL_Enhance_Till: TodayDate(),
  })
  expect(
    device.db.selectValue('SELECT Blocked FROM CustomerMaster WHERE Customer_Code = ?', [customer.code]),
  ).toBe('N')
})

test('a waiting request opens and can be changed when its customer has left the device', async () => {
  await start('ti_ibex')
  const customer = customers.find(({ block }) => block)!
  await askLimit(customer, 1000)
  await askUnblock(customer, true)
  device.db.exec('DELETE FROM CustomerMaster')
  expect((await limitForm(customer)).record).toMatchObject({
    Customer_Name: customer.code,
    Customer_Proposed_CL_Amt: 1000,
  })
  await askLimit(customer, 2000)
  await askUnblock(customer, true)
  expect(device.db.selectValues('SELECT Customer_Proposed_CL_Amt FROM ECLMaster')).toEqual([2000])
  expect(device.db.selectValues('SELECT CUSTOMER_CODE FROM UBLMaster')).toEqual([customer.code])
})

test('a row whose sending got no answer is not replaced', async () => {
  await start('ti_ibex')
  await askLimit(customers[0]!, 1000)
  device.db.exec('UPDATE ECLMaster SET Is_Unanswered = 1')
  expect((await limitForm(customers[0]!)).sending?.stage).toBe('unanswered')
  await expect(askLimit(customers[0]!, 2000)).rejects.toThrow()
  expect(device.db.selectValues('SELECT Customer_Proposed_CL_Amt FROM ECLMaster')).toEqual([1000])
  expect(told.at(-1)).toBe('Process Fail')
})
