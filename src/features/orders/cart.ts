// What every cart does with its lines, whatever they hold.
import type { Figure } from '@/core/money'
import type { CartMark } from './catalogue'
import { typeOf, type KindedLine } from './lineKinds'

interface OfProduct {
  Material_Code: string
}

/** A service may know a stored line's product by its code alone. */
export const nameOf = ({ Material_Name, Material_Code }: OfProduct & { Material_Name?: string | null }) =>
  Material_Name || Material_Code

/** The same of a Sales Order's line. */
export const nameOfStored = (line: { materialName: string | null; materialCode: string }) =>
  line.materialName || line.materialCode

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
