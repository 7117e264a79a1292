import type { ApprovalRow } from '@/core/approval'
import type { DocumentRecord } from '@/core/documents'
import type { Read, ServiceReply } from '@/core/service'

export interface CampaignPlan {
  /** The product group whose products the rows offer at the moment. */
  PC_Code: string
  DEVICE_UID: string
  Employee_Code: string
  CAMPAIGN_NAME: string
  FROM_DATE: string
  TODATE: string
  /** Crop ids, joined by commas. */
  FOCUS_CROPS: string
  EXPENSE_BUDGET: string
  REMARKS: string
  Territory_Code: string
  ListProductCoveredAdd: { Product_Code: string; LIQUIDITY_PLAN: string; ProductIndex: number }[]
  ListActivityPlandAdd: { ACTIVITY_ID: string; QUANTITY: string; ActivityIndex: number }[]
}

export interface CampaignRow extends Pick<
  CampaignPlan,
  'CAMPAIGN_NAME' | 'FROM_DATE' | 'TODATE' | 'EXPENSE_BUDGET'
> {
  Request_Code: string
  Territory_Name: string
  Employee_Name: string
  /** "Pending with RSM", "Approved" or "Rejected". */
  Status_Desc: string
  /** The reason of a rejection. */
  Comment: string
}

export interface CampaignDetail extends CampaignRow {
  REMARKS: string
  Crop_Names: string
  Products: { Product_Name: string; LIQUIDITY_PLAN: string }[]
  Activities: { ACTIVITY_NAME: string; QUANTITY: string }[]
  Approval_Heirarchy: ApprovalRow[]
  /** Whether it waits for the user's decision. */
  Is_Approver: boolean
}

/** `InProgress` holds the approved ones too, `Error` the rejected. */
export type CampaignList = 'MyPending' | 'InProgress' | 'Error'

export interface CampaignDecision {
  Request_Code: string
  Employee_Code: string
  /** `APPROVAL.approved` or `APPROVAL.rejected`. */
  Status: 2 | 3
  /** "NA" on an approval. */
  Comment: string
}

export interface CampaignService {
  'Campaign/GetCampaignSummary': Read<{ Employee_Code: string }, Record<CampaignList, CampaignRow[]>>
  'Campaign/GetCampaignDetail': Read<{ CAMPAIGN_ID: string }, CampaignDetail>
  'Campaign/AddCampaignPlanner': {
    kind: 'create'
    request: { CampaignPlanner: CampaignPlan; document: DocumentRecord }
    reply: ServiceReply<{ Request_Code: string }>
  }
  'Campaign/SubmitApproval': { kind: 'write'; request: CampaignDecision; reply: ServiceReply<null> }
}
