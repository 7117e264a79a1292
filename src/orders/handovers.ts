import { handover } from '@/core/handover'
import type { NewOrderCartLine } from './domestic/contract'

/** It names its customer, so that a step back through the history never shows it under another's name. */
export const orderCart = handover<{
  Customer_Code: string
  Customer_Name: string
  Cart: NewOrderCartLine[]
}>()
