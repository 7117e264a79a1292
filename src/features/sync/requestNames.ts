// What the requests on the device are called.
import { monthText } from '@/core/dates'
import type { OfflineRequest, RequestType } from './contract'

export const TYPE_NAMES: Record<RequestType, string> = {
  NO: 'Order',
  NC: 'New customer',
  ECL: 'Credit limit',
  UBL: 'Unblocking',
  LT: 'Channel stock',
  LQT: 'Liquidity tracking',
  FC: 'Forecast',
  FC1: 'Forecast, first version',
  PAD: 'PAD record',
  CPL: 'Collection plan',
}

function planOf({ Initiative_Name, Territory_Name, Territory_Code, Month, Year }: OfflineRequest) {
  // A collection plan keeps both in one text: "Dec - 2026".
  const [month, year = Year] = Month.split(' - ')
  return [Initiative_Name, Territory_Name || Territory_Code, monthText(month, year)]
    .filter(Boolean)
    .join(', ')
}

/** The customer or the plan that a request is for. */
export const subjectOf = (request: OfflineRequest) =>
  request.Customer_Name || request.Customer_Code || planOf(request)
