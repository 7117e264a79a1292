import { afterEach, expect, test } from 'vitest'
import { customersOf, employeeByEmail } from '../../../service/company'
import { startDevice, type TestDevice } from '../../../service/testDevice'

let device: TestDevice
afterEach(() => device.close())

test('the daily run brings the user’s own customers', async () => {
  device = await startDevice('ti')
  const { company } = device.service
  const own = customersOf(company, employeeByEmail(company, 'ti@tova.example')!).map(({ code }) => code)
  expect(device.db.selectValues('SELECT Customer_Code FROM CustomerMaster').sort()).toEqual(own.sort())
})
