// What a seller and his manager enter for the SKUs of one plan.
import type { Sheet } from '@/core/entered'
import { formatNumber, toNumber } from '@/core/money'
import type { Unit } from '../contract'
import { UNIT_TEXT } from '../figures'
import { outlookOf } from './figures'
import type { SkuEntry } from './records'

export interface EntryLine extends SkuEntry {
  Material_Name: string
  unit: Unit
}

export const lineOf = (
  { Material_Code, Material_Name, Forecast_Qty, Sales_Outlook }: Omit<EntryLine, 'unit'>,
  unit: Unit,
): EntryLine => ({ Material_Code, Material_Name, Forecast_Qty, Sales_Outlook, unit })

/** A SKU without any quantity was taken out of the plan. */
export const ENTRY_SHEET = {
  lists: {
    skus: () => ({
      nameOf: ({ Material_Code }) => Material_Code,
      captionOf: ({ Material_Name }) => Material_Name,
      isWhole: true,
      fields: {
        Forecast_Qty: {
          caption: 'Forecast Qty',
          sent: ({ Forecast_Qty }) => toNumber(Forecast_Qty) || '',
          text: ({ Forecast_Qty, unit }) => `${formatNumber(toNumber(Forecast_Qty))} ${UNIT_TEXT[unit]}`,
        },
        Sales_Outlook: {
          caption: 'Sales Outlook',
          text: ({ Sales_Outlook }) => outlookOf(Sales_Outlook).text,
        },
      },
    }),
  },
} satisfies Sheet<{ skus: EntryLine[] }>
