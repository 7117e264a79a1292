// Who may do what with a tracking month.
import { monthText } from '@/core/dates'
import { placeName } from '@/core/user'
import type { EnforcerReply } from '@/features/collection/contract'
import type { RoleEntry } from '@/planning/acting'
import type { Child } from '@/planning/decisions'
import { NUMBERED_VERDICTS, overallVerdict, reasonOf, verdictOfCode } from '@/planning/verdicts'
import type {
  LocationApprovalRow,
  TrackedItem,
  TrackingMonth,
  TrackingType,
  ViewedLocation,
} from './contract'

const CHANGEABLE_AT: Record<string, string[] | undefined> = { TI: ['', '0'], RSM: ['', '0', '1'] }

export const SUBMITTED_ALREADY = 'This stock is submitted already.'

export const countsStock = (role: string) => Object.hasOwn(CHANGEABLE_AT, role)

/** Whether the month's stocks may be changed. */
export const isEnabled = (role: string, status: string) => !!CHANGEABLE_AT[role]?.includes(String(status))

/** For who may not change them. */
export const closedText = (role: string) =>
  countsStock(role)
    ? 'This stock is submitted, and can no longer be changed.'
    : 'The stock of a territory is entered by its TI or his RSM.'

/** No-stock and submit end with the month's submit, for its manager too. */
export const maySubmit = (role: string, status: string) => isEnabled(role, status) && String(status) !== '1'

/** How a location's page opens one of its products. */
export const viewTypeOf = (role: string, status: string) =>
  status !== '' && isEnabled(role, status) ? 'edit' : 'view'

export const entryButtonOf = (viewType: string) =>
  viewType === 'view' ? 'OK' : viewType === 'edit' ? 'Update' : 'Save'

export const approvalRightsOf = (role: string, status: string) => ({
  maySave: role === 'RSM' && ['0', '1'].includes(String(status)),
  maySubmit: role === 'RSM' && String(status) === '1',
})

/** Of Save and Submit, for whoever lacks the right. */
export const whyNoSave = (role: string) =>
  role === 'RSM' ? SUBMITTED_ALREADY : 'The RSM decides on the stock of his territories.'

/** Nobody's stock is missing until the service says so. */
export const hasSent = ({ Is_Submitted }: Pick<LocationApprovalRow, 'Is_Submitted'>) => Is_Submitted ?? true

export function whyNoSubmit(children: readonly Child<unknown>[]) {
  const awaited = children.filter(({ isSubmitted }) => !isSubmitted).map(({ name }) => name)
  if (!awaited.length) return "This stock can't be submitted yet."
  return `The stock can be submitted once every territory has sent its own.\n\nStill missing: ${awaited.join(', ')}`
}

/** A row that wasn't pressed keeps its own code: "0" and "1" are both undecided. */
export const statusOf = (child: Child<LocationApprovalRow>) =>
  child.isTouched ? String(NUMBERED_VERDICTS[overallVerdict(child)]) : child.row.Status

export const viewedLocationOf = (child: Child<LocationApprovalRow>): ViewedLocation => ({
  Code: child.code,
  Name: child.name,
  Overall_Status: statusOf(child),
})

export const decisionOf = ({ Location_Code, Location_Name, Status, Reject_Reason }: LocationApprovalRow) => ({
  code: Location_Code,
  name: Location_Name || placeName(Location_Code),
  verdicts: [verdictOfCode(Status)],
  reason: Reject_Reason ?? '',
})

export const planOf = ({ Status, Reject_Reason }: LocationApprovalRow) => ({ Status, Reject_Reason })

export const locationInformationOf = (children: Child<LocationApprovalRow>[]) =>
  children.map((child) => ({
    Location_Code: child.code,
    Location_Status: statusOf(child),
    Reject_Reason: reasonOf(child),
    Request_Code: child.row.Request_Code,
  }))

/** Of the pair DS and Sales_Display, in either order, the latter. */
export function displayRoleOf(roles: RoleEntry[]) {
  if (roles.length !== 2) return undefined
  return roles.find(
    ({ Role }, index) => Role.includes('Sales_Display') && roles[1 - index]!.Role.includes('DS'),
  )
}

export const isBlocking = ({ Status, Msg_Type }: EnforcerReply) =>
  Number(Status) === 2 && Number(Msg_Type) === 4

export const currentMonth = (today = new Date()): TrackingMonth => ({
  Month: String(today.getMonth() + 1),
  Year: String(today.getFullYear()),
})

export const monthCaption = ({ Month, Year }: TrackingMonth) => monthText(Month, Year)

export const trackingTypeOf = (handedOver: string): TrackingType =>
  handedOver === 'Product' ? 'Product' : 'Customer'

export const trackedItem = (Tracking_Type: TrackingType, code: string): TrackedItem => ({
  Tracking_Type,
  Customer_Code: Tracking_Type === 'Customer' ? code : 'NA',
  Product_Code: Tracking_Type === 'Product' ? code : 'NA',
})
