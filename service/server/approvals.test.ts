/*
 * Follows requests through their chain of approvers: who is put on the route, what each person's
 * list shows, who may decide and what a new route changes. The company is shared by all the tests,
 * but each raises its own request, so decisions don't leak between them.
 */
import { expect, test } from 'vitest'
import { approvalRowsOf, approve, listFor, playApproval, reject, reroute, startApproval } from './approvals'
import { createCompany, employeeByEmail } from '../company'

const company = createCompany()
const { today } = company
const account = (name: string) => employeeByEmail(company, `${name}@tova.example`)!
const territory = company.territories.get([...account('ti').territories][0]!)!

const raisedBy = (name: string, roles = ['RSM', 'ZM', 'DS']) =>
  startApproval(company, account(name), territory, roles)

// The same three roles are asked for each time. Requesters skip the steps up to their own: zm
// leaves only DS, and ds, with nobody left, goes to MD.
test.each([
  ['ti', ['RSM', 'ZM', 'DS']],
  ['rsm', ['ZM', 'DS']],
  ['zm', ['DS']],
  ['vp', ['DS']],
  ['ds', ['MD']],
])('a request of %s goes to %j', (requester, roles) => {
  expect(approvalRowsOf(raisedBy(requester)).map(({ Approver_Role }) => Approver_Role)).toEqual(roles)
})

// In the last column 0 is a step not yet reached, 1 the one waiting for a decision, 2 approved and
// 3 rejected. After one approval and a rejection the steps read 2, 3, 0, yet all three people see
// the request as Rejected.
test.each([
  [0, undefined, ['InProgress', 'MyPending', 'UnActioned'], [1, 0, 0]],
  [1, undefined, ['InProgress', 'Actioned', 'MyPending'], [2, 1, 0]],
  [3, undefined, ['Completed', 'Completed', 'Completed'], [2, 2, 2]],
  [1, 'Too much', ['Rejected', 'Rejected', 'Rejected'], [2, 3, 0]],
])('after %i approvals and the rejection %j', (approvals, rejection, lists, statuses) => {
  const approval = raisedBy('ti')
  playApproval(approval, today, approvals, rejection)
  expect(['ti', 'rsm', 'zm'].map((name) => listFor(account(name), approval))).toEqual(lists)
  // Somebody who neither raised the request nor stands on its route has no list for it.
  expect(listFor(account('notices'), approval)).toBeUndefined()
  expect(approvalRowsOf(approval).map(({ Status }) => Status)).toEqual(statuses)
})

test('only the present approver decides, once, and nobody after a rejection', () => {
  const approval = raisedBy('ti')
  const approveAs = (name: string) => () => approve(account(name), approval, today)
  expect(approveAs('ti')).toThrow()
  expect(approveAs('zm')).toThrow()
  expect(approveAs('rsm')()).toBe('pending')
  expect(approveAs('rsm')).toThrow()
  // A rejection without a reason throws and leaves the step open, so the same approver can still
  // reject on the next line.
  expect(() => reject(account('zm'), approval, today, '')).toThrow('reason')
  reject(account('zm'), approval, today, 'No')
  expect(approveAs('ds')).toThrow()
})

test('a new route keeps the decisions made and the present approver', () => {
  const approval = raisedBy('ti')
  playApproval(approval, today, 1)
  // Only the last step differs, VP for DS. RSM stays at 2 although the fresh request has no
  // decisions.
  reroute(approval, raisedBy('ti', ['RSM', 'ZM', 'VP']))
  expect(approvalRowsOf(approval).map((row) => `${row.Approver_Role} ${row.Status}`)).toEqual([
    'RSM 2',
    'ZM 1',
    'VP 0',
  ])
})
