// The operations against the real back end and the real database.
import { afterEach, beforeEach, describe, expect, test } from 'vitest'
import { Config } from '@/core/Config'
import { pictureAddress } from '@/core/files'
import { callLocalDB } from '@/core/localDB'
import { resetDataBase } from '@/core/native'
import { recordFeedback } from '@/core/testing'
import { customersOf, employeeByEmail } from '../../../../service/company'
import { samplePicture } from '../../../../service/company/samplePicture'
import { startDevice, type TestDevice } from '../../../../service/testing/testDevice'
import type { DocumentType, DuplicateSearch, NewCustomerDecision } from '../contract'
import { Draft } from '@/core/service'
import * as Dao from '../CustomerDao'
import { CreateNewCustomer } from '../onDevice'
import { pictureOf } from './documents'
import { blankCheck, stateChoicesOf } from './duplicateCheck'
import { draftOf, requestOf } from './request'

/**
 * Started anew for each test and signed in as 'ti', the seller in whose name the sample requests
 * are raised.
 */
let device: TestDevice
/**
 * Collects the messages that the user is told. It is set before the device starts, so that
 * messages from the start would show up too.
 */
let told: string[]

beforeEach(async () => {
  told = recordFeedback()
  device = await startDevice('ti')
})

afterEach(() => {
  // One case of the duplicate search switches this off. Without the reset, the tests after it
  // would go to the service and not to the device. The promise is returned so that the next test
  // waits until the device is closed.
  Config.isApp = true
  return device.close()
})

/**
 * Takes state, territory, line of business and depot from the signed-in user, so it works only
 * once beforeEach has run. Sales of 3000000 are enough for customer type '02'. The given documents
 * are laid over the empty slots.
 */
function sampleRequest(documents: Partial<Record<DocumentType, string>> = {}) {
  const { State, Territory, LOB, Depot } = device.user
  const request = requestOf(
    draftOf({
      firm: { name: 'Kale Agro & Sons', city: 'Sinnar', pincode: '422103', state: State[0]!.Id },
      creditLimit: { annualSales: '3000000', creditLimitAmount: '500000', customerType: '02' },
      functions: { territory: Territory[0]!.Id, Lob: LOB[0]!.Id, deliveryPlant: Depot[0]!.Id },
      excise: { firmPanNo: 'ZZZFK1234A', gstNo: 'NA' },
    }),
  )
  return { ...request, documents: { ...request.documents, ...documents } }
}

/**
 * Reads as the seller, whichever approver has decided last.
 */
const details = (RequestCode: string) =>
  Dao.getRequestDetails({ UserUID: device.user.Employee_Code, RequestCode })

/**
 * The default request is built at each call, when the device is there. It carries two documents,
 * so that an update can replace one and leave the other.
 */
async function create(request = sampleRequest({ panCard: 'UEFO', License: 'TElD' })) {
  return (await Dao.createCustomer(request, new Draft())).Data!.Request_Code!
}

/**
 * The request code is what makes this an update. The new name tells the updated record from the
 * first one, and by default every document slot is empty.
 */
function updateOf(RequestCode: string, request = sampleRequest()) {
  return { ...request, firm: { ...request.firm, RequestCode, name: 'Kale Agro Centre' } }
}

/**
 * Signs the account in and posts straight to the service, past the data access of the app. It
 * returns the reply's code, so a refusal can be compared and does not throw. The exposure limit is
 * empty by default, which the last step of the chain does not accept.
 */
async function decide(account: string, RequestCode: string, own: Partial<NewCustomerDecision> = {}) {
  const { post, user } = await device.service.signIn(account)
  const reply = await post('NewCustomer/SubmitApprovalForm', {
    UserUID: user.Employee_Code,
    RequestCode,
    Status: 2,
    Annual_Sales_Plan: 1,
    Projected_Annual_Turnover: '3000000',
    Proposed_Max_Credit_Limit: '400000',
    Exposure_Max_CrLimit: '',
    Reason: '',
    ...own,
  })
  return reply.Code
}

