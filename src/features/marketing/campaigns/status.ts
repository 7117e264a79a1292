import { shownStatus } from '@/ui/workflows/status'

export const isApproved = ({ Status_Desc }: { Status_Desc: string }) => Status_Desc === 'Approved'

export function statusOf(campaign: { Status_Desc: string; Comment?: string }) {
  const tone = isApproved(campaign) ? 'green' : campaign.Comment ? 'red' : 'neutral'
  return shownStatus({ text: campaign.Status_Desc, tone })
}
