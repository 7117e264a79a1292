// What the requests on the device are called.
import { monthText } from '@/core/dates'
import { formatNumber } from '@/core/money'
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
export function subjectOf(request: OfflineRequest) {
  const { Customer_Name: name, Customer_Code: code } = request
  // Two customers may share their name.
  return name && code ? `${name} (${code})` : name || code || planOf(request)
}

/** What tells the PAD records of one initiative apart. */
export const padFactsOf = ({ Date_Of_PAD, Product_Code, Total_Acres }: OfflineRequest) =>
  [Date_Of_PAD, Product_Code, Total_Acres && `${formatNumber(Total_Acres)} acres`].filter(Boolean)

/** What tells the orders of one customer apart. */
export const productsOf = ({ Product_Count }: OfflineRequest) =>
  Product_Count ? `${Product_Count} ${Product_Count === 1 ? 'product' : 'products'}` : ''

/** In a sentence: "PAD record of Field Day, Nashik, 12-08-2026, Elvodar, 3.5 acres". */
export function nameOf(request: OfflineRequest) {
  const facts = [subjectOf(request), ...padFactsOf(request), productsOf(request)].filter(Boolean)
  return [TYPE_NAMES[request.Request_Type], facts.join(', ')].filter(Boolean).join(' of ')
}
