import { describe, expect, test } from 'vitest'
import { signInAs } from '@/core/testing'
import { problemIn } from '@/ui/forms/description'
import {
  entryOf,
  checksOfBatch,
  isStoredImage,
  penaltyOf,
  totalsOf,
  unitPriceOf,
  type BatchEntry,
} from './batch/rules'
import type { BatchCondition, LineBatch, ReturnLine, ReturnRecord } from './contract'
import {
  balanceOf,
  batchIn,
  cancelEditReturn,
  categoryKeyOf,
  changeApprovalStatus,
  checksOfLines,
  DECISION_CHECKS,
  hasUnsentEntries,
  noteStored,
  pageOf,
  roundedBalanceOf,
  SAVE_CHECKS,
} from './detail/page'
import { decisionsOf } from './detail/requests'
import { openingOf } from './lists/blocks'
import { afterPress, type IptPair } from './request/iptPair'
import { isInvoiceNumber } from './request/manualInvoices'

const condition = (entered: Partial<BatchCondition>): BatchCondition => ({
  Name: 'Expired',
  Return_Value: '',
  Proposed_Penalty_Unit: '%',
  Policy_Penalty: 10,
  Proposed_Penalty: 10,
  Penalty_Value: 0,
  attachArray: [],
  ...entered,
})

const batchWith = (conditions: Partial<BatchCondition>[], rest?: Partial<BatchEntry>) =>
  entryOf({
    Batch_Qty: 100,
    Batch_Value: '5000',
    GST: 'As per norms',
    Default_Freight: 'Brenvik',
    BatchCondition: conditions.map(condition),
    ...rest,
  })

describe('a batch of 100 units billed at 5,000', () => {
  test.each([
    ['4', '10', '%', 20],
    ['4', '2.5', 'INR', 10],
    ['4', '2.5', 'inr', 10],
    ['1', '0.125', 'INR', 0.13],
    ['3', '0.335', 'INR', 1.01],
    ['4', '15', '%', 20],
    ['1,200', '2', 'INR', 2400],
    ['4', '0', '%', 0],
    ['4', '-5', 'INR', 0],
    ['4', '', '%', 0],
    ['4', 'abc', '%', NaN],
    ['abc', '10', '%', NaN],
  ])('%s units at %s %s cost %d', (Return_Value, Proposed_Penalty, Proposed_Penalty_Unit, penalty) => {
    const batch = batchWith([{ Return_Value, Proposed_Penalty, Proposed_Penalty_Unit }])
    expect(penaltyOf(batch.BatchCondition[0]!, unitPriceOf(batch))).toBe(penalty)
  })

  test('what is no number adds nothing to the totals', () => {
    const batch = batchWith([
      { Return_Value: 3, Penalty_Value: 15 },
      {},
      { Return_Value: 'abc', Penalty_Value: NaN },
      { Return_Value: '2', Penalty_Value: '0.5' },
    ])
    expect(totalsOf(batch)).toEqual({ Return_Qty: 5, Return_Value: 250, Total_Penalty_Value: 15.5 })
  })

  test.each<[Partial<BatchCondition>[], Partial<BatchEntry>, RegExp | undefined]>([
    [[{ Return_Value: '100', Proposed_Penalty: '' }, {}], {}, undefined],
    [[{ Return_Value: '0.1' }, { Return_Value: '0.2' }], { Batch_Qty: 0.3 }, undefined],
    [[{ Return_Value: undefined, Proposed_Penalty: undefined, Penalty_Value: undefined }], {}, undefined],
    [[{ Return_Value: '60' }, { Return_Value: '40.5' }], {}, /cannot exceed the billed 100/],
    [[{ Return_Value: '-1' }], {}, /return quantity of "Expired"/],
    [[{ Return_Value: 'abc' }], {}, /return quantity of "Expired"/],
    [[{ Proposed_Penalty: '-1' }], {}, /proposed penalty of "Expired"/],
    [[{ Proposed_Penalty: '10.01' }], {}, /greater than Policy/],
    [[], { GST_Option: 'Without GST', GST_Deviation: ' ' }, /GST deviation/],
    [[], { Freight_Option: 'Customer' }, /freight deviation/],
    [[], { Freight_Option: 'Customer', Freight_Deviation: 'Agreed' }, undefined],
  ])('the save of %j with %j', (conditions, rest, fault) => {
    const batch = batchWith(conditions, rest)
    expect(problemIn(checksOfBatch(batch), batch)).toEqual(fault && expect.stringMatching(fault))
  })
})

