/*
 * Drives the IB order endpoints of a running service as the seller, his three approvers and an
 * outsider, from submission through approval to release, split, short close and attachments. The
 * requests are made with the client's own functions, so the tests also show that both sides agree
 * on their form. The helpers build on each other: submit sends an order, placed reads it back, and
 * approved takes it through all three approvals. Several tests keep an order as it was read
 * earlier and send it once the stored one has moved on, which must be refused.
 */
import { afterAll, expect, test } from 'vitest'
import { blankLine, confirmedLine, draftOf } from '@/features/orders/ibOrder/cart'
import type { IBCartLine, IBOrder, IBOrderDetails } from '@/features/orders/ibOrder/contract'
import { blankOrder, forSending, forShowing, releaseOf } from '@/features/orders/ibOrder/order'
import { RUPEES } from '@/features/orders/ibOrder/rules'
import { splitOf, withCallOff } from '@/features/orders/ibOrder/storedLine'
import { customersOf, employeeByEmail } from '../../../company'
import { samplePicture } from '../../../company/samplePicture'
import { startService } from '../../../testing/testService'

const service = await startService()
afterAll(service.close)

const [ti, rsm, zm, ds, stranger] = await Promise.all([
  service.signIn('ti_ibex'),
  service.signIn('rsm_ibex'),
  service.signIn('zm_ibex'),
  service.signIn('ds_ibex'),
  service.signIn('md'),
])
type User = typeof ti

const own = customersOf(service.company, employeeByEmail(service.company, 'ti_ibex@tova.example')!)
/**
 * Free of any block, so that an order is refused only for what a test changes in it.
 */
const Customer_Code = own.find(({ lob, block }) => lob === '03' && !block)!.code
const listed = { Customer_Code, LOB_Code: '03,04', PG_Code: 'NA', PC_Code: 'NA', Employee_Code: '' } as const
const product = (await ti.post('IBOrder/GetProductList', listed)).Data![0]!
/**
 * The tests of splits need two different depots for the same pack.
 */
const [home, other] = product.DepotList.map(({ Depot_Name }) => Depot_Name) as [string, string]

const row = (Dispatch_Location: string, Item_Qty: string) => ({
  Dispatch_Location,
  Item_Qty,
  Dispatch_Date: '',
  Checkselected: true,
})
/**
 * The changes go in before confirmedLine, so the entries it makes fit them. A case that wants a
 * mismatch changes the finished line instead.
 */
const line = (changes: Partial<IBCartLine> = {}) =>
  confirmedLine(draftOf({ ...blankLine(product, RUPEES), Qty: '100', Price: '10', ...changes }), RUPEES)
/**
 * Comes with a schedule in place of planned entries; these are added after approval, by a save or
 * a split.
 */
const opportunity = line({
  IsOpportunity: '1',
  DispatchScheduleDetail: [{ Dispatch_Date: '01-01-2040', Qty: '100' }],
})

/**
 * Acceptable as it stands, so each case below can put one thing wrong and know the cause of the
 * refusal.
 */
const submit = (changes: Partial<IBOrder> = {}) =>
  ti.post('IBOrder/SubmitOrder_New', {
    ...blankOrder(Customer_Code, ''),
    OrderRefNo: 'PO1',
    Freight: 'Paid',
    Payment_Terms: 'Advance',
    AttachmentArr: [{ Attachment: samplePicture(), Extension: 'po.png' }],
    Cart: [line()],
    ...changes,
  })

const details = ({ post, user }: User, Request_Code: string) =>
  post('IBOrder/GetOrderDetails_New', { Request_Code, Employee_Code: user.Employee_Code })
const reread = async ({ REQUEST_CODE }: { REQUEST_CODE: string }) =>
  forShowing((await details(ti, REQUEST_CODE)).Data)
const placed = async (changes?: Partial<IBOrder>) => reread((await submit(changes)).Data)

/**
 * Sends the order as the caller holds it, which lets a test alter the cart or use an outdated
 * reading.
 */
const approve = ({ post, user }: User, order: IBOrderDetails) =>
  post('IBOrder/ApproveOrder', { ...forSending(order, ''), ApproverCode: user.Employee_Code })

/**
 * All three approvers send the first reading; the result is read afresh, as the stored lines have
 * been replaced since.
 */
async function approved(Cart: IBCartLine[]) {
  const order = await placed({ Cart })
  for (const approver of [rsm, zm, ds]) await approve(approver, order)
  return reread(order)
}

/**
 * Marks the entry on the order that was passed in, so sending the same object again names the same
 * entry.
 */
function releaseFirst(order: IBOrderDetails, { post } = ti) {
  order.Cart[0]!.Order_Detail_List[0]!.isSendToSapSelected = true
  return post('IBOrder/SendToSap', releaseOf(order, ''))
}

/**
 * The entries to be replaced are taken from the order given here, so an outdated order names
 * outdated ones.
 */
const split = ({ REQUEST_CODE, Cart: [line] }: IBOrderDetails, ...rows: ReturnType<typeof row>[]) =>
  ti.post('IBOrder/IBSplitOrder', splitOf(REQUEST_CODE, line!, rows))

const save = ({ REQUEST_CODE }: IBOrderDetails, line: IBCartLine) =>
  ti.post('IBOrder/SaveOrder', { REQUEST_CODE, Cart: [line] })

// Stands before the tests that place orders, so the samples alone must fill the lists.
test('the samples fill all eight lists', async () => {
  const { Data } = await zm.post('IBOrder/RequestSummary', { Employee_Code: zm.user.Employee_Code })
  expect(Object.values(Data).filter((rows) => rows.length)).toHaveLength(8)
})

