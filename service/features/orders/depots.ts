// The depots to which an approver may move an order.
import type { OfferedDepot, PlanningRecord } from '@/features/orders/domestic/contract'
import { createRandom, depotFor, type Company, type Customer } from '../../company'
import type { Order, Supplier } from './domesticRecords'

export const supplierCode = ({ depot, isVirtual }: Supplier) => (isVirtual ? depot.virtualId! : depot.id)

/** Those that supply the customer's line in his zone, his own first. */
export function depotsFor(company: Company, customer: Customer) {
  const ofZone = [...company.territories.values()].filter(({ zone }) => zone === customer.territory.zone)
  return [...new Set([customer.depot, ...ofZone.map((territory) => depotFor(territory, customer.lob))])]
}

/** Those depots, and their virtual ones. */
export function suppliersFor(company: Company, { customer }: Order): Supplier[] {
  return depotsFor(company, customer).flatMap((depot) =>
    (depot.virtualId ? [false, true] : [false]).map((isVirtual) => ({ depot, isVirtual })),
  )
}

function planOf({ depot, isVirtual }: Supplier, { Material_Code, Material_Name }: Order['lines'][number]) {
  const random = createRandom(`plan ${depot.id} ${Material_Code}`)
  const { current = 0, virtual = 0, pending = 0, transit = 0 } = depot.stock.get(Material_Code) ?? {}
  const Forecast = random.int(200, 6000) / 2
  const Adhoc = random.chance(0.3) ? random.int(10, 200) : 0
  const Supply_Requirement = Forecast + Adhoc + pending
  const Dispatched_To_Depot_Till_Week = random.int(0, Math.floor(Forecast / 2))
  const Pendency_For_This_Month = Math.max(0, Supply_Requirement - current)
  return {
    Material_Code,
    Material_Name,
    Forecast,
    Adhoc,
    Last_Month_Pendency: pending,
    Supply_Requirement,
    I_Stock: isVirtual ? virtual : current,
    Pendency_For_This_Month,
    Dispatched_To_Depot_Till_Week,
    Virtual_Depot_Stock: virtual,
    Virtual_Depot_Sales: random.int(0, virtual),
    Dispatch_Qty_This_Week: transit,
    Balance_Pendency: Math.max(0, Pendency_For_This_Month - Dispatched_To_Depot_Till_Week - transit),
  } satisfies PlanningRecord
}

export const offeredDepot = (supplier: Supplier, order: Order): OfferedDepot => ({
  Depot_Code: supplierCode(supplier),
  Depot_Name: supplier.depot.title,
  IsVirtualDepot: Number(supplier.isVirtual),
  Products: order.lines.map((line) => planOf(supplier, line)),
})
