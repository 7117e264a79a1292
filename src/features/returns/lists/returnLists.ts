import type { SummaryType } from '@/core/categories'
import { formatRupees, toNumber } from '@/core/money'
import { navTo } from '@/core/navigation'
import type { Route } from '@/core/route'
import { showPicture } from '@/ui/files/pictures'
import { captionsAndOthers, MY_PENDING, useRequestLists, type RequestLine } from '@/ui/workflows/requestLists'
import { toCustomerModel } from '../handovers'
import { iptMarkingOf, toCustomerOf } from '../requestHead'
import { InvoiceAwaiting, InvoiceRejected, ReturnDetail } from '../routes'
import { getSummary } from '../SummaryDao'
import { headingOf, openingOf, rowsByList, type ListedReturn } from './blocks'
import policyPicture from './policy.svg'

export const showPolicy = () => showPicture(policyPicture, 'Return Policy')

function lineOf(row: ListedReturn): RequestLine {
  const to = toCustomerOf(row)
  return {
    code: row.Request_Code,
    name: row.Customer_Name ?? row.Customer_Code,
    details: [to ? `To ${to.Customer_Name || to.Customer_Code}` : (row.Request_Date ?? '')],
    figure: toNumber(row.Return_Value) ? formatRupees(row.Return_Value) : undefined,
    block: headingOf(row.block),
    status: row.block === 'AwaitingfromSAP' ? { text: 'Waits for SAP', tone: 'neutral' } : undefined,
  }
}

function openRow(row: ListedReturn, list: string, IsFromIPT: 0 | 1) {
  const request = { requestId: row.Request_Code, customerId: row.Customer_Code }
  const opening = openingOf(list, row.block)
  if (opening.screen === 'awaiting') return navTo(InvoiceAwaiting, request)
  if (opening.screen === 'rejected') return navTo(InvoiceRejected, request)

  const { fType, blockType } = opening
  if (fType === 'add') toCustomerModel.set(iptMarkingOf(IsFromIPT ? toCustomerOf(row) : undefined))
  else toCustomerModel.clear()
  return navTo(ReturnDetail, { fType, blockType, ...request })
}

/** The plain or the IPT returns and their history, on the screen of `route`. */
export function useReturnLists(route: Route, IsFromIPT: 0 | 1) {
  const viewOf = (title: string, Type: SummaryType, captions: Record<string, string>) => ({
    title,
    lists: captionsAndOthers(captions),
    read: async () => rowsByList(await getSummary(Type, IsFromIPT)),
  })
  return useRequestLists({
    route,
    view: viewOf('Sales Return', '', { MyPending: MY_PENDING, InProgress: 'In Progress' }),
    history: viewOf('Sales Return History', 'History', { Completed: 'Completed' }),
    lineOf,
    open: (row, list) => openRow(row, list, IsFromIPT),
  })
}
