import type { RequestHandler } from 'express'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { officeWorkOf, visitOf, type SavedRow } from '../../../service/testing/savedRequests'
import { startDevice, type TestDevice } from '../../../service/testing/testDevice'
import { namesOf, outboundTables, type OutboundTable } from '../database/schema'
import { exec } from '../plugin'

let device: TestDevice
let line: Record<string, RequestHandler | undefined>

beforeEach(async () => {
  line = {}
  device = await startDevice('ti', {
    intercept: (request, response, next) =>
      (line[request.path.split('/').at(-1)!] ?? ((_, __, go) => go()))(request, response, next),
  })
})
afterEach(() => device.close())

async function save(rows: SavedRow[]) {
  for (const { tableName, data } of rows) {
    const TEMP_REQUEST_CODE = await exec('TovaPlugin', 'nextRequestCode')
    await exec('TovaPlugin', 'dbCallSaveRequest', { tableName, data: { ...data, TEMP_REQUEST_CODE } })
  }
}

const failOnce =
  (path: string, status: number): RequestHandler =>
  (_, response) => {
    line[path] = undefined
    response.sendStatus(status)
  }

const leftOver = () => {
  const tables = namesOf(outboundTables)
  const statusesIn = (table: OutboundTable) =>
    device.db.selectArrays(`SELECT Overall_Status, TOVA_Remarks FROM ${table} WHERE Overall_Status <> '0'`)
  return Object.fromEntries(
    tables.flatMap((table) => (statusesIn(table).length ? [[table, statusesIn(table)]] : [])),
  )
}

test('a photo, an order and a plan that fail keep back no request of any kind', async () => {
  const { company } = device.service
  const [order, photo] = [visitOf(company, 0)[0]!, visitOf(company, 0).at(-1)!]
  const closedPlan = { Save_Type: 'SAVE', Territory_Code: '1001', Month: 'JUNE', Year: '1999' }
  const plan: SavedRow = { tableName: 'ForecastInboundMaster', data: { Whole_Plan: closedPlan } }
  line.SubmitOrder = failOnce('SubmitOrder', 500)
  line.InsertAndUpdateCustomerPortfolio = failOnce('InsertAndUpdateCustomerPortfolio', 413)
  await save([photo, order, plan, ...visitOf(company, 1), ...officeWorkOf(company)])

  expect(await device.sendOutbound()).toMatch(/2 requests were refused.*trouble with 1 request,/s)
  expect(leftOver()).toEqual({
    CustomerProfile: [['1', expect.stringContaining('413')]],
    NO_Master: [['-1', expect.stringContaining('500')]],
    ForecastInboundMaster: [['1', expect.any(String)]],
  })
})

test('with five failing photos ahead of them, the next run sends all others', async () => {
  const { company } = device.service
  line.InsertAndUpdateCustomerPortfolio = (_, response) => void response.sendStatus(502)
  await save([0, 1, 2, 3, 4].map((turn) => visitOf(company, turn).at(-1)!))
  await save([...visitOf(company, 5).slice(0, -1), ...officeWorkOf(company)])
  for (let run = 0; run < 2; run++) await device.sendOutbound().catch(() => {})
  expect(Object.keys(leftOver())).toEqual(['CustomerProfile'])
})