const line = (own: Partial<ReturnLine> = {}): ReturnLine => ({
  Request_Code: 'R-1',
  Material_Code: 'M1',
  Invoice_Number: '9000000001',
  Return_Reason_Desc: 'Season Over',
  Return_Reason: '',
  Return_Qty: 5,
  Status: 1,
  Reason_For_Reject: 'NA',
  Is_Ret_Requestor: 0,
  Is_Material_Received: 0,
  Approval_Heirarchy: [],
  BatchDetail: [],
  ...own,
})

const replyWith = (...InvoiceDetail: ReturnLine[]): ReturnRecord => ({
  Customer_Code: 'C',
  Parent_Request_Code: 'R',
  ReasonDescription: [],
  InvoiceDetail,
})

describe('the detail', () => {
  test('a decision goes round, and a rejection that comes round again needs a new reason', () => {
    const own = line({ Status: '1' })
    const step = () => (changeApprovalStatus(own), own.Status)
    expect([step(), step()]).toEqual([2, 3])
    own.Reason_For_Reject = 'Too late'
    expect([step(), own.Reason_For_Reject]).toEqual([1, 'NA'])
    expect([step(), step(), own.Reason_For_Reject]).toEqual([2, 3, ''])
    for (const Status of [0, 4]) expect([(own.Status = Status), step()]).toEqual([Status, 1])
  })

  test('a decision taken back is no entry; what was put back after a visit to a batch still is', () => {
    const reply = replyWith(line({ Status: '1' }))
    const page = pageOf(reply, 'R', 'approve')
    const states = Array.from({ length: 4 }, () => {
      const isFilled = hasUnsentEntries(page)
      changeApprovalStatus(page.InvoiceDetail[0]!)
      return isFilled
    })
    expect(states).toEqual([false, true, true, false])

    const returned = pageOf(reply, 'R', 'approve', page)
    expect(hasUnsentEntries(returned)).toBe(true)
    noteStored(returned)
    expect(hasUnsentEntries(returned)).toBe(false)
  })

  const CATEGORY = 'Please choose "Return Category"'
  const QUANTITY = 'All Return Quantities must be greater than zero.'
  test.each<[Partial<ReturnLine>[], string | undefined]>([
    [[{}, { Return_Qty: '0.5' }], undefined],
    [[{ Return_Qty: 0 }, { Return_Reason_Desc: '' }], QUANTITY],
    [[{ Return_Qty: 0, Return_Reason_Desc: ' ' }], CATEGORY],
    [[{ Return_Qty: '' }], QUANTITY],
    [[{ Return_Qty: -1 }], QUANTITY],
  ])('save and submit of %j', (lines, fault) =>
    expect(problemIn(checksOfLines(SAVE_CHECKS, lines.map(line)), {})).toBe(fault),
  )

  const REASON = 'Please provide "Reason for Rejection" for Invoice No. 9000000001'
  test.each<[Partial<ReturnLine>[], string | undefined]>([
    [[{ Status: 2 }, { Status: 3, Reason_For_Reject: 'No' }], undefined],
    [[{ Status: 2 }, { Status: 1 }], 'Required action must be Approved or Reject for each material.'],
    [[{ Status: 3, Reason_For_Reject: '  ' }, { Status: 1 }], REASON],
    [[{ Status: '3', Reason_For_Reject: 'NA' }], REASON],
  ])('approval of %j', (lines, fault) =>
    expect(problemIn(checksOfLines(DECISION_CHECKS, lines.map(line)), {})).toBe(fault),
  )

  test('a new load keeps entries by invoice and material, within the request, and takes the quantities', () => {
    const earlier = pageOf(replyWith(line(), line({ Material_Code: 'M2' })), 'R', 'add')
    Object.assign(earlier.InvoiceDetail[0]!, { Return_Reason_Desc: 'A' })
    Object.assign(earlier.InvoiceDetail[1]!, { Return_Reason_Desc: 'B', Return_Reason: 'Torn' })
    const reply = replyWith(line({ Material_Code: 'M2', Return_Qty: 9 }))

    expect(pageOf(reply, 'R', 'add', earlier).InvoiceDetail).toMatchObject([
      { Return_Reason_Desc: 'B', Return_Reason: 'Torn', Return_Qty: 9, Reason_For_Reject: '' },
    ])
    expect(pageOf(reply, 'Other', 'add', earlier).InvoiceDetail[0]!.Return_Reason_Desc).toBe('Season Over')
  })

  test.each([
    [['8', '7', '7'], 2],
    [['7'], -1],
  ])('the second of two batches 7 is, among %j of a later load, at %d', (numbers, place) => {
    const batches = (...of: string[]) => of.map((Batch_Number) => ({ Batch_Number }) as LineBatch)
    const pageWith = (BatchDetail: LineBatch[]) => pageOf(replyWith(line({ BatchDetail })), 'R', 'add')
    const [earlier, page] = [pageWith(batches('7', '7')), pageWith(batches(...numbers))]
    const found = batchIn(page, earlier, earlier.InvoiceDetail[0]!.BatchDetail[1]!)
    expect(page.InvoiceDetail[0]!.BatchDetail.indexOf(found!)).toBe(place)
  })

  test('an edit outlasts a load; cancelled, it gives the stored category back and leaves the decision', () => {
    signInAs({ Role: 'RSM' })
    const earlier = { ...pageOf(replyWith(line()), 'R', 'approve'), editing: true }
    Object.assign(earlier.InvoiceDetail[0]!, { Return_Reason_Desc: 'A', Status: 3, Reason_For_Reject: 'No' })
    const page = pageOf(replyWith(line()), 'R', 'approve', earlier)
    const decided = { Overall_Status: 3, Reject_Reason: 'No', Employee_Role: 'RSM' }
    expect(decisionsOf(page)).toMatchObject([{ ...decided, Type: 'UpdateApproval', Return_Reason_Desc: 'A' }])

    cancelEditReturn(page)
    expect(page.InvoiceDetail[0]!.Return_Reason_Desc).toBe('Season Over')
    expect(decisionsOf(page)).toMatchObject([{ ...decided, Type: 'NormalApproval', Return_Reason_Desc: '' }])
  })

  test('a category is found without regard to blanks, but not to case', () => {
    const categories = [{ ID: 7, Description: 'Season Over ' }]
    const keyOf = (Return_Reason_Desc: string) => categoryKeyOf(categories, line({ Return_Reason_Desc }))
    expect([' Season Over', 'season over', ''].map(keyOf)).toEqual(['7', '', ''])
  })

  test('only the detail rounds a balance', () => {
    const batch = { Batch_Quantity: '10', Return_Qty: '2.375' } as LineBatch
    expect([balanceOf(batch), roundedBalanceOf(batch)]).toEqual([7.625, 7.63])
  })
})

