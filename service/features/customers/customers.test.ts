/*
 * Checks what the customer paths refuse, through a running service and one signed-in seller. All
 * tests share the service and two customers picked at the start: one of the seller's own without a
 * GSTIN, and one that he may not see. The cases expect refusals or an empty list, so none should
 * change a customer that a later one uses.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { GstinUpdate } from '@/features/customers/contract'
import { customersOf, employeeByEmail, gstinFor, maySee, type Customer } from '../../company'
import { addressOf, startService, type TestService } from '../../testing/testService'

const EVERYWHERE = { LOB: 'NA', Zone: 'NA', Region: 'NA', State: 'NA', Territory: 'NA' }

let service: TestService
let ti: Awaited<ReturnType<TestService['signIn']>>
let own: Customer
let foreign: Customer

beforeAll(async () => {
  service = await startService()
  ti = await service.signIn('ti')
  const { company } = service
  const seller = employeeByEmail(company, addressOf('ti'))!
  // He must start without a GSTIN, so that a refused update can be shown to have left none behind.
  own = customersOf(company, seller).find(({ gstin }) => !gstin)!
  // The same line of business as the seller's own customer, so that the refusal does not come from
  // a difference there.
  foreign = [...company.customers.values()].find(
    (customer) => customer.lob === own.lob && !maySee(seller, customer),
  )!
})
afterAll(() => service.close())

/**
 * Complete and valid as it stands. Each case spoils it through `changes`, so the refusal can be
 * put down to that change.
 */
const gstinUpdate = (customer: Customer, changes: Partial<GstinUpdate> = {}): GstinUpdate => ({
  gstNo: gstinFor(customer.territory.state.gstCode, customer.pan),
  Customer_Code: customer.code,
  Employee_Code: ti.user.Employee_Code,
  Type: 'ADD',
  GSTIN: 'Aas=',
  Extension: 'scan.png',
  ...changes,
})

test('a customer of another territory is refused on every path', async () => {
  const Customer_Code = foreign.code
  const { Employee_Code, Employee_Email } = ti.user
  // The "submit" entry mixes both customers. The own one has no GSTIN, which would be refused with
  // 300, so the 403 also shows that visibility is checked for the whole list first.
  const requests: [string, object][] = [
    ['Customer/GetCustomer', { CustomerUID: Customer_Code, Employee_Role: 'DS' }],
    ['Customer/GetCustomerGSTImage', { Customer_Code }],
    ['Customer/GetCustomerProfileImage', { Customer_Code }],
    [
      'Customer/InsertAndUpdateCustomerPortfolio',
      { CustomerCode: Customer_Code, ModifiedBy: Employee_Code, Image: 'Aas=' },
    ],
    ['Customer/InsertCustomerGSTDetail', gstinUpdate(foreign)],
    ['Customer/InsertCustomerGSTDetail', gstinUpdate(foreign, { Type: 'DELETE' })],
    ['Customer/InsertCustomerGSTDetail', { Type: 'submit', Customer_Code: `${own.code},${Customer_Code}` }],
    [
      'CustomerStatement/SubmitCustomerStatement',
      { Customer_Code, Email: Employee_Email, From_Date: '01-04-2026', To_Date: '01-04-2026' },
    ],
  ]
  for (const [path, request] of requests)
    expect(await ti.post(path, request), path).toEqual({
      Code: 403,
      Data: 'The customer is not one of yours.',
    })

  // The list does not refuse a foreign territory. It answers with no customers.
  const { Data } = await ti.post('Customer/GetCustomerList', {
    ...EVERYWHERE,
    Territory: foreign.territory.id,
  })
  expect(Data?.CustomerCollection).toEqual([])
})

test.each([
  ['in the name of somebody else', { Employee_Code: 'E0' }, 403],
  ['of another state', { gstNo: '99ABCDE1234F1Z5' }, 300],
  ['without its document', { GSTIN: '' }, 300],
])('a GSTIN %s is refused', async (_case, changes, Code) => {
  expect(await ti.post('Customer/InsertCustomerGSTDetail', gstinUpdate(own, changes))).toMatchObject({ Code })
  expect(own.gstin).toBeUndefined()
})

// In turn: a period that ends before it starts, a day that does not exist, and no dates.
test.each([
  ['02-04-2026', '01-04-2026'],
  ['31-02-2026', '01-04-2026'],
  ['', ''],
])('a statement from "%s" to "%s" is refused', async (From_Date, To_Date) => {
  const request = { From_Date, To_Date, Customer_Code: own.code, Email: ti.user.Employee_Email }
  expect(await ti.post('CustomerStatement/SubmitCustomerStatement', request)).toMatchObject({ Code: 300 })
})
