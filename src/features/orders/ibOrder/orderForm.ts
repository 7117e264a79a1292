import { notAfterToday, type Rule } from '@/core/validators'
import type { Choice } from '@/ui/fields/choice'
import type { Section } from '@/ui/forms/description'
import type { NewIBOrder } from './contract'

export type TermChoices = Record<'Freight' | 'Payment_Terms' | 'Shipping_Code' | 'TermsShipment', Choice[]>

const notBlank =
  (message: string): Rule =>
  (value) =>
    String(value).trim() ? undefined : message

/** Purchase orders are numbered like "PO/24-118", so those marks don't count as special. */
const isReference: Rule = (reference) =>
  /^[\w./-]+$/.test(String(reference))
    ? undefined
    : 'Not A Valid Order Reference Number (Must Not Include Spaces Or Any Special Character).'

const NO_REFERENCE = 'Enter Order Reference Number.'

/** In the order in which it is checked. */
export const orderForm = (choices?: TermChoices): Section<NewIBOrder, never>[] => [
  {
    title: 'Purchase Order',
    fields: [
      {
        kind: 'date',
        path: 'PO_Date',
        label: 'PO Date',
        required: 'Enter PO Date',
        rules: [notAfterToday('PO Date cannot be greater than today')],
      },
      {
        kind: 'text',
        path: 'OrderRefNo',
        label: 'Order Reference No',
        keyboard: 'code',
        maxLength: 35,
        required: NO_REFERENCE,
        rules: [notBlank(NO_REFERENCE), isReference],
      },
      {
        kind: 'choice',
        path: 'Freight',
        label: 'Freight',
        choices: choices?.Freight ?? [],
        required: 'Please Select Frieght.',
      },
      {
        kind: 'choice',
        path: 'Payment_Terms',
        label: 'Payment Terms',
        choices: choices?.Payment_Terms ?? [],
        required: 'Please Select Payment Terms.',
      },
      {
        kind: 'choice',
        id: 'IBOS_shippingAddress',
        path: 'Shipping_Code',
        label: 'Shipping Address',
        choices: choices?.Shipping_Code ?? [],
      },
      {
        kind: 'choice',
        path: 'TermsShipment',
        label: 'Terms of Shipment',
        choices: choices?.TermsShipment ?? [],
      },
      { kind: 'date', path: 'Expected_Delivery_Date', label: 'Expected Delivery Date' },
    ],
    checks: [
      {
        path: 'AttachmentArr',
        problem: ({ AttachmentArr }) =>
          AttachmentArr.length ? undefined : 'Attachment Missing (Picture / Image).',
      },
    ],
  },
]
