import { afterAll, expect, test } from 'vitest'
import { nameCustomers } from './CustomerDao'
import { startDevice } from '../../../service/testing/testDevice'

const device = await startDevice('rsm')
afterAll(() => device.close())

test('a name that the reply lacks comes from the device, and no other is touched', async () => {
  const [Customer_Code, known] = device.db.selectArray(
    'SELECT Customer_Code, Customer_Name FROM CustomerMaster',
  ) as string[]
  const rows = [
    { Customer_Code, Customer_Name: null },
    { Customer_Code: Number(Customer_Code) as never },
    { Customer_Code, Customer_Name: 'As the service has it' },
    { Customer_Code: 'nobody', Customer_Name: null },
    { Customer_Code: null },
  ]
  await nameCustomers(rows)
  expect(rows.map((row) => row.Customer_Name)).toEqual([
    known,
    known,
    'As the service has it',
    null,
    undefined,
  ])
})
