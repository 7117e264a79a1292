// What the screens, the device and the back end must reckon alike.
import { sumOf } from '@/core/lists'
import { leadingNumber, roundResult, toNumber, wholePart, withoutNoise, type Figure } from '@/core/money'

const TAX_FACTOR = 1.05

interface PricedLine {
  Price: Figure
  Total_Order_Qty: Figure
}

/** Unrounded: only the order's value is rounded. */
export const lineValue = ({ Price, Total_Order_Qty }: PricedLine) =>
  withoutNoise(toNumber(Price) * wholePart(Total_Order_Qty) * TAX_FACTOR)

/** The flag only informs: an order over the limit is sent like any other. */
export function totalsOf(Cart: readonly PricedLine[], Available_CL: Figure | null | undefined) {
  const Total_Order_Price = roundResult(sumOf(Cart, lineValue)).toFixed(2)
  const isWithinLimit = Number(Total_Order_Price) <= leadingNumber(Available_CL)
  return {
    Total_Order_Price,
    CL_Flag: isWithinLimit ? 1 : 0,
    color: isWithinLimit ? 'green' : 'red',
  } as const
}

/** Crop protection and plant nutrition are sold to the same customers; every other line only to its own. */
export const orderableLobs = (customerLob: string) =>
  ['01', '02'].includes(customerLob) ? '01,02' : customerLob
