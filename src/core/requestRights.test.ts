import { beforeEach, expect, test } from 'vitest'
import type { ApprovalRow } from './approval'
import { isPresentApprover, isRequester, isUnderWay } from './requestRights'
import { userData } from './user'
import type { UserRecord } from './userRecord'

beforeEach(() => {
  userData.value = { Employee_Code: '1002', Employee_Name: 'Ravi Patil' } as UserRecord
})

const place = (Approver_Name: string, Status: string) => ({ Approver_Name, Status }) as ApprovalRow
const his = [place('Asha Rao', '2'), place('Ravi Patil', '1')]
const later = [place('Asha Rao', '1'), place('Ravi Patil', '0')]
const others = [place('Asha Rao', '2')]

test.each([
  ['the chain has reached him', { Approval_Heirarchy: his }, true],
  ['the chain has yet to reach him', { Approval_Heirarchy: later }, false],
  ['the service says so', { CheckApprover: '1', Approval_Heirarchy: others }, true],
  ['the service says no, whatever the chain', { CheckApprover: 0, Approval_Heirarchy: his }, false],
])('who may decide: %s', (_, request, expected) => expect(isPresentApprover(request)).toBe(expected))

test.each([
  ['its maker is named', { Requestor_Code: '1002', Approval_Heirarchy: his }, true],
  ['another maker is named', { Requestor_Code: '1001', Approval_Heirarchy: others }, false],
  ['nobody is named, and he has a place in the chain', { Approval_Heirarchy: later }, false],
  ['nobody is named, and he has no place in the chain', { Approval_Heirarchy: others }, true],
])('whose request it is: %s', (_, request, expected) => expect(isRequester(request)).toBe(expected))

test.each([
  [{ Approval_Heirarchy: later }, true],
  [{ Approval_Heirarchy: others }, false],
  [{ Status: '3', Approval_Heirarchy: later }, false],
  [{ Status: '1', Approval_Heirarchy: [] }, true],
])('a request is under way: %j', (request, expected) => expect(isUnderWay(request)).toBe(expected))
