import { TodayDate } from '@/core/dates'
import { asNumber, ungrouped } from '@/core/money'
import type { Price, PriceRow } from './contract'

export const PACKING_UNITS = ['Kg', 'Litre']
export const NO_PACKING_UNIT = "Select Packing's In (Kg/litter)"
export const NO_MRP = 'Enter MRP/Unit'

export const blankPriceRow = (counter: number): PriceRow => ({
  Details_Uid: `T${counter}1`,
  Date: TodayDate(),
  CreditPrice: '',
  Mrp_Per_Unit: '',
  DiscountPrice: '',
  PackingIn: '',
  SchemeInfo: '',
  StateVolume: '',
  Status: 'Add',
})

export interface PriceRefusal {
  /** To be shown in this order. */
  messages: string[]
  empties: keyof Price
}

const isNumber = (text: string) => /^([+-]?(\d+\.?\d*|\.\d+))?$/.test(ungrouped(text.trim()))

/** By whole rupees. Without both figures there is nothing to compare. */
const isAboveMrp = (discount: string, mrp: string) =>
  !!mrp.trim() && Math.trunc(asNumber(discount)) > Math.trunc(asNumber(mrp))

/** The first objection to a price that the user confirms. */
export function priceRefusal(price: Price): PriceRefusal | undefined {
  const refusal = (empties: keyof Price, ...messages: string[]) => ({ empties, messages })

  function figure(member: keyof Price, name: string, ...afterNoNumber: string[]) {
    if (!isNumber(price[member])) return refusal(member, `Only numeric value for ${name}`, ...afterNoNumber)
    if (asNumber(price[member]) < 0) return refusal(member, `Value Must Be Possitive For ${name}`)
  }

  return [
    !price.PackingIn && refusal('PackingIn', NO_PACKING_UNIT),
    figure('CreditPrice', 'Credit Price'),
    !price.Mrp_Per_Unit.trim() && refusal('Mrp_Per_Unit', NO_MRP),
    figure('Mrp_Per_Unit', 'MRP/Unit', NO_MRP),
    figure('DiscountPrice', 'Discount Price'),
    isAboveMrp(price.DiscountPrice, price.Mrp_Per_Unit) &&
      refusal('DiscountPrice', 'MRP Should Be Greater Than Discount'),
    figure('StateVolume', 'State Volume'),
  ].find((found) => !!found)
}

/** What the form for a new brand says to its discount. Only one that is too high can't stay. */
export function discountObjection(discount: string, mrp: string) {
  if (discount && !mrp) return { message: 'Please Select MRP First', stays: true }
  if (isAboveMrp(discount, mrp)) return { message: 'Discount should be less than the MRP', stays: false }
}
