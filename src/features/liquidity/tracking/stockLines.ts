// The arithmetic and the checks of a page of stock.
import type { Sheet } from '@/core/entered'
import { appyUnique, sumOf } from '@/core/lists'
import { formatKgOrL, getFixed, toCurrencyFormate, toNumber, ungrouped } from '@/core/money'
import { choicesToldApart } from '@/ui/fields/choice'
import { notBelow, numberOrNothing, rule } from '@/ui/fields/numberRule'
import type { Fault } from '@/ui/forms/description'
import type { StockLine, TrackingDetailPage, TrackingItem, TrackingType, ValuedLine } from './contract'

/** The two that are counted of a line. */
export const STOCKS = { Distributor_Stock: 'Distributor', Dealer_Stock: 'Dealer' } as const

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
  names: string[]
}

/** A customer's namesake must not get his stock. */
export const namesOf = (items: readonly TrackingItem[]) =>
  choicesToldApart(items, 'Code', 'Name').map(({ text }) => text)

export function groupsOf(lines: StockLine[], type: TrackingType): StockGroup[] {
  const group = (own: StockLine[]) => ({ lines: own, names: namesOf(own.map((line) => itemOf(line, type))) })
  if (type === 'Product') return lines.length ? [group(lines)] : []
  return appyUnique(lines, 'PC_Code').map(({ PC_Code, PC_Name }) => {
    const own = lines.filter((line) => line.PC_Code === PC_Code)
    return { detailListText: `${PC_Name ?? PC_Code}(${own.length})`, ...group(own) }
  })
}

/** In the order of the page, with stocks that can be typed over. */
export const linesOf = (page: TrackingDetailPage, type: TrackingType): StockLine[] =>
  groupsOf(type === 'Customer' ? page.Product_List : page.Customer_List, type)
    .flatMap(({ lines }) => lines)
    .map((line) => ({
      ...line,
      Distributor_Stock: ungrouped(String(line.Distributor_Stock ?? '')),
      Dealer_Stock: ungrouped(String(line.Dealer_Stock ?? '')),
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

const stockField = (stock: keyof typeof STOCKS) => ({
  caption: STOCKS[stock],
  text: (line: StockLine) => formatKgOrL(line[stock]),
  nothing: 'not counted',
})

export const STOCK_SHEET: Sheet<StockEntries> = {
  lists: {
    lines: ({ type }) => ({
      nameOf: (line) => itemOf(line, type).Code,
      captionOf: (line) => itemOf(line, type).Name,
      fields: {
        Distributor_Stock: stockField('Distributor_Stock'),
        Dealer_Stock: stockField('Dealer_Stock'),
      },
    }),
  },
}

export const isFilled = (line: StockLine) => line.Distributor_Stock !== '' && line.Dealer_Stock !== ''

/** Under which a line's stock is marked. */
export const markOf = ({ Product_Code, Customer_Code }: StockLine, stock: keyof typeof STOCKS) =>
  `${Product_Code} ${Customer_Code} ${stock}`

/** A line needs both of its stocks or neither, and one line at least has them. */
export function saveFault({ lines, type }: StockEntries): Fault | undefined {
  const half = lines.find((line) => (line.Distributor_Stock === '') !== (line.Dealer_Stock === ''))
  const missing = half?.Dealer_Stock === '' ? 'Dealer_Stock' : 'Distributor_Stock'
  const [first] = lines
  const path = first ? markOf(half ?? first, missing) : ''
  if (!lines.some(isFilled)) {
    const message = `${type === 'Customer' ? 'You' : ' '} Need to fill Stock for at least one Customer.`
    return { path, message }
  }
  return half && { path, message: `Enter ${STOCKS[missing]} Stock for ${itemOf(half, type).Name}` }
}
