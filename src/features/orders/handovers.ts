import { handover } from '@/core/handover'
import { Draft } from '@/core/service'
import type { NewOrderCartLine } from './domestic/contract'
import type { NewIBOrder } from './ib/contract'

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

/** Of the order that is being made, of either kind. It lasts from the empty cart to the summary's success. */
export const orderDraft = new Draft()
