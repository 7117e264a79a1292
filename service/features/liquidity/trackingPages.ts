// The counts as the screens read them.
import { sumOf } from '@/core/lists'
import { getFixed } from '@/core/money'
import type { StockLine, TrackingListPage, TrackingType } from '@/features/liquidity/tracking/contract'
import type { Product } from '../../company'
import { refuse } from '../../server/handler'
import { productsIn, statusOf, type Line, type TerritoryCount } from './counts'

const productFields = ({ code, name, category }: Product) => ({
  Product_Code: code,
  Product_Name: name,
  PC_Code: category.code,
  PC_Name: category.name,
})

/**
 * A line without a count gets empty text, while a counted zero gets "0". That is why the stock is
 * tested with ?? and not with ||.
 */
export const stockLineOf = ({ customer, product, opening, salesValue, price, count }: Line): StockLine => ({
  Customer_Code: customer.code,
  Customer_Name: customer.name,
  ...productFields(product),
  Distributor_Stock: String(count?.distributor ?? ''),
  Dealer_Stock: String(count?.dealer ?? ''),
  L3_Price: String(price),
  Opening_Stock: String(opening),
  Sales_Value: String(salesValue),
})

/** One line for each product. Its price is the one at which the sum has the value of its parts. */
export function summedLinesOf(lines: Line[]): StockLine[] {
  // Starting from productsIn sets the order of the result and gives each product its list
  // beforehand, which the lookup in the next step takes for granted.
  const byProduct = new Map(productsIn(lines).map((product): [Product, Line[]] => [product, []]))
  for (const line of lines) byProduct.get(line.product)!.push(line)
  return [...byProduct].map(([product, own]) => {
    const sum = (figureOf: (line: Line) => number | undefined) => sumOf(own, (line) => figureOf(line) ?? 0)
    // The text is empty only if none of the product's lines has been counted. One counted line is
    // enough for a sum, in which the uncounted ones add 0.
    const stockText = (stock: 'distributor' | 'dealer') =>
      own.some(({ count }) => count)
        ? String(
            getFixed(
              sum(({ count }) => count?.[stock]),
              6,
            ),
          )
        : ''
    // Can be 0 when nothing was counted or all counts are zero. The price then falls back to the
    // plain average of the lines' prices, which avoids a division by zero.
    const stock = sum(({ count }) => count && count.distributor + count.dealer)
    // Weighs each price by its stock: 10 at 100 and 30 at 200 have a value of 7000, which over a
    // stock of 40 gives a price of 175.
    const value = sum(({ count, price }) => count && (count.distributor + count.dealer) * price)
    return {
      Customer_Code: 'NA',
      Customer_Name: '',
      ...productFields(product),
      Distributor_Stock: stockText('distributor'),
      Dealer_Stock: stockText('dealer'),
      L3_Price: String(stock ? value / stock : sum(({ price }) => price) / own.length),
      Opening_Stock: String(
        getFixed(
          sum(({ opening }) => opening),
          4,
        ),
      ),
      Sales_Value: String(getFixed(sum(({ salesValue }) => salesValue))),
    }
  })
}

/**
 * A count whose type is not settled yet accepts either type.
 */
export function checkType({ type }: TerritoryCount, wanted: TrackingType) {
  if (type && type !== wanted)
    refuse(`This month is tracked by ${type.toLowerCase()}. Choose "${type}" to go on with it.`)
}

/**
 * Fills the list of the wanted type and leaves the other empty. The type is checked first, so a
 * month tracked the other way is refused and not shown as blank.
 */
export function listPageOf(count: TerritoryCount, type: TrackingType): TrackingListPage {
  checkType(count, type)
  const { ladder, territory } = count
  const { stage, reason } = ladder.standingOf(territory)
  return {
    Customer_List: (type === 'Customer' ? count.customers() : []).map(({ code, name, lob }) => ({
      Customer_Code: code,
      Customer_Name: name,
      cust_lob_Code: lob,
      Is_Submitted: count.isEntered(type, code),
    })),
    Product_List: (type === 'Product' ? count.products() : []).map(({ code, name, category, lob }) => ({
      Product_Code: code,
      Product_Name: name,
      PC_Code: category.code,
      Lob_Code: lob,
      Is_Submitted: count.isEntered(type, code),
    })),
    Overall_Status: statusOf(ladder, territory),
    Request_Code: count.requestCode,
    Location_Name: territory.name,
    Reject_Reason: stage === 'rejected' ? reason : undefined,
  }
}
