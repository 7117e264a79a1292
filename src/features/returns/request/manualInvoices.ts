import type { RecordCheck } from '@/ui/forms/description'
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

/** Under which a line's number is marked. */
export const numberMarkOf = (index: number) => `Invoice_Number ${index}`

export const numberChecks = (invoices: readonly InvoiceRow[]): RecordCheck<readonly InvoiceRow[]>[] =>
  invoices.map((_, index) => ({
    path: numberMarkOf(index),
    problem: (present) =>
      isInvoiceNumber(present[index]?.Invoice_Number ?? '')
        ? undefined
        : 'Invoice Number must be 10 characters long',
  }))

/** A typed number may stand in the list already. */
export const isRepeat = (invoices: readonly InvoiceRow[], index: number) =>
  invoices.findIndex(({ Invoice_Number }) => Invoice_Number === invoices[index]!.Invoice_Number) < index
