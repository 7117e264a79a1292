import { userData } from '@/core/user'
import type { Status } from '@/ui/workflows/status'

/** By the service's word. What is submitted is others' turn, and what they reject comes back. */
const STATES: Record<string, Status | undefined> = {
  Saved: { text: 'Saved', tone: 'info' },
  Approved: { text: 'Approved', tone: 'green' },
  Completed: { text: 'Completed', tone: 'green' },
  Rejected: { text: 'Sent back', tone: 'red' },
}

/** How a monthly plan stands, in the same words and colours on every screen. */
export const planStatus = (word: string): Status => STATES[word] ?? { text: word, tone: 'neutral' }

/** Nobody needs to be told that his own tasks are with him. */
export const holderText = (name?: string | null) =>
  name && name !== userData.value.Employee_Name ? `With ${name}` : ''