// The same searches must give the same results from the filled device, from the service, and on a
// device whose database has just been reset.
test.each([
  ['the device', () => {}],
  ['the service', () => (Config.isApp = false)],
  ['the service, for a device that was never filled,', resetDataBase],
])('%s finds duplicates by name and place, or by a tax number', async (_, prepare) => {
  await prepare()
  const { company } = device.service
  const own = customersOf(company, employeeByEmail(company, 'ti@tova.example')!)
  // Needs a customer who has both numbers, as each is searched for on its own below.
  const { code, name, city, pinCode, pan, gstin, vatNumber } = own.find((one) => one.gstin && one.vatNumber)!
  const found = async (search: DuplicateSearch) => (await Dao.searchCustomer(search)).Customer

  // Each of the five searches must find this one customer: by name and city in any case, by name
  // and PIN code in another city, and by PAN, GSTIN or VAT number alone. The third leaves the
  // other entries as the blank form has them, so the placeholders must not narrow the search.
  for (const search of [
    { Name: name.toUpperCase(), City: city.toLowerCase() },
    { Name: name, City: 'Elsewhere', PinCode: pinCode },
    { ...blankCheck().duplicateCheck, State: stateChoicesOf([]), PanNo: pan.toLowerCase() },
    { GstNo: gstin!.number },
    { VatNo: vatNumber },
  ])
    expect(await found(search)).toEqual([{ Code: code, Name: name, City: city }])

  // A name without a place is not enough, and 'NA' must not count as a tax number, or all firms
  // without a GSTIN would match each other.
  expect(await found({ Name: name, City: '', PinCode: '', PanNo: 'ZZZFK1234A', GstNo: 'NA' })).toEqual([])
  // The quote in this name has to be read as plain text. If it ended the text inside a query, the
  // condition after it would hold for every row.
  expect(await found({ Name: "' OR 1=1 --", City: city })).toEqual([])
  expect(told).toEqual([])
})

describe('the chain', () => {
  test('takes a decision from the present approver alone, and ends in a customer with his limits', async () => {
    const code = await create()
    // Nobody but 'rsm' may decide first. The later approvers, the seller and the manager of the
    // other flow are all refused with 403.
    for (const account of ['ti', 'zm', 'cvt', 'rsm_ibex']) expect(await decide(account, code)).toBe(403)
    // The decisions run in this order: the second one of 'rsm' comes too late and gets 300, and
    // then it is the turn of 'zm'.
    expect([await decide('rsm', code), await decide('rsm', code), await decide('zm', code)]).toEqual([
      200, 300, 200,
    ])
    // An empty exposure limit, a negative one and an empty credit limit are each refused. The
    // request stays open after them, which the empty customer code shows.
    expect(await decide('cvt', code)).toBe(300)
    expect(await decide('cvt', code, { Exposure_Max_CrLimit: '-1' })).toBe(300)
    expect(await decide('cvt', code, { Exposure_Max_CrLimit: '1', Proposed_Max_Credit_Limit: '' })).toBe(300)
    expect((await details(code)).Customer_Code!).toBe('')

    // The customer gets the limit that the approver proposed, 400000, and not the 500000 that the
    // seller asked for.
    expect(await decide('cvt', code, { Exposure_Max_CrLimit: '600000' })).toBe(200)
    expect(device.service.company.customers.get((await details(code)).Customer_Code!)).toMatchObject({
      name: 'Kale Agro & Sons',
      pan: 'ZZZFK1234A',
      creditLimit: 400_000,
      exposureLimit: 600_000,
    })
    // Once the last decision has made a customer, an update is refused and the seller is told why,
    // once.
    await expect(Dao.UpdateCustomer(updateOf(code))).rejects.toThrow()
    expect(told).toEqual(['The request has been decided, and can no longer be updated.'])
  })

  // After the decision of 'rsm' the update sends the request back to him. Of the two documents
  // 'UEFO' stays, because its slot is empty in the update, and 'TElD' gives way to 'TkVX'.
  test('begins again after an update, which keeps the documents that it leaves empty', async () => {
    const code = await create()
    await decide('rsm', code)
    await Dao.UpdateCustomer(updateOf(code, sampleRequest({ License: 'TkVX' })))

    const { Status_Desc, Request, imageList } = await details(code)
    expect([Status_Desc, Request?.firm?.name]).toEqual(['Pending with RSM', 'Kale Agro Centre'])
    const pictures = await Promise.all(imageList.map((document) => pictureOf(code, document)))
    expect(pictures).toEqual(['UEFO', 'TkVX'].map(pictureAddress))
  })

  // The second value lists who has to decide before this approver gets his turn.
  test.each([
    ['rsm', []],
    ['zm', ['rsm']],
  ])(
    'takes no decision of %s on what the seller has updated since he opened it',
    async (approver, earlier) => {
      const RequestCode = await create()
      for (const account of earlier) await decide(account, RequestCode)
      const { post, user } = await device.service.signIn(approver)
      const open = () => post('NewCustomer/GetRequestDetails', { UserUID: user.Employee_Code, RequestCode })
      // The order matters: he opens the request, the seller updates it, and his decision is
      // refused with 300 because he has seen the older state. After opening it again he is
      // accepted, but those before him must decide once more, since the update has put the chain
      // back to its start.
      await open()
      await Dao.UpdateCustomer(updateOf(RequestCode))
      expect(await decide(approver, RequestCode)).toBe(300)
      await open()
      for (const account of [...earlier, approver]) expect(await decide(account, RequestCode)).toBe(200)
    },
  )

  // Zero is a valid limit, unlike the empty one refused above, and must arrive as 0. If no
  // customer had been made, the value would be undefined and the test would fail.
  test('gives no exposure to a customer whom the credit team has allowed none', async () => {
    const code = await create()
    for (const account of ['rsm', 'zm', 'cvt']) await decide(account, code, { Exposure_Max_CrLimit: '0' })
    expect(device.service.company.customers.get((await details(code)).Customer_Code!)?.exposureLimit).toBe(0)
  })

  test('keeps others from reading, updating or raising a request in the name of its seller', async () => {
    const code = await create()
    const stranger = await device.service.signIn('notices')
    const manager = await device.service.signIn('rsm')
    // Puts the given user in the place of the seller, so that the name in the request fits the one
    // who posts it.
    const as = ({ user }: typeof manager, request = sampleRequest()) => ({
      ...request,
      firm: { ...request.firm, EmployeeCode: user.Employee_Code },
    })
    // Covers both directions: the stranger posts in his own name, and the manager first in the
    // name of the seller and then in his own on the seller's request. The replies keep the order
    // of the calls, though they run side by side.
    const replies = await Promise.all([
      stranger.post('NewCustomer/GetRequestDetails', {
        UserUID: stranger.user.Employee_Code,
        RequestCode: code,
      }),
      stranger.post('NewCustomer/GetCustomerDocument', { Request_Code: code, Document_Type: 'panCard' }),
      stranger.post('NewCustomer/CreateNewCustomer', as(stranger)),
      manager.post('NewCustomer/CreateNewCustomer', sampleRequest()),
      manager.post('NewCustomer/UpdateNewCustomer', as(manager, updateOf(code))),
    ])
    expect(replies.map(({ Code }) => Code)).toEqual([403, 403, 403, 403, 403])
  })
})

