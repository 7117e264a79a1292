// The rules of the three screens on which a plan's amounts are typed.
import { readNumber } from '@/core/money'
import type { NumberRule } from '@/ui/fields/numberRule'
import type { AgeingSlab, AreaRequest, CollectionPlanRecord, TypedPlan } from '../contract'
import { balanceOf, tickedOf, twoDecimals, type Unit } from '../slabs'

export const entryRule = ({
  overdueAging,
  overdueAmt,
}: Pick<AgeingSlab, 'overdueAging' | 'overdueAmt'>): NumberRule => ({
  least: { value: 0, message: 'Enter Positive Value.' },
  notANumber: { message: 'Please Enter Numbers Only.', keepsDecimals: true },
  decimals: 2,
  cuts: true,
  warnsAbove:
    overdueAging === '0-30'
      ? undefined
      : {
          value: readNumber(overdueAmt),
          message: 'Entered value should not be more than overdue amount !!!',
        },
})

export const UPDATE_RULE: NumberRule = { notANumber: { fallback: '0', keepsDecimals: true } }

export const VIEW_RULE: NumberRule = {
  least: { value: 0, message: 'Enter Possitive Value', fallback: '0' },
  notANumber: { message: 'Value must be Number', fallback: '0', keepsDecimals: true },
  tellsBoth: true,
}

/** Crores come with more decimals than the columns beside them show. What was typed is a text, and stays. */
export const entryTextOf = ({ collectionPlan }: Pick<AgeingSlab, 'collectionPlan'>, unit: Unit) =>
  unit === 'Cr' && typeof collectionPlan === 'number'
    ? twoDecimals(collectionPlan)
    : String(collectionPlan ?? '')

export const enteredIn = ({ collectionPlan, custInfo }: AgeingSlab) => [
  String(collectionPlan ?? ''),
  tickedOf(custInfo).map(({ Customer_Code }) => Customer_Code),
]

const TITLE_PREFIXES: Record<string, string | undefined> = {
  TI: 'Territory: ',
  RSM: 'Region: ',
  DS: 'Division: ',
}

export const titleOf = (screen: string, name: string) => (TITLE_PREFIXES[screen] ?? '') + name

export const displayLOB = ({ lobArr }: CollectionPlanRecord) => lobArr.map(({ lob }) => lob).join('+')

export const saveRequestOf = (
  record: CollectionPlanRecord,
  { empCode, empRole, areaCode }: AreaRequest,
): TypedPlan => ({
  Request_Code: '',
  Employee_Code: empCode,
  Employee_Role: empRole,
  Save_Type: 'SAVE',
  Location_Code: areaCode,
  Location_Name: '',
  DSO_Days: record.dso,
  Month: record.currMonth,
  Collection_Target: '',
  Total_OverDue: '',
  Total_Collection_Plan: '',
  Total_Incentive_OutCome: '',
  Approval_Level: '',
  Overall_Status: '',
  OverDue_Information: record.overDueInformation.map((slab) => ({
    OverDue_Aging: slab.overdueAging,
    OverDue_Amount: slab.overdueAmt,
    Collection_Plan: slab.collectionPlan,
    Balance_OverDue: balanceOf(slab),
    IS_Customer_Selected: tickedOf(slab.custInfo).length > 0,
    custInfo: tickedOf(slab.custInfo),
  })),
})
