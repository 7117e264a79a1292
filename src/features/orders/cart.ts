// What every cart does with its lines, whatever they hold.
import { toNumber, type Figure } from '@/core/money'
import { getCustomerDetailsByCustomer } from '@/features/customers/CustomerDao'
import { overdueAmountModel } from '@/features/customers/handovers'
import type { CartMark } from './catalogue'
import { typeOf, type KindedLine } from './lineKinds'

interface OfProduct {
  Material_Code: string
}

/** The customer whom the picker has handed over, if he is the one with this code. A reload loses him. */
export const pickedCustomer = (code: string) =>
  overdueAmountModel.value?.Customer_Code === code ? overdueAmountModel.value : undefined

/** What the picker has told of a customer, or else the device. */
export async function knownCustomer(code: string) {
  const known = pickedCustomer(code) ?? (await getCustomerDetailsByCustomer(code))
  return { name: known?.Customer_Name ?? `Customer ${code}`, overdue: toNumber(known?.Customer_OD) }
}

/** Ordering a product again opens the line that it has. */
export const lineFor = <Line extends OfProduct>(cart: readonly Line[], { Material_Code }: OfProduct) =>
  cart.find((line) => line.Material_Code === Material_Code)

export const withoutProduct = <Line extends OfProduct>(cart: readonly Line[], { Material_Code }: OfProduct) =>
  cart.filter((line) => line.Material_Code !== Material_Code)

/** Puts what a dialog has confirmed in the place of the line that it was opened on; a new line goes last. */
export function putLine<Line>(cart: Line[], line: Line, confirmed: Line | undefined) {
  if (!confirmed) return
  const place = cart.indexOf(line)
  cart[place < 0 ? cart.length : place] = confirmed
}

export function markIn<Quantity extends string>(
  cart: readonly (OfProduct & KindedLine & Record<NoInfer<Quantity>, Figure>)[],
  product: OfProduct,
  quantity: Quantity,
): CartMark | undefined {
  const line = lineFor(cart, product)
  return line && { type: typeOf(line), quantity: line[quantity] }
}
