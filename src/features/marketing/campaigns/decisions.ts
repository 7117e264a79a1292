import { APPROVAL } from '@/core/approval'
import { askReason, type ReasonSending } from '@/ui/workflows/reason'
import { submitApprove } from './CampaignDao'

export const approveCampaign = (Request_Code: string) =>
  submitApprove({ Request_Code, Status: APPROVAL.approved, Comment: 'NA' })

export const rejectCampaign = (Request_Code: string, Comment: string) =>
  submitApprove({ Request_Code, Status: APPROVAL.rejected, Comment })

export const askRejection = (subtitle: string, sending: ReasonSending) =>
  askReason({ title: 'Reject Campaign', subtitle, missing: 'Enter the reason' }, sending)
