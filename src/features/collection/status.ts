import type { Tone } from '@/ui/tone'

const TONES = new Map<string, Tone>([
  ['Saved', 'info'],
  ['Submitted', 'amber'],
  ['Approved', 'green'],
  ['Completed', 'green'],
  ['Rejected', 'red'],
])

export const statusChip = (text: string) => ({ text, tone: TONES.get(text) ?? 'neutral' })

export const SAVED = 'Your Collection Plan has been saved successfully.'
export const SUBMITTED = 'You have successfully submited the Collection Plan.'
