import { openDialog } from '@/ui/dialogs'
import { blankLine } from './cart'
import type { NewOrderCartLine, NewOrderProductRow } from './contract'
import LineDialog from './LineDialog.vue'

/** Gives whether the line was confirmed; otherwise the cart is as it was. */
export async function editLine(cart: NewOrderCartLine[], line: NewOrderCartLine) {
  const confirmed = await openDialog(LineDialog, { line })
  if (!confirmed) return false
  const place = cart.indexOf(line)
  cart[place < 0 ? cart.length : place] = confirmed
  return true
}

/** A product has one line: ordering it again opens the line that it has. */
export const orderProduct = (cart: NewOrderCartLine[], product: NewOrderProductRow) =>
  editLine(cart, cart.find((line) => line.Material_Code === product.Material_Code) ?? blankLine(product))
