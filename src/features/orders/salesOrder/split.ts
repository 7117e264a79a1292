import { asNumber, toNumber, type Figure } from '@/core/money'
import { nameOfStored } from '../cart'
import type { Actor, SalesOrderRecord, SplitDepot, SplitRequest, StoredLine } from './contract'

/** One depot, or several with their codes and their names each joined. A depot without a name goes by its code. */
export const joinedDepots = (depots: readonly SplitDepot[]) => ({
  Depot_Code: depots.map(({ Depot_Code }) => Depot_Code).join(', '),
  Depot_Name: depots.map(({ Depot_Code, Depot_Name }) => Depot_Name || Depot_Code).join(', '),
})

export const depotText = ({ Depot_Code, Depot_Name }: SplitDepot) =>
  [...new Set([Depot_Code, Depot_Name])].filter(Boolean).join(' | ')

export const ownDepot = ({ depotCode, depotName }: SalesOrderRecord) =>
  joinedDepots([{ Depot_Code: depotCode, Depot_Name: depotName }])

/** The depots that are to supply a split, and their stock for each of the order's lines, as far as it is known. */
export interface Supply {
  depot: ReturnType<typeof joinedDepots>
  stocks: readonly (Figure | null | undefined)[]
}

/** A material that stands in several lines has its stock shown once. */
export const stocksByLine = (
  lines: readonly StoredLine[],
  stock: readonly { materialCode: string; currentStock: Figure }[],
) =>
  lines.map((line) => {
    const isSame = ({ materialCode }: { materialCode: string }) =>
      String(materialCode) === String(line.materialCode)
    return lines.find(isSame) === line ? stock.findLast(isSame)?.currentStock : undefined
  })

const executeQtyOf = ({ dispatchQty }: StoredLine) => asNumber(dispatchQty ?? 0)

function lineProblem(line: StoredLine) {
  const quantity = executeQtyOf(line)
  if (!(quantity >= 0)) return `Execute Qty must be a positive number for "${nameOfStored(line)}"`
  if (quantity > toNumber(line.pendingQty))
    return `Executed qty must be less than or equal to balance qty for "${nameOfStored(line)}"`
}

/** What keeps a split from being sent, if anything does. The stock doesn't. */
export function splitProblem(lines: readonly StoredLine[], { Depot_Code, Depot_Name }: SplitDepot) {
  if (!Depot_Code || !Depot_Name) return 'Please select Depot'
  const problem = lines.map(lineProblem).find(Boolean)
  if (problem) return problem
  if (!lines.some(executeQtyOf)) return 'Execute Qty is required for at least one Product'
}

export function processSplitData(
  order: SalesOrderRecord,
  { depot, stocks }: Supply,
  actor: Actor,
): SplitRequest {
  const { Approval_Heirarchy, isNewOrder, poStatusText, poStatusTextVisible, refHeader, ...kept } = order
  const cartDetail = order.cartDetail.map((line, index) => ({
    ...line,
    ...(line.dispatchQty != null && { dispatchQty: executeQtyOf(line) }),
    stock: stocks[index] ?? null,
  }))
  const eta = (order.etaDate ?? '').split('-').reverse().join('-')
  return {
    ...kept,
    cartDetail,
    splitDetail: cartDetail.filter(executeQtyOf).map((line) => ({
      executeQty: executeQtyOf(line),
      stockQty: line.stock,
      materialCode: line.iProductModelId,
      orderQty: line.orderQty,
    })),
    requestCode: order.orderNo,
    depotCode: depot.Depot_Code,
    depotName: depot.Depot_Name,
    dispatchLocation: depot.Depot_Name,
    ...actor,
    ETADate: eta,
    etaDate: eta,
    deliveryBy: eta,
    isSplit: 1,
    isEdited: '0',
  }
}
