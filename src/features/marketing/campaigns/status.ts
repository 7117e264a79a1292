import type { Tone } from '@/ui/tone'

export function toneOf({ Status_Desc, Comment }: { Status_Desc: string; Comment?: string }): Tone {
  if (Status_Desc === 'Approved') return 'green'
  return Comment ? 'red' : 'amber'
}
