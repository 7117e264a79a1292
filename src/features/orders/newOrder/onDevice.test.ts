import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { callLocalDB, type Row } from '@/core/localDB'
import { recordFeedback } from '@/core/testing'
import { customersOf, employeeByEmail } from '../../../../service/company'
import { startDevice } from '../../../../service/testing/testDevice'
import { getShippingDetailsByCustomerCode } from '../ShippingDao'
import { blankLine, confirmedLine } from './cart'
import type { NewOrderProductRow } from './contract'
import { Draft } from '@/core/service'
import { isChangeable } from '@/device/sync/sendingState'
import * as Dao from './NewSalesOrderDao'
import { forSending } from './order'

const device = await startDevice('ti')
afterAll(device.close)

const { company } = device.service
const customers = customersOf(company, employeeByEmail(company, 'ti@tova.example')!)
const customer = customers.find(({ lob, block }) => lob === '02' && !block)!

let told: string[]
beforeEach(() => {
  told = recordFeedback()
  device.db.exec('DELETE FROM NO_Master')
})

const rows = async () => (await callLocalDB<Row<'NO_Master'>>('SELECT * FROM NO_Master')).Data
const reopened = async () =>
  Dao.getLocalOrderRequestDetail({ Request_Code: (await rows())[0]!.TEMP_REQUEST_CODE })

async function saveOrder(lines: number) {
  const products = (await Dao.GetProductList(customer.code)).slice(0, lines)
  await Dao.SubmitOrder(
    forSending({
      Customer_Code: customer.code,
      Requestor_Code: device.user.Employee_Code,
      Request_Date: '01-04-2026',
      Scheme_Code: 'NA',
      Shipping_Code: '',
      TOVA_Remarks: '',
      Available_CL: 1e9,
      Cart: products.map((product) => confirmedLine({ ...blankLine(product), Qty: '2' })),
    }),
    new Draft(),
  )
}

test('the device and the service give the same products and addresses for each customer', async () => {
  const compared = (row: NewOrderProductRow) => [
    [row.Material_Code, row.Material_Name, row.PG_Code, row.PC_Code, row.Price, Number(row.Available_CL)],
    [row.Current_Stock, row.Transit_Stock, row.InProgress, row.Near_Expiry],
    [row.Virtual_Depot_Code, row.Virtual_Depot_Stock],
  ]
  for (const [index, { code: Customer_Code }] of customers.entries()) {
    const PC_Code = index % 2 ? '10' : 'NA'
    const request = { Customer_Code, LOB_Code: '', PG_Code: 'NA', PC_Code }
    const ofService = (await device.post('NewOrder/GetProductList', request)).Data!
    const ofDevice = await Dao.GetProductList(Customer_Code, { lob: '03', productCategory: PC_Code })
    expect(ofDevice.length).toBeGreaterThan(5)
    expect(ofDevice.map(compared)).toEqual(ofService.map(compared))
    expect(await getShippingDetailsByCustomerCode(Customer_Code)).toEqual(
      (await device.post('NewOrder/GetShippingDetails', { Customer_Code })).Data.ShippingDetails,
    )
  }
})

test.each([
  [999.5, '0.50'],
  [1000, '0'],
  [1200, '0'],
])('of a credit limit of 1000 with %d in use, the products say "%s"', async (used, left) => {
  device.db.exec('UPDATE CustomerMaster SET Customer_Total_CL = 1000, Customer_Used_CL = ?', { bind: [used] })
  const [product] = await Dao.GetProductList(customer.code)
  expect(product!.Available_CL).toBe(left)
})

test('a line that the customer can order narrows the list of the device as it does that of the service', async () => {
  const { code: Customer_Code } = customers.find(({ lob }) => lob === '01')!
  const request = { Customer_Code, LOB_Code: '02', PG_Code: 'NA', PC_Code: 'NA' }
  const ofService = (await device.post('NewOrder/GetProductList', request)).Data!
  const ofDevice = await Dao.GetProductList(Customer_Code, { lob: '02', productCategory: 'NA' })
  const codesOf = (rows: { Material_Code: string }[]) => rows.map(({ Material_Code }) => Material_Code).sort()
  expect(codesOf(ofDevice)).toEqual(codesOf(ofService))
  expect(ofDevice.length).toBeLessThan((await Dao.GetProductList(Customer_Code)).length)
})

test('a customer or an order that is not on the device is told of', async () => {
  await expect(Dao.GetProductList('1')).rejects.toThrow()
  await expect(Dao.getLocalOrderRequestDetail({ Request_Code: '1' })).rejects.toThrow()
  await expect
    .poll(() => told)
    .toEqual([expect.stringContaining('not on the device'), 'The record could not be read.'])
})

test('an order saved twice waits once, and a long one arrives whole', async () => {
  await saveOrder(30)
  const { order } = await reopened()
  await Dao.SubmitOrder(forSending({ ...order, Cart: order.Cart.slice(1) }), new Draft())

  const [row, ...others] = await rows()
  expect(others).toEqual([])
  expect(row).toMatchObject({ CUSTOMER_CODE: customer.code, CL_Flag: 1 })
  expect(row!.TEMP_REQUEST_CODE).not.toBe(order.TEMP_REQUEST_CODE)
  expect(JSON.parse(row!.Cart)[28]).toMatchObject({ TEMP_REQUEST_CODE: row!.TEMP_REQUEST_CODE, Total_Qty: 2 })
  expect(row!.Cart).not.toMatch(/"(product|type|Request_Code)"/)

  await device.sendOutbound()
  const { sending } = await reopened()
  if (sending.stage !== 'sent') throw new Error(JSON.stringify(sending))
  const request = await Dao.getOrderRequestDetail({
    Request_Code: sending.requestCode,
    Employee_Code: device.user.Employee_Code,
  })
  expect(request.Cart).toHaveLength(29)
  expect(request.Total_Order_Price).toBe(row!.Total_Order_Price)
})

test('an order that went out while it was open is not saved a second time', async () => {
  await saveOrder(1)
  const { order } = await reopened()
  await device.sendOutbound()
  await expect(Dao.SubmitOrder(forSending(order), new Draft())).rejects.toThrow()
})

test('a refused order keeps its reason', async () => {
  await saveOrder(1)
  customer.block = { reason: 'Cheque bounced', allowsNewOrders: false }
  await device.sendOutbound()
  customer.block = undefined
  expect((await reopened()).sending).toEqual({
    stage: 'refused',
    reason: expect.stringContaining('Cheque bounced'),
  })
})

test('an order whose sending got no answer can no longer be changed', async () => {
  await saveOrder(1)
  vi.spyOn(globalThis, 'fetch').mockRejectedValueOnce(new TypeError('Connection lost'))
  await device.sendOutbound().catch(() => {})
  vi.restoreAllMocks()
  const { sending } = await reopened()
  expect([sending.stage, isChangeable(sending)]).toEqual(['unanswered', false])
})
