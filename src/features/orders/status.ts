import type { RequestLine } from '@/ui/workflows/requestLists'
import type { Tone } from '@/ui/tone'
import type { OrderListRow, OrderStatus } from './contract'

export const STATUS_TONES: Record<OrderStatus, Tone> = {
  1: 'amber',
  2: 'green',
  3: 'red',
  4: 'info',
  5: 'info',
  6: 'red',
}

export const requestLineOf = (row: OrderListRow, figure: string): RequestLine => ({
  code: row.Request_Code,
  name: row.Customer_Name ?? '',
  details: [row.Request_Date ?? ''],
  figure,
  status: row.Order_Status
    ? { text: row.Order_Status, tone: STATUS_TONES[row.Overall_Status ?? 1] }
    : undefined,
})
