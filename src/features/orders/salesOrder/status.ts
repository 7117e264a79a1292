import type { Tone } from '@/ui/tone'
import { shownStatus } from '@/ui/workflows/status'
import type { OrderCategoryName } from './contract'

const TONES: Record<string, Tone | undefined> = {
  Open: 'amber',
  Processing: 'info',
  Unprocessed: 'red',
  Processed: 'green',
  ParentOrders: 'green',
} satisfies Record<OrderCategoryName, Tone>

/** The service's word for how an order stands, in the colour of its category. */
export const statusOf = (text: string | null | undefined, category = '') =>
  text ? shownStatus({ text, tone: TONES[category] ?? 'neutral' }) : undefined
