// What each decision on a limit request sends.
import { userData } from '@/core/user'
import type { BulkDecision, DecisionItem, LimitDecision } from '../contract'
import { limitApprovalBlock, limitRejectionBlock } from '../decisionLog'
import type { LimitForm } from './arithmetic'

const decisionOn = (form: LimitForm, Reason: string, block: string) => ({
  Approver: userData.value.Employee_Name,
  Comment: '',
  Reason,
  UserUID: userData.value.Employee_Code,
  Request_Code: form.Request_Code,
  Date: form.Customer_Proposed_CL_Enhance_Till,
  Customer_Enhance_CL_Justification: form.Customer_Enhance_CL_Justification + block,
  Is_Increase: parseInt(String(form.Is_Increase), 10) || 0,
})

export const approvalRecord = (form: LimitForm, reason: string): LimitDecision => ({
  ...decisionOn(form, reason, limitApprovalBlock(reason)),
  Status: '2',
  Hold_Status: 0,
  last_remarks: reason,
})

export const holdRecord = (form: LimitForm, reason: string): LimitDecision => ({
  ...decisionOn(form, reason, limitApprovalBlock(reason)),
  Status: 10,
  Comment: reason,
  Reason_To_Hold: reason,
})

export const rejectionRecord = (form: LimitForm, reason: string): LimitDecision => ({
  ...decisionOn(form, reason, limitRejectionBlock(reason)),
  Status: '3',
})

const listOfOne = (item: DecisionItem): BulkDecision => ({
  RequestArray: [item],
  UserUID: userData.value.Employee_Code,
})

export const ibApprovalRecord = (form: LimitForm, reason: string) =>
  listOfOne({
    RequestCode: form.Request_Code,
    Date: form.Customer_Proposed_CL_Enhance_Till.replaceAll('/', '-'),
    reason,
    Customer_Enhance_CL_Justification: form.Customer_Enhance_CL_Justification + limitApprovalBlock(reason),
  })

export const ibRejectionRecord = (form: LimitForm, Reason: string) =>
  listOfOne({ Reason, RequestCode: form.Request_Code, Date: 'NA' })
