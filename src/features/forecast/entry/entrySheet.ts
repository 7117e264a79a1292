// What is entered in the product entry and in the SKU entry.
import type { Rows, Sheet } from '@/core/entered'
import { quantityText } from '../figures'
import type { Entry, Quantity } from './entries'

export interface EnteredLines<Field extends string> {
  entries: Entry<Field>[]
}

export const quantityRows = <Field extends string>(caseSize?: number): Rows<Quantity<Field>> => ({
  nameOf: ({ field }) => field,
  captionOf: ({ label }) => label,
  fields: {
    entered: {
      sent: ({ entered }) => entered.amount,
      text: ({ entered }) => quantityText(entered.amount, caseSize),
    },
  },
})

/** Without any quantity a product or SKU isn't planned. */
export const entrySheet = <Field extends string>(): Sheet<EnteredLines<Field>> => ({
  lists: {
    entries: () => ({
      nameOf: ({ code }) => code,
      captionOf: ({ name }) => name,
      isWhole: true,
      lists: { quantities: ({ caseSize }) => quantityRows(caseSize) },
    }),
  },
})
