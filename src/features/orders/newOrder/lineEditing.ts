import { openDialog } from '@/ui/dialogs/dialogs'
import { lineFor, putLine } from '../cart'
import { blankLine } from './cart'
import type { NewOrderCartLine, NewOrderProductRow } from './contract'
import LineDialog from './LineDialog.vue'

export const editLine = async (cart: NewOrderCartLine[], line: NewOrderCartLine) =>
  putLine(cart, line, await openDialog(LineDialog, { line }))

export const orderProduct = (cart: NewOrderCartLine[], product: NewOrderProductRow) =>
  editLine(cart, lineFor(cart, product) ?? blankLine(product))
