import { ArrayToCommaSep } from '@/core/lists'
import { userData } from '@/core/user'
import { findLocations } from '@/filters/FilterDao'
import { NUMBERED_VERDICTS, overallVerdict, reasonOf, type Decision } from '@/planning/verdicts'
import type { ForecastTask } from '../handovers'
import type { ApprovalRequest, ApprovalSave, ApprovalSubmit, LocationRow } from './contract'
import { FIRST_VIEW } from './menus'

/** One level of the way down. */
export interface Level {
  request: ApprovalRequest
  /** The level of the location that a submit is for, whatever a filter has put into the request. */
  dividerLocationType: string
}

export const firstLevelOf = (
  { Employee_Role, Location_Type, Location_Code, Month, Year }: ForecastTask,
  view = FIRST_VIEW,
): Level => ({
  request: {
    Employee_Role,
    Location_Type,
    Location_Code,
    Employee_Parent_Location_Code: Location_Code,
    Current_Month: Month,
    Current_Year: Year,
    ...view,
  },
  dividerLocationType: Location_Type,
})

/** Some paths are told who asks. */
export const fromUser = <Request extends object>(request: Request) => ({
  ...request,
  Employee_Code: userData.value.Employee_Code,
})

const BELOW: Record<string, string | undefined> = { AllIndia: 'Zone', Zone: 'Region' }

export const locationTypeOf = (row: LocationRow, { Location_Type }: ApprovalRequest) =>
  row.Location_Type ?? BELOW[Location_Type] ?? 'Territory'

export function levelUnder(row: LocationRow, request: ApprovalRequest): Level {
  const Location_Type = locationTypeOf(row, request)
  const { Location_Code } = row
  return {
    request: { ...request, Location_Type, Location_Code, Employee_Parent_Location_Code: Location_Code },
    dividerLocationType: Location_Type,
  }
}

/** The location of the level above, in the view that is on show. */
export function levelAbove(above: Level, request: ApprovalRequest): Level {
  const { Location_Type, Location_Code, Employee_Parent_Location_Code } = above.request
  return { ...above, request: { ...request, Location_Type, Location_Code, Employee_Parent_Location_Code } }
}

export type Selection = Record<
  'Zone' | 'State' | 'Region' | 'Territory' | 'productCategory' | 'products',
  string
>

/** The lowest level at which the selection leaves out some of the user's places. One that he left open names them all. */
async function narrowedLevel(selection: Selection) {
  for (const level of ['Territory', 'Region', 'State', 'Zone'] as const) {
    const codes = selection[level]
    if (codes !== 'NA' && codes.split(',').length < (await findLocations(level)).length) return level
  }
}

/** Without a restriction it stays at the location on show. A state has no forecast of its own: its regions stand for it. */
export async function filterFieldsOf(selection: Selection, { request, dividerLocationType }: Level) {
  const products = { Product: selection.products, Product_Category: selection.productCategory }
  const level = await narrowedLevel(selection)
  if (!level) {
    const Location_Code = request.Employee_Parent_Location_Code
    return { ...products, Location_Type: dividerLocationType, Location_Code }
  }
  if (level !== 'State') return { ...products, Location_Type: level, Location_Code: selection[level] }
  const regions = await findLocations('Region', 'State', selection.State.split(','))
  return { ...products, Location_Type: 'Region', Location_Code: ArrayToCommaSep(regions, 'R_Id', 'NA') }
}

/** Not all the locations under the one on show have a row. */
export const isNarrowed = ({ Location_Code, Employee_Parent_Location_Code }: ApprovalRequest) =>
  Location_Code !== Employee_Parent_Location_Code

/** What is listed in any view, for the `of` of its list. */
export const areaOf = ({
  Employee_Parent_Location_Code,
  Location_Code,
  Product = 'NA',
  Product_Category = 'NA',
}: ApprovalRequest) => [Employee_Parent_Location_Code, Location_Code, Product, Product_Category]

export const isFiltered = (request: ApprovalRequest) =>
  isNarrowed(request) || [request.Product, request.Product_Category].some((codes) => codes && codes !== 'NA')

export function unfiltered({ request, dividerLocationType }: Level): ApprovalRequest {
  const { Product: _products, Product_Category: _category, ...rest } = request
  return { ...rest, Location_Type: dividerLocationType, Location_Code: request.Employee_Parent_Location_Code }
}

export const saveRecordOf = (request: ApprovalRequest, decisions: readonly Decision[]): ApprovalSave => ({
  Save_Type: 'SAVE',
  Employee_Code: userData.value.Employee_Code,
  Location_Code: request.Location_Code,
  Location_Type: request.Location_Type,
  Role: request.Employee_Role,
  Month: request.Current_Month,
  Year: request.Current_Year,
  Location_Detail: decisions
    .filter(({ code }) => code)
    .map((decision) => ({
      Location_Code: decision.code,
      Overall_Status: NUMBERED_VERDICTS[overallVerdict(decision)],
      Reject_Reason: reasonOf(decision),
    })),
})

export const submitRecordOf = ({ request, dividerLocationType }: Level): ApprovalSubmit => ({
  Employee_Code: userData.value.Employee_Code,
  Location_Type: dividerLocationType,
  Employee_Parent_Location_Code: request.Employee_Parent_Location_Code,
  Employee_Role: request.Employee_Role,
  Month: request.Current_Month,
  Year: request.Current_Year,
})
