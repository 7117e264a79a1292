import { rupeesIfGiven } from '@/core/money'
import { navTo } from '@/core/navigation'
import type { Route } from '@/core/route'
import { captionsAndOthers, useRequestLists } from '@/ui/workflows/requestLists'
import { isOwnTurn, OWN_TURN } from '@/ui/workflows/status'
import { selectedSoTab } from '../handovers'
import { TSOrderSummary } from '../routes'
import type { TSOrderRow } from './contract'
import { statusOf } from './status'
import { getSummary } from './TSOrderDao'

interface ListedOrder extends TSOrderRow {
  block?: string
}

/** The service lists all open orders together. Where some wait for the user, he finds these first, and counted. */
function ownTurnFirst(orders: TSOrderRow[]): ListedOrder[] {
  const isHis = ({ Order_Status }: TSOrderRow) => isOwnTurn({ status: statusOf(Order_Status) })
  if (!orders.some(isHis)) return orders
  return orders
    .map((order) => ({ ...order, block: isHis(order) ? OWN_TURN.text : 'Pending with others' }))
    .toSorted((one, other) => Number(isHis(other)) - Number(isHis(one)))
}

/** The current orders and their history, on the screen of `route`, to which their summaries return. */
export function useOrderLists(route: Route, IsFromIPT: 0 | 1) {
  const current = {
    title: 'Sales Order',
    lists: captionsAndOthers({ Open: 'Open', Processing: 'Processing', Unprocessed: 'Unprocessed' }, [
      'Processed',
      'ParentOrders',
    ]),
    async read(): Promise<Record<string, ListedOrder[]>> {
      const { Open = [], ...others } = await getSummary('', IsFromIPT)
      return { Open: ownTurnFirst(Open), ...others }
    },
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
      block: row.block,
    }),
    open({ Request_Code: requestId, Customer_Code: customerId, Customer_Name: CustomerName }, tab) {
      selectedSoTab.set({ tab, CustomerName, list: route })
      return navTo(TSOrderSummary, { fType: 'view', requestId, customerId })
    },
  })
}
