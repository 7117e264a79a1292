import { openDialog } from '@/ui/dialogs/dialogs'
import { putLine } from '../cart'
import AddToCartDialog from './AddToCartDialog.vue'
import type { IBCartLine, IBOrder } from './contract'

export const editLine = async (order: IBOrder, line: IBCartLine) =>
  putLine(order.Cart, line, await openDialog(AddToCartDialog, { line, currency: order }))