test.each([
  ['MyPending', 'AwaitingfromSAP', 'awaiting'],
  ['MyPending', 'RejectedbySAP', 'rejected'],
  ['MyPending', 'ReceivedfromSAP', 'detail add MyPending'],
  ['MyPending', 'ForApproval', 'detail approve MyPending'],
  ['MyPending', '', 'detail approve MyPending'],
  ['MyPending', 'ReceivedFromSAP', 'detail view MyPending'],
  ['Completed', 'Partly Approved', 'detail view Partly_Approved'],
  ['InProgress', 'ForApproval', 'detail view ForApproval'],
])('in %s the block "%s" opens: %s', (list, block, opened) => {
  expect(Object.values(openingOf(list, block)).join(' ')).toBe(opened)
})

test.each([
  ['AB', 'A B'],
  ['ABA', '- B'],
  ['ABAB', '- -'],
  ['ABABA', 'A -'],
  ['ABAC', 'C B'],
  ['ABBC', 'A C'],
  ['ABC', 'refused'],
])('presses on the customers %s choose: %s', (presses, chosen) => {
  const pair = [...presses].reduce<IptPair<{ Customer_Code: string; Customer_Name: string }> | undefined>(
    (before, code) => afterPress(before!, { Customer_Code: code, Customer_Name: '' }),
    {},
  )
  expect(pair ? `${pair.from?.Customer_Code ?? '-'} ${pair.to?.Customer_Code ?? '-'}` : 'refused').toBe(
    chosen,
  )
})

test('a typed invoice number has ten characters, not all of them blanks', () => {
  const typed = ['1234567890', ' 234567890', '123456789', '12345678901', ' '.repeat(10)]
  expect(typed.map(isInvoiceNumber)).toEqual([true, true, false, false, false])
})

test('a batch that comes without a penalty gets it computed, and keeps the ones that it has', () => {
  const batch = batchWith([
    { Return_Value: '4', Penalty_Value: undefined },
    { Return_Value: 4, Penalty_Value: '7' },
  ])
  expect(totalsOf(batch).Total_Penalty_Value).toBe(27)
})

test.each([
  ['files/1/a.png', undefined, true],
  ['https://files.tova.example/a.png', 1700000000000, true],
  [btoa('picture'), 1700000000000, false],
])('the photo %s with the label %s is a stored one: %s', (Attachment, label, isStored) => {
  expect(isStoredImage({ Attachment, Extension: 'a.png', label })).toBe(isStored)
})
