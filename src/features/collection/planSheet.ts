// What a seller and his manager enter in one plan, in either version of its screen.
import type { Sheet } from '@/core/entered'
import { formatAmount, readNumber } from '@/core/money'
import type { CollectionPlan, CollectionPlanRecord } from './contract'
import { settledSlab, tickedSum, unitOf } from './slabs'

/** The dues move with the invoices, and are nobody's plan. An amount without an entry counts as 0. */
export const PLAN_SHEET: Sheet<CollectionPlanRecord> = {
  lists: {
    overDueInformation: (plan) => ({
      nameOf: ({ overdueAging }) => overdueAging,
      captionOf: ({ overdueAging }) => `${overdueAging} days`,
      fields: {
        collectionPlan: {
          sent: ({ collectionPlan }) => readNumber(collectionPlan),
          text: ({ collectionPlan }) => formatAmount(readNumber(collectionPlan)),
          sum: ({ custInfo }) => tickedSum(custInfo, unitOf(plan)),
        },
      },
      lists: {
        custInfo: () => ({
          nameOf: ({ Customer_Code }) => Customer_Code,
          captionOf: ({ Customer_Name }) => Customer_Name,
          fields: {
            isSelected: {
              sent: ({ isSelected }) => isSelected || '',
              text: () => 'ticked',
              nothing: 'not ticked',
            },
          },
        }),
      },
      settled: settledSlab,
    }),
  },
}

/** A plan as the service has it now. */
export const presentOf = ({ TerritoryDetailsById: record, OverallStatus }: CollectionPlan) => ({
  record,
  status: Number(OverallStatus),
})

export type PresentPlan = ReturnType<typeof presentOf>

/** For a plan that he can't save. */
export const closedText = ({ status }: PresentPlan) =>
  status < 2
    ? 'This plan takes no changes from you at present.'
    : 'This plan is submitted, and can no longer be changed.'

export const SUBMIT_RULES = {
  sentBackFor: ({ record }: PresentPlan) => record.rejectReason,
  isSubmitted: ({ status }: PresentPlan) => status >= 2,
}
