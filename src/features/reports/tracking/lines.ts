import { appyUnique, sumOf } from '@/core/lists'
import { wholePart } from '@/core/money'
import { contains } from '@/core/text'
import type { OrderLine, OrderTrackingRequest, StatusCount } from '../contract'

const LEVELS = ['Customer', 'Depot', 'Territory', 'Region', 'State', 'Zone'] as const

/** Names the lowest level that the request restricts. */
export function levelText(request: OrderTrackingRequest) {
  const level = LEVELS.find((level) => request[`${level}_Code`] !== 'NA')
  return level ? `Level: ${level.toUpperCase()}` : ''
}

/** Of each quantity its leading digits count, and nothing where it has none. */
export const totalQtyOf = (lines: Pick<OrderLine, 'Qty'>[]) => sumOf(lines, ({ Qty }) => wholePart(Qty))

/** By the lines' own statuses, in the order in which they appear. */
export const countsOf = (lines: OrderLine[]): StatusCount[] =>
  appyUnique(lines, 'Status').map(({ Status, Status_Id }) => {
    const own = lines.filter((line) => line.Status === Status)
    return { Status, Status_Id, Count: own.length, Qty: totalQtyOf(own) }
  })

export const isStatusVisible = ({ Status_Id }: Pick<OrderLine, 'Status_Id'>) =>
  ![1, 2, 4, 9, 10].includes(Number(Status_Id))

export const matching = (lines: OrderLine[], sought: string) =>
  lines.filter(
    ({ Material_Name, Customer_Name }) => contains(Material_Name, sought) || contains(Customer_Name, sought),
  )

export function daysText({ So_Date_From, So_Date_To }: OrderTrackingRequest) {
  const end = So_Date_To === 'NA' ? 'today' : So_Date_To
  return So_Date_From === 'NA' ? `Up to ${end}` : `${So_Date_From} to ${end}`
}
