import type { InvoiceRow } from '../contract'

export type ManualInvoice = InvoiceRow & { Invoice_Amount: string }

export const getManualInvoiceObject = (): ManualInvoice => ({
  Invoice_Number: '',
  Invoice_Date: '',
  Invoice_Amount: '',
  Status_Code: '',
  Status_Remark: '',
  Manual_Flag: 1,
})

/** Blanks count, but can't be all of it. */
export const isInvoiceNumber = (typed: string) => typed.length === 10 && !!typed.trim()
