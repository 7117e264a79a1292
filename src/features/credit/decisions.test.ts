import { expect, test } from 'vitest'
import { signInAs } from '@/core/testing'
import type { CreditRequest, UnblockRequest } from './contract'
import type { LimitForm } from './limit/arithmetic'
import {
  approvalRecord,
  holdRecord,
  ibApprovalRecord,
  ibRejectionRecord,
  rejectionRecord,
} from './limit/decisions'
import { statusLineOf } from './status'
import { domesticUnblock, ibUnblock, rejectionOf } from './unblock/lines'

signInAs({ Employee_Code: 'E1', Employee_Name: 'Asha Rao' })

const limit = {
  Request_Code: 'R1',
  Customer_Enhance_CL_Justification: 'Season',
  Customer_Proposed_CL_Enhance_Till: '05-04-2024',
  Is_Increase: '1',
} as LimitForm
const unblock = {
  Request_Code: 'R1',
  Customer_Unblock_Justification: 'Season',
  Unblock_Till: '05-04-2024',
} as UnblockRequest

const ON_LIMIT = {
  Approver: 'Asha Rao',
  Reason: 'Why',
  UserUID: 'E1',
  Request_Code: 'R1',
  Date: '05-04-2024',
  Is_Increase: 1,
}
const LIMIT_LOG = {
  Customer_Enhance_CL_Justification: 'Season\n ------------------- \nApprover :Asha Rao\nReason :Why\n',
}
const ON_UNBLOCK = { Request_Code: 'R1', Employee_Code: 'E1', Comment: 'NA', Status: 2 }
const UNBLOCK_LOG = 'Season\n------------------- \nApprover :Asha Rao\nReason :Why\n'

test.each([
  [
    'a limit approval',
    approvalRecord(limit, 'Why'),
    { ...ON_LIMIT, ...LIMIT_LOG, Comment: '', Status: '2', Hold_Status: 0, last_remarks: 'Why' },
  ],
  [
    'a hold',
    holdRecord(limit, 'Why'),
    { ...ON_LIMIT, ...LIMIT_LOG, Comment: 'Why', Reason_To_Hold: 'Why', Status: 10 },
  ],
  [
    'a limit rejection',
    rejectionRecord(limit, 'Why'),
    {
      ...ON_LIMIT,
      Comment: '',
      Status: '3',
      Customer_Enhance_CL_Justification: 'Season\n-------------------\nRejected By: Asha Rao\nReason: Why',
    },
  ],
  [
    'an IB/EX limit approval',
    ibApprovalRecord(limit, 'Why'),
    { UserUID: 'E1', RequestArray: [{ RequestCode: 'R1', Date: '05-04-2024', reason: 'Why', ...LIMIT_LOG }] },
  ],
  [
    'an IB/EX limit rejection',
    ibRejectionRecord(limit, 'Why'),
    { UserUID: 'E1', RequestArray: [{ RequestCode: 'R1', Date: 'NA', Reason: 'Why' }] },
  ],
  [
    'an unblock approval',
    domesticUnblock.approvalOf(unblock, 'Why', '06-04-2024'),
    { ...ON_UNBLOCK, Date: '06-04-2024', IsChanged: '0', Customer_Unblock_Justification: UNBLOCK_LOG },
  ],
  [
    'an IB/EX unblock approval',
    ibUnblock.approvalOf(unblock, 'Why', '05-04-2024'),
    { ...ON_UNBLOCK, Date: '5-4-2024', IsChanged: false, Customer_Unblock_Justification: UNBLOCK_LOG },
  ],
  [
    'the same with another date',
    ibUnblock.approvalOf(unblock, 'Why', '10-04-2024'),
    {
      ...ON_UNBLOCK,
      Date: '10-4-2024',
      IsChanged: true,
      Customer_Unblock_Justification: `${UNBLOCK_LOG}(Unblock Till Date Changed From 05-04-2024 To 10-04-2024)`,
    },
  ],
  [
    'an unblock rejection',
    rejectionOf(unblock, ''),
    {
      ...ON_UNBLOCK,
      Comment: '',
      Status: 3,
      Customer_Unblock_Justification: 'Season\n ------------------- \nRejector :Asha Rao\nReason :\n',
    },
  ],
])('what %s sends', (_, sent, expected) => expect(sent).toEqual(expected))

test.each<[Partial<CreditRequest>, string?]>([
  [{ Overall_Status: null, Hold_Status: '10' }],
  [{ Overall_Status: 1, Hold_Status: '0' }],
  [{ Overall_Status: '5', Hold_Status: '10' }, 'Request Completed.'],
  [{ Overall_Status: 6, Remarks: ' Locked ' }, 'SAP Error : Locked'],
  [{ Overall_Status: 3 }, 'Rejected : '],
  [{ Overall_Status: 3, Remarks: 'res2' }, 'Rejected : Not within the credit policy'],
  [{ Overall_Status: 1, Hold_Status: 10, Reason_To_Hold: 'Cheques ' }, 'Hold : Cheques'],
])('the status line of %j', (request, text?) =>
  expect(statusLineOf(request as CreditRequest)?.title).toBe(text),
)