test.each<[string, Partial<IBOrder>]>([
  ['no lines', { Cart: [] }],
  ['no attachment', { AttachmentArr: [] }],
  ['a price below zero', { Cart: [line({ Price: '-1' })] }],
  ['entries that differ from the quantity', { Cart: [{ ...line(), Qty: '99' }] }],
  ['dollars for a home customer', { Currency_Type: 'USD ($)', USD_Conversion_Rate: '84' }],
  ['terms that were not offered', { Payment_Terms: '900 Days Credit' }],
  ['a blocked customer', { Customer_Code: own.find(({ block }) => block && !block.allowsNewOrders)!.code }],
])('an order with %s is refused', async (_case, changes) => {
  // 300 is the code of a refused request, as against 403 for a user who may not act at all.
  expect((await submit(changes)).Code).toBe(300)
})

test('only the present approver decides, and nothing is released or split before the last one has', async () => {
  const order = await placed()
  // The seller, the second approver before his turn, and an outsider.
  for (const user of [ti, zm, stranger]) expect((await approve(user, order)).Code).toBe(403)
  // The right approver, but an empty cart: refused for its content, hence 300 and not 403.
  expect((await approve(rsm, { ...order, Cart: [] })).Code).toBe(300)
  await approve(rsm, order)
  await approve(zm, order)
  // Two of three have approved, so the order is still pending.
  for (const reply of [await releaseFirst(await reread(order)), await split(order, row(other, '100'))])
    expect(reply).toEqual({ Code: 300, Data: 'The order has not been approved.' })
})

test('an entry is released once, and not after a split has replaced it', async () => {
  const beforeSplit = await approved([line()])
  // 60 + 41 is 101 of a line of 100. The refusal must change nothing, as the next split starts
  // from the same reading.
  expect((await split(beforeSplit, row(home, '60'), row(other, '41'))).Code).toBe(300)
  const order = (await split(beforeSplit, row(home, '60'), row(other, '40'))).Data
  // The entry named here is gone, because the split has put two new ones in its place.
  expect((await releaseFirst(beforeSplit)).Code).toBe(300)
  expect((await releaseFirst(order, stranger)).Code).toBe(403)

  // Sent together, so that both were made before either was answered. The codes are sorted because
  // it does not matter which of them wins.
  const replies = await Promise.all([releaseFirst(order), releaseFirst(order)])
  expect(replies.map(({ Code }) => Code).sort()).toEqual([200, 300])
  // 60 of the 100 are released, so 40 remain.
  expect(await reread(order)).toMatchObject({
    Order_Status: 'Partially Completed',
    Cart: [{ Balance_Qty: 40 }],
  })
})

test('new entries that are sent twice are added once, and a short close ends the line', async () => {
  const order = await approved([opportunity])
  const changed = withCallOff(order.Cart[0]!, {
    rows: [row(home, '30')],
    schedule: opportunity.DispatchScheduleDetail,
  })
  // The second request lists no stored entry, but the first has added one, so the ids no longer
  // agree.
  expect([(await save(order, changed)).Code, (await save(order, changed)).Code]).toEqual([200, 300])
  await releaseFirst(await reread(order))
  expect((await split(await reread(order), row(other, '20'))).Code).toBe(200)

  // The close drops the 20 that were only planned and keeps the 30 released, which leaves a
  // balance of 100 - 30 = 70.
  const closed = (await save(order, { ...(await reread(order)).Cart[0]!, Is_Short_Closed: 1 })).Data
  expect(closed).toMatchObject({
    Order_Status: 'Completed',
    Cart: [{ Balance_Qty: 70, Is_Short_Closed: 1, Order_Detail_List: [{ Item_Qty: '30' }] }],
  })
  expect((await split(closed, row(other, '20'))).Code).toBe(300)
})

test('a split of entries that have been planned or released meanwhile is refused', async () => {
  const unplanned = await approved([opportunity])
  const planned = (await split(unplanned, row(home, '30'))).Data
  // This reading knows of no entry to replace, while one of 30 has been planned since.
  expect((await split(unplanned, row(other, '10'))).Code).toBe(300)
  await releaseFirst(await reread(planned), zm)
  // The entry it would replace has been released and no longer counts among the unreleased ones.
  expect((await split(planned, row(other, '30'))).Code).toBe(300)
  expect((await reread(planned)).Cart[0]!.Order_Detail_List).toMatchObject([{ Depot_Name: home }])
})

test('an attachment is read only by those who follow its order, and never as a page', async () => {
  // Extension carries a whole file name here. The space, the # and the capitals test the address
  // and the choice of type, and both files have the same content, so only the name can decide the
  // type.
  const AttachmentArr = ['po #1.PDF', 'po.html'].map((Extension) => ({ Attachment: btoa('<b>'), Extension }))
  const [paper, page] = (await placed({ AttachmentArr })).AttachmentArr
  async function read(address: string, cookie: string) {
    const { ok, headers } = await fetch(`${service.url}api/${address}`, { headers: { cookie } })
    return ok && headers.get('content-type')
  }
  expect(await read(paper!.Attachment, rsm.cookie)).toBe('application/pdf')
  // As plain bytes, a browser does not show the file as a page of the service.
  expect(await read(page!.Attachment, ti.cookie)).toBe('application/octet-stream')
  expect(await read(paper!.Attachment, stranger.cookie)).toBe(false)
  // Without a cookie nobody is signed in.
  expect(await read(paper!.Attachment, '')).toBe(false)
})
