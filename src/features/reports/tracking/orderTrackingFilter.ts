import { getDateAfterGivendays, getDateBeforeGivendate, isEarlierDay, TodayDate } from '@/core/dates'
import { userScope } from '@/core/user'
import { findAllCustomer2 } from '@/features/customers/CustomerDao'
import type { Chosen, FilterDescription, FilterSelection, ListField, Verdict } from '@/filters/description'
import {
  customerField,
  openingPlaces,
  performanceFields,
  SALES_LEVELS,
  type SalesLevel,
} from '@/filters/fields'
import { findLocationChoices } from '@/filters/FilterDao'
import { choicesOf } from '@/ui/fields/choice'
import type { OrderTrackingRequest } from '../contract'
import { GetOrderStatus } from '../OrderTrackingDao'

type Timed = 'status' | 'startDate' | 'endDate'
type Name = 'lob' | Timed | SalesLevel | 'Depot' | 'customer'

const COMPLETED = '2'
const AFTER_TODAY = { refusal: 'date cannot be greaterthen todays date' }

const weekStart = () => getDateBeforeGivendate(TodayDate(), 6)

export function judgeStart({ status, startDate: [start = ''] }: Chosen<Timed>): Verdict<Timed> {
  const today = TodayDate()
  if (isEarlierDay(today, start)) return AFTER_TODAY
  if (status.includes(COMPLETED) && isEarlierDay(start, getDateBeforeGivendate(today, 30)))
    return { refusal: 'For completed Orders data available only till One Month' }
  return { set: { endDate: [today] } }
}

export function judgeEnd({ status, startDate: [start], endDate: [end = ''] }: Chosen<Timed>): Verdict<Timed> {
  if (isEarlierDay(TodayDate(), end)) return AFTER_TODAY
  if (!start) return
  if (isEarlierDay(end, start)) return { refusal: 'End date cannot be Lessthen Startdate date' }
  if (status.includes(COMPLETED) && isEarlierDay(getDateAfterGivendays(start, 7), end))
    return { refusal: 'Allowed max 7 days in case of Completed status.' }
}

const depotField: ListField<SalesLevel> = {
  id: 'SalesPerformanceSelectDepot',
  label: 'Depot',
  kind: 'multiple',
  follows: [...SALES_LEVELS],
  empty: 'Choose a zone first',
  offer(chosen) {
    const lowest = SALES_LEVELS.findLast((level) => chosen[level].length)
    return lowest ? findLocationChoices('Depot', lowest, chosen[lowest]) : []
  },
}

export const orderTrackingFilter: FilterDescription<Name> = () => {
  const { lob, ...locations } = performanceFields()
  const customer = customerField(findAllCustomer2)
  return {
    lob,
    status: {
      id: 'SalesPerformanceSOstatus',
      label: 'Order Status',
      kind: 'multiple',
      offer: async () => choicesOf(await GetOrderStatus(), 'Status_Id', 'Status'),
      rule: ({ status }) => (status.includes(COMPLETED) ? { set: { startDate: [] } } : undefined),
    },
    startDate: {
      id: 'SalesPerformanceStartFullDate',
      label: 'From Date',
      kind: 'date',
      start: [weekStart()],
      rule: judgeStart,
    },
    endDate: {
      id: 'SalesPerformanceFullEndDate',
      label: 'To Date',
      kind: 'date',
      start: [TodayDate()],
      rule: judgeEnd,
    },
    ...locations,
    Depot: depotField,
    customer: {
      ...customer,
      empty: 'Choose one territory first',
      offer: (chosen) => (chosen.Territory.length === 1 ? customer.offer(chosen) : []),
    },
  }
}

export const requestOf = (selection: FilterSelection<Name>): OrderTrackingRequest => ({
  LOB: selection.lob,
  So_Status: selection.status,
  So_Date_From: selection.startDate,
  So_Date_To: selection.endDate,
  Zone_Code: selection.Zone,
  State_Code: selection.State,
  Region_Code: selection.Region,
  Territory_Code: selection.Territory,
  Depot_Code: selection.Depot,
  Customer_Code: selection.customer,
})

/** The last seven days in the user's places. */
export function openingRequest() {
  const days = { startDate: weekStart(), endDate: TodayDate() }
  const scope = { lob: userScope().LOB, ...openingPlaces() }
  return requestOf({ ...scope, status: 'NA', ...days, Depot: 'NA', customer: 'NA' })
}
