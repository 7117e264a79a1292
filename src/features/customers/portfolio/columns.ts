import { formatAmount, formatNumber, type Figure } from '@/core/money'
import type { Column } from '@/ui/lists/column'
import type { InvoiceLineRow, InvoiceRow, OverdueRow, PaymentRow, StatementRow } from '../contract'

const amount = (total: Figure): Column<{ Amount: Figure }> => ({
  key: 'Amount',
  title: 'Amount (₹)',
  text: ({ Amount }) => formatAmount(Amount),
  isFigure: true,
  total: formatAmount(total),
})

export const overdueColumns = (total: Figure): Column<OverdueRow>[] => [
  { key: 'Invoice_Number', title: 'Invoice', total: 'Total' },
  { key: 'Due_Date', title: 'Due' },
  amount(total),
]

export const paymentColumns = (total: Figure): Column<PaymentRow>[] => [
  { key: 'Payment_Date', title: 'Date', total: 'Total' },
  {
    key: 'Mode',
    title: 'Payment',
    text: ({ Mode, Payment_Number }) => [Mode, Payment_Number].filter(Boolean).join(' '),
  },
  amount(total),
]

export const invoiceColumns = (total: Figure): Column<InvoiceRow>[] => [
  { key: 'Invoice_Number', title: 'Invoice', total: 'Total' },
  { key: 'Invoice_Date', title: 'Date' },
  amount(total),
]

export const invoiceLineColumns = (total: Figure): Column<InvoiceLineRow>[] => [
  { key: 'Material_Name', title: 'Product', total: 'Total' },
  { key: 'Qty', title: 'kg / L', text: ({ Qty }) => formatNumber(Qty), isFigure: true },
  amount(total),
]

export const statementColumns: Column<StatementRow>[] = [
  { key: 'Period', title: 'Period' },
  { key: 'Status', title: 'Status' },
]
