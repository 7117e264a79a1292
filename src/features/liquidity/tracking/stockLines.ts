// The arithmetic and the checks of a page of stock.
import type { Sheet } from '@/core/entered'
import { appyUnique, sumOf } from '@/core/lists'
import { formatKgOrL, getFixed, toCurrencyFormate, toNumber } from '@/core/money'
import { notBelow, numberOrNothing, rule } from '@/ui/fields/numberRule'
import type { StockLine, TrackingDetailPage, TrackingItem, TrackingType, ValuedLine } from './contract'

export const STOCK_RULE = rule(
  notBelow(0, 'Stock can not be negative.'),
  numberOrNothing('Stock must be a number.'),
)

// Or 0.1 and 0.2 would travel as 0.30000000000000004.
export const totalStockOf = (line: StockLine) =>
  getFixed(toNumber(line.Distributor_Stock) + toNumber(line.Dealer_Stock), 8)

export const valueOf = (line: StockLine) => totalStockOf(line) * toNumber(line.L3_Price)

export const valued = (line: StockLine, isEditable: boolean): ValuedLine => ({
  ...line,
  Total_Stock: totalStockOf(line) || '0',
  Channel_Stock_Value: toCurrencyFormate(Math.round(valueOf(line))),
  isEditable,
})

export const totalsOf = (lines: readonly StockLine[]) => ({
  opening: sumOf(lines, (line) => toNumber(line.Opening_Stock)),
  sales: sumOf(lines, (line) => toNumber(line.Sales_Value)),
  stock: sumOf(lines, totalStockOf),
  Total_Channel_Stock: sumOf(lines, valueOf),
})

export interface StockGroup {
  /** None for the customers of a product. */
  detailListText?: string
  lines: StockLine[]
}

export function groupsOf(lines: StockLine[], type: TrackingType): StockGroup[] {
  if (type === 'Product') return lines.length ? [{ lines }] : []
  return appyUnique(lines, 'PC_Code').map(({ PC_Code, PC_Name }) => {
    const own = lines.filter((line) => line.PC_Code === PC_Code)
    return { detailListText: `${PC_Name ?? PC_Code}(${own.length})`, lines: own }
  })
}

/** In the order of the page, with stocks that can be typed over. */
export const linesOf = (page: TrackingDetailPage, type: TrackingType): StockLine[] =>
  groupsOf(type === 'Customer' ? page.Product_List : page.Customer_List, type)
    .flatMap(({ lines }) => lines)
    .map((line) => ({
      ...line,
      Distributor_Stock: String(line.Distributor_Stock ?? ''),
      Dealer_Stock: String(line.Dealer_Stock ?? ''),
    }))

/** A customer's page lists products, and a product's page customers. */
export const itemOf = (line: StockLine, type: TrackingType): TrackingItem =>
  type === 'Customer'
    ? { Code: line.Product_Code, Name: line.Product_Name }
    : { Code: line.Customer_Code, Name: line.Customer_Name }

export interface StockEntries {
  type: TrackingType
  lines: StockLine[]
}

const stockField = (stock: 'Distributor_Stock' | 'Dealer_Stock', caption: string) => ({
  caption,
  text: (line: StockLine) => formatKgOrL(line[stock]),
  nothing: 'not counted',
})

export const STOCK_SHEET: Sheet<StockEntries> = {
  lists: {
    lines: ({ type }) => ({
      nameOf: (line) => itemOf(line, type).Code,
      captionOf: (line) => itemOf(line, type).Name,
      fields: {
        Distributor_Stock: stockField('Distributor_Stock', 'Distributor'),
        Dealer_Stock: stockField('Dealer_Stock', 'Dealer'),
      },
    }),
  },
}

export const isFilled = (line: StockLine) => line.Distributor_Stock !== '' && line.Dealer_Stock !== ''

function dataCheck(lines: readonly StockLine[], type: TrackingType) {
  const half = lines.find((line) => (line.Distributor_Stock === '') !== (line.Dealer_Stock === ''))
  const missing = half?.Distributor_Stock === '' ? 'Distributor' : 'Dealer'
  return half && `Enter ${missing} Stock for ${itemOf(half, type).Name}`
}

export function saveRefusal(lines: readonly StockLine[], type: TrackingType) {
  if (lines.some(isFilled)) return dataCheck(lines, type)
  return `${type === 'Customer' ? 'You' : ' '} Need to fill Stock for at least one Customer.`
}
