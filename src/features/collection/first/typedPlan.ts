// The rules of the three screens on which a plan's amounts are typed.
import { isGiven, readNumber } from '@/core/money'
import { inOneLine } from '@/core/text'
import {
  corrected,
  cutTo,
  isNumber,
  notBelow,
  passed,
  refused,
  rule,
  together,
  type NumberRule,
} from '@/ui/fields/numberRule'
import type { AgeingSlab, AreaRequest, CollectionPlanRecord, TypedPlan } from '../contract'
import type { PresentPlan } from '../planSheet'
import { balanceOf, tickedOf, twoDecimals, type Unit } from '../slabs'

/** The regional manager may still change a submitted plan, until he submits his region. */
export const takesChanges = ({ record, status }: PresentPlan, role: string) =>
  record.mayPlan !== false && (status < 2 || (status === 2 && role === 'RSM'))

/** In lakhs and crores, what "12.5abc" begins with is 12.5. */
const amountsOnly =
  (message: string, fallback?: string): NumberRule =>
  (text) => {
    if (isNumber(text)) return passed(text)
    const [amount] = /^[+-]?(\d*\.\d+|\d+)/.exec(text) ?? []
    return amount ? corrected(String(Number(amount)), message) : refused(message, fallback)
  }

/** A greater amount is told so, and stays. */
const doubtedAbove =
  (overdue: number): NumberRule =>
  (text) =>
    Number(text) > overdue
      ? { ...corrected(text, 'Entered value should not be more than overdue amount !!!'), isDoubted: true }
      : passed(text)

export const entryRule = ({ overdueAging, overdueAmt }: Pick<AgeingSlab, 'overdueAging' | 'overdueAmt'>) =>
  rule(
    notBelow(0, 'Enter Positive Value.'),
    amountsOnly('Please Enter Numbers Only.'),
    cutTo(2),
    overdueAging === '0-30' ? passed : doubtedAbove(readNumber(overdueAmt)),
  )

export const UPDATE_RULE = amountsOnly('', '0')

export const VIEW_RULE = together(
  notBelow(0, 'Enter Possitive Value', '0'),
  amountsOnly('Value must be Number', '0'),
)

/** Crores come with more decimals than the columns beside them show. What was typed is a text, and stays. */
export const entryTextOf = ({ collectionPlan }: Pick<AgeingSlab, 'collectionPlan'>, unit: Unit) =>
  unit === 'Cr' && typeof collectionPlan === 'number'
    ? twoDecimals(collectionPlan)
    : String(collectionPlan ?? '')

const TITLE_PREFIXES: Record<string, string | undefined> = {
  TI: 'Territory: ',
  RSM: 'Region: ',
  DS: 'Division: ',
}

export const titleOf = (screen: string, name: string) => (TITLE_PREFIXES[screen] ?? '') + name

export const displayLOB = ({ lobArr }: CollectionPlanRecord) => lobArr.map(({ lob }) => lob).join('+')

type Heading = Pick<CollectionPlanRecord, 'currMonth' | 'collectionMonth' | 'collectionYear' | 'dso'>

const monthOf = ({ currMonth, collectionMonth, collectionYear }: Heading) =>
  currMonth || `${collectionMonth} ${collectionYear}`

export const subtitleOf = (record: Heading) =>
  inOneLine(monthOf(record), isGiven(record.dso) && `DSO ${record.dso} days`)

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
  Month: monthOf(record),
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
