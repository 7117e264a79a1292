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

/** A typed number may stand in the list already. */
export const isRepeat = (invoices: readonly InvoiceRow[], index: number) =>
  invoices.findIndex(({ Invoice_Number }) => Invoice_Number === invoices[index]!.Invoice_Number) < index
