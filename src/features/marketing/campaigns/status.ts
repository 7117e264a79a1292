import type { Tone } from '@/ui/tone'

export const isApproved = ({ Status_Desc }: { Status_Desc: string }) => Status_Desc === 'Approved'

export function toneOf(campaign: { Status_Desc: string; Comment?: string }): Tone {
  if (isApproved(campaign)) return 'green'
  return campaign.Comment ? 'red' : 'amber'
}
