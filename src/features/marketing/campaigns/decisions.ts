import { APPROVAL } from '@/core/approval'
import type { WriteOptions } from '@/core/service'
import { askReason, type ReasonSending } from '@/ui/workflows/reason'
import { submitApprove } from './CampaignDao'

export const approveCampaign = (Request_Code: string, options?: WriteOptions) =>
  submitApprove({ Request_Code, Status: APPROVAL.approved, Comment: 'NA' }, options)

export const rejectCampaign = (Request_Code: string, Comment: string, options?: WriteOptions) =>
  submitApprove({ Request_Code, Status: APPROVAL.rejected, Comment }, options)

export const askRejection = (subtitle: string, sending: ReasonSending) =>
  askReason({ title: 'Reject Campaign', subtitle, missing: 'Enter the reason' }, sending)