test('a record in the place of a text is refused at the door', async () => {
  const request = sampleRequest()
  // Object.assign gets this past the type check. Such a record cannot be turned into text, as its
  // toString is no function, so it has to be refused before anything tries.
  Object.assign(request.firm, { city: { toString: 'x' } })
  await expect(create(request)).rejects.toMatchObject({ reply: { Code: 400 } })
})

// The second call names a request that does not exist and still gets the picture, so it must come
// from what the first call has kept for the same document.
test('an old request has its documents as hexadecimal text, and each is fetched once', async () => {
  const { Rejected } = await Dao.getSummary()
  const { Request_Code, imageList } = await details(Rejected.at(-1)!.Request_Code)
  expect(Request_Code).toMatch(/^ABCD/)
  expect(await pictureOf(Request_Code, imageList[0]!)).toBe(pictureAddress(samplePicture()))
  expect(await pictureOf('unknown', imageList[0]!)).toBe(pictureAddress(samplePicture()))
})

// Both wait in the same way: the first has no request code and becomes a new request, the second
// has one and updates the existing request.
test('a request and an update that wait on the device go out with the outbound run', async () => {
  const code = await create()
  await CreateNewCustomer(sampleRequest({ firm: 'RklSTQ==' }))
  await CreateNewCustomer(updateOf(code))
  await device.sendOutbound()

  // After the run the new request has a code from the service, by which its details are read
  // below, and the update still has the code it started with.
  const { Data } = await callLocalDB<{ REQUEST_CODE: string }>(
    'SELECT Customer_Name, Overall_Status, REQUEST_CODE FROM NC_Master ORDER BY TEMP_REQUEST_CODE',
  )
  expect(Data).toMatchObject([
    { Customer_Name: 'Kale Agro & Sons', Overall_Status: '0' },
    { Customer_Name: 'Kale Agro Centre', Overall_Status: '0', REQUEST_CODE: code },
  ])
  expect((await details(Data[0]!.REQUEST_CODE)).imageList).toMatchObject([{ description: 'firm' }])
  expect((await details(code)).Request?.firm?.name).toBe('Kale Agro Centre')
})
