import type { Figure } from '@/core/money'
import type { Tone } from '@/ui/tone'

/** The `Overall_Status` of a territory's plan. */
export const STATUS = { new: 0, saved: 1, submitted: 2, completed: 3, sentBack: 4 }

const WORDS: { text: string; tone: Tone }[] = [
  { text: 'New', tone: 'neutral' },
  { text: 'Saved', tone: 'info' },
  { text: 'Submitted', tone: 'amber' },
  { text: 'Completed', tone: 'green' },
  { text: 'Sent back', tone: 'red' },
]

export const statusWord = (status: Figure) =>
  WORDS[Number(status)] ?? { text: String(status), tone: 'neutral' }

export const mayChangePlan = (role: string, status: Figure) =>
  ['TI', 'RSM', 'TI_IBEX', 'RSM_IBEX'].includes(role) &&
  [STATUS.new, STATUS.saved, STATUS.sentBack].includes(Number(status))

export const WAITS_ON_DEVICE = 'This waits on the device until you send it from "Sync & Download".'

export const skuCountText = (count: number) => `${count} ${count === 1 ? 'SKU' : 'SKUs'}`
