// The depots to which an approver may move an order.
import { sumOf } from '@/core/lists'
import type { OfferedDepot, PlanningRecord } from '@/features/orders/newOrder/contract'
import { WEEKS } from '@/filters/weeks'
import {
  createRandom,
  depotFor,
  monthOf,
  territoriesOf,
  type Company,
  type Customer,
  type Depot,
} from '../../company'
import type { Asker } from '../../server/handler'
import { depotFiguresBy, noDepotFigures, prepareDepots } from '../dispatch/figures'
import { areaOf } from '../dispatch/plans'
import { adhocLinesOf } from '../forecast/adhocRecords'
import type { Order, Supplier } from './newOrder/records'

/**
 * The assertion holds for what suppliersFor makes, as it pairs a depot with isVirtual only where
 * virtualId is set.
 */
export const supplierCode = ({ depot, isVirtual }: Supplier) => (isVirtual ? depot.virtualId! : depot.id)

/** Those that supply the customer's line in his zone, his own first. */
export function depotsFor(company: Company, customer: Customer) {
  const ofZone = [...company.territories.values()].filter(({ zone }) => zone === customer.territory.zone)
  // The Set keeps the first place of each depot, so the customer's own stays in front and one that
  // serves several territories comes up once.
  return [...new Set([customer.depot, ...ofZone.map((territory) => depotFor(territory, customer.lob))])]
}

/** All that supply a customer whom the user follows. */
export function depotsServing({ company, user }: Asker) {
  const zones = new Set(territoriesOf(company, user).map(({ zone }) => zone))
  // Widens from the user's territories to their whole zones, since depotsFor offers an order the
  // depots of its customer's zone.
  const nearby = [...company.territories.values()].filter(({ zone }) => zones.has(zone))
  // A depot comes up once for each territory and line it serves, so the result can hold it several
  // times.
  return nearby.flatMap((territory) => user.lobs.map((lob) => depotFor(territory, lob)))
}

/** Those depots, and their virtual ones. */
export function suppliersFor(company: Company, { customer }: Order): Supplier[] {
  // Both suppliers of a depot share one Depot object, the ordinary one first; only isVirtual tells
  // them apart.
  return depotsFor(company, customer).flatMap((depot) =>
    (depot.virtualId ? [false, true] : [false]).map((isVirtual) => ({ depot, isVirtual })),
  )
}

/** Gives, by material code, this month's kilograms or litres as dispatch planning and the forecast report have them. */
function monthAt(asker: Asker, depot: Depot) {
  const { company } = asker
  const [area, month] = [areaOf(company, depot), monthOf(company.today)]
  const selection = { depots: [depot], lobs: area.lobs, months: [month], weeks: WEEKS }
  const sums = depotFiguresBy(company, selection, ({ code }) => code)
  const added = adhocLinesOf(asker, area, month)
  // The sums and ad hoc lines above are gathered once for the depot, and this function only looks
  // a pack up in them.
  return (code: string) => {
    const { rfc, supply } = sums.get(code) ?? noDepotFigures()
    const own = added.filter(({ material }) => material.code === code)
    return { Forecast: rfc.quantity, Adhoc: sumOf(own, (line) => line.quantity), supplied: supply.quantity }
  }
}

function planOf(
  { depot, isVirtual }: Supplier,
  { Material_Code, Material_Name }: Order['lines'][number],
  figuresOf: ReturnType<typeof monthAt>,
) {
  const { current = 0, virtual = 0, pending = 0, transit = 0 } = depot.stock.get(Material_Code) ?? {}
  const { Forecast, Adhoc, supplied } = figuresOf(Material_Code)
  // With a forecast of 100, 20 ad hoc and 10 pending, 130 are required. A stock of 50 leaves a
  // pendency of 80. If 60 were supplied and 15 of them are in transit, 45 have arrived, and the
  // balance is 80 - 45 - 15 = 20.
  const Supply_Requirement = Forecast + Adhoc + pending
  // What is still on the road has a figure of its own.
  const Dispatched_To_Depot_Till_Week = Math.max(0, supplied - transit)
  // Reckoned from the ordinary stock for the virtual supplier too; of all these figures, only
  // I_Stock depends on isVirtual.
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
    Virtual_Depot_Sales: createRandom(`plan ${depot.id} ${Material_Code}`).int(0, virtual),
    Dispatch_Qty_This_Week: transit,
    Balance_Pendency: Math.max(0, Pendency_For_This_Month - Dispatched_To_Depot_Till_Week - transit),
  } satisfies PlanningRecord
}

export async function offeredDepots(asker: Asker, order: Order): Promise<OfferedDepot[]> {
  // The figures are read without waiting in monthAt, so the depots have to be prepared before the
  // first call of it.
  await prepareDepots(asker.company, depotsFor(asker.company, order.customer))
  return suppliersFor(asker.company, order).map((supplier) => {
    // Made once for each supplier and shared by all lines of the order.
    const figuresOf = monthAt(asker, supplier.depot)
    return {
      Depot_Code: supplierCode(supplier),
      Depot_Name: supplier.depot.title,
      IsVirtualDepot: Number(supplier.isVirtual),
      Products: order.lines.map((line) => planOf(supplier, line, figuresOf)),
    }
  })
}
