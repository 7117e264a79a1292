import { rupeesIfGiven } from '@/core/money'
import { navTo } from '@/core/navigation'
import type { Route } from '@/core/route'
import { captionsAndOthers, useRequestLists } from '@/ui/workflows/requestLists'
import { selectedSoTab } from '../handovers'
import { TSOrderSummary } from '../routes'
import { statusOf } from './status'
import { getSummary } from './TSOrderDao'

/** The current orders and their history, on the screen of `route`, to which their summaries return. */
export function useOrderLists(route: Route, IsFromIPT: 0 | 1) {
  const current = {
    title: 'Sales Order',
    lists: captionsAndOthers({ Open: 'Open', Processing: 'Processing', Unprocessed: 'Unprocessed' }, [
      'Processed',
      'ParentOrders',
    ]),
    read: () => getSummary('', IsFromIPT),
  }
  const history = {
    title: 'Sales Order History',
    lists: captionsAndOthers(
      { Processed: 'Processed', ParentOrders: 'Parent Orders', Unprocessed: 'Unprocessed' },
      ['Open', 'Processing'],
    ),
    read: () => getSummary('History', IsFromIPT),
  }

  return useRequestLists({
    route,
    view: current,
    history,
    lineOf: (row, tab) => ({
      code: row.Request_Code,
      name: row.Customer_Name,
      details: [row.Request_Date ?? ''],
      figure: rupeesIfGiven(row.Total_Value),
      status: statusOf(row.Order_Status, tab),
    }),
    open({ Request_Code: requestId, Customer_Code: customerId, Customer_Name: CustomerName }, tab) {
      selectedSoTab.set({ tab, CustomerName, list: route })
      return navTo(TSOrderSummary, { fType: 'view', requestId, customerId })
    },
  })
}
