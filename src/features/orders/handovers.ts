import { handover } from '@/core/handover'
import type { Route } from '@/core/route'
import { Draft } from '@/core/service'
import type { NewOrderCartLine } from './newOrder/contract'
import type { NewIBOrder } from './ibOrder/contract'
import type { Cart, NewOrder } from './salesOrder/cart'

/** It names its customer, so that a step back through the history never shows it under another's name. */
export const orderCart = handover<{
  Customer_Code: string
  Customer_Name: string
  Cart: NewOrderCartLine[]
}>()

/**
 * The IB/EX order that is being made. Both of its screens work on this one record, so that its currency,
 * lines and terms are there on the way back as on the way forth.
 */
export const ibOrderCart = handover<NewIBOrder>()

/** Of the domestic or IB/EX order that is being made. It lasts from the empty cart to the summary's success. */
export const orderDraft = new Draft()

/** The second-generation order's cart. Its product and quantity screens work on this one record. */
export const tsOrderCart = handover<Cart>()
export const TSOrderSummaryModel = handover<NewOrder>()

/** From where a stored second-generation order was opened. Its summary takes it, and returns to `list`. */
export const selectedSoTab = handover<{ tab: string; CustomerName: string; list: Route }>()
