// What the screens and the back end must reckon alike.
import { sumOf } from '@/core/lists'
import { getFixed, toNumber, type Figure } from '@/core/money'
import type { Optional } from '@/core/service'
import type { Currency, DepotEntry, IBCartLine } from './contract'

export const IMMEDIATE = 'Immediate'

export const RUPEES = { Currency_Type: 'INR (₹)', USD_Conversion_Rate: '' } satisfies Currency

export const isInDollars = ({ Currency_Type }: Optional<Pick<Currency, 'Currency_Type'>>) =>
  Currency_Type === 'USD ($)'

/** Rupees for one of the order's currency. */
export const rateOf = (currency: Currency) =>
  isInDollars(currency) ? toNumber(currency.USD_Conversion_Rate) : 1

export const valueOf = (quantity: Figure, price: Figure) => getFixed(toNumber(quantity) * toNumber(price))

/** Rounded, so that 0.1 and 0.2 make 0.3. */
export const totalOf = <Member extends string>(list: readonly Record<Member, Figure>[], member: Member) =>
  getFixed(sumOf(list, (item) => toNumber(item[member])))

/** A stored line that names no price has it in its total. */
export const priceOf = (line: Pick<IBCartLine, 'Qty' | 'Price'> & { Total_Order_Price?: Figure }) =>
  toNumber(line.Price ?? toNumber(line.Total_Order_Price) / (toNumber(line.Qty) || 1))

export function figuresOf(line: Pick<IBCartLine, 'Qty' | 'Price' | 'Approved_NRV'>, currency: Currency) {
  const approved = toNumber(line.Approved_NRV)
  return {
    Total_Order_Price: valueOf(line.Qty, priceOf(line)),
    PriceVsApprovedNRV: approved ? getFixed((priceOf(line) * rateOf(currency) * 100) / approved) : 100,
  }
}

export const isReleased = (entry: DepotEntry) => Number(entry.Is_SendToSap) === 1

/** Tells whether an entry is still the same on another reading: several may share a `Mat_UID`. */
export const identityOf = ({ Mat_UID, Depot_Name, Dispatch_Date, Item_Qty, Item_Value }: DepotEntry) =>
  [Mat_UID, Depot_Name, Dispatch_Date, toNumber(Item_Qty), toNumber(Item_Value)].join()

export const unreleasedOf = (entries: readonly DepotEntry[]) => entries.filter((entry) => !isReleased(entry))

/** An entry that the ERP has refused holds no quantity: that is open again, to be planned anew. */
export const standingEntries = (entries: readonly DepotEntry[]) =>
  entries.filter(({ Overall_Status }) => Number(Overall_Status) !== 6)

export const isOpen = ({
  Balance_Qty,
  Is_Short_Closed,
}: Pick<IBCartLine, 'Balance_Qty' | 'Is_Short_Closed'>) =>
  toNumber(Balance_Qty) > 0 && !Number(Is_Short_Closed)

/** Those that the ERP has accepted. */
export const takenEntries = (entries: readonly DepotEntry[]) => standingEntries(entries).filter(isReleased)
