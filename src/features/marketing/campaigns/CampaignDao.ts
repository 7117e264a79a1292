import { serviceClient, type Draft } from '@/core/service'
import { userData } from '@/core/user'
import { emptyDocument } from '@/core/documents'
import type { CampaignDecision, CampaignPlan, CampaignService } from './contract'

const { read, write, create } = serviceClient<CampaignService>()

export async function getCampaignSummary() {
  const { Data } = await read(
    'Campaign/GetCampaignSummary',
    { Employee_Code: userData.value.Employee_Code },
    { MyPending: 'rows', InProgress: 'rows', Error: 'rows' },
  )
  return Data
}

export async function getCampaignDetail(CAMPAIGN_ID: string) {
  const { Data } = await read(
    'Campaign/GetCampaignDetail',
    { CAMPAIGN_ID },
    { Products: 'rows?', Activities: 'rows?', Approval_Heirarchy: 'rows?', Is_Approver: 'flag' },
  )
  return Data
}

export const addCampaignPlanner = (CampaignPlanner: CampaignPlan, draft: Draft) =>
  create('Campaign/AddCampaignPlanner', { CampaignPlanner, document: emptyDocument() }, draft)

export const submitApprove = (decision: Omit<CampaignDecision, 'Employee_Code'>) =>
  write('Campaign/SubmitApproval', { ...decision, Employee_Code: userData.value.Employee_Code })
