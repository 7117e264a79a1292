import { placeName } from '@/core/user'
import { DispatchFilter, zoneToTerritory } from '@/filters/DispatchFilter'
import { useHighlightedRows } from '@/ui/colours/colouredRows'
import type { ApprovalDetail, ApprovalView } from '../../approval/contract'
import { approvalFlow } from '../../approval/flow'
import { MEASURES, isOverall } from '../../approval/menus'
import { fromUser } from '../../approval/requests'
import { AT_OPENED_LOCATION } from '../../approval/rights'
import type { ViewMenu } from '../../grid/view'
import { ForecastApproval, ForecastSummary } from '../../routes'
import { FIXED_EDGES } from '../figures'
import type { FirstApproval } from '../contract'
import * as ForecastDao from '../ForecastDao'
import { userRoleModel } from '../handovers'
import { COMPARISONS, LEVELS, START_VIEW, levelsAndUnits } from '../menus'

const VIEWS: ViewMenu<ApprovalView> = {
  id: 'defaultTypeId',
  label: 'View',
  choices: [
    { text: 'INDIVIDUAL', is: { View_Type: 'DEFAULT' }, brings: () => ({ Achieve_Growth: 'ACHIEVE' }) },
    { text: 'OVERALL', is: { View_Type: 'OVERALL' }, brings: () => ({ Value_Type: 'QUANTITY' }) },
  ],
}

/** In the later version's names, under which both are shown. */
function detailOf(page: FirstApproval): ApprovalDetail {
  const { Data, Location_Info, Overall_Materials, ...rest } = page
  return {
    ...rest,
    NMonth: page.Current_Month,
    Material_Detail: Data.map(({ Comment, ...row }) => ({
      ...row,
      Location_Name: row.Location_Name || placeName(row.Location_Code),
      NOverall_Status: row.Overall_Status,
      Reject_Reason: Comment ?? '',
    })),
    Location_Info: Location_Info.map(({ Location_Status, Location_Comment, ...info }) => ({
      ...info,
      Overall_Status: Location_Status,
      Reject_Reason: Location_Comment ?? '',
    })),
    Overall_Materials: Overall_Materials ?? Data.flatMap((row) => row.Location_Wise_Materials),
  }
}

export const flow = approvalFlow({
  route: ForecastApproval,
  title: 'Forecast Approval',
  task: {
    get value() {
      const {
        userRole = '',
        userLocation_Type = '',
        userLocation_Code,
        Current_Month = '',
        Current_Year = '',
      } = userRoleModel.value ?? {}
      if (!userLocation_Code) return undefined
      const place = { Location_Type: userLocation_Type, Location_Code: userLocation_Code }
      return { Employee_Role: userRole, ...place, Month: Current_Month, Year: Current_Year }
    },
  },
  summary: ForecastSummary,

  firstView: { ...START_VIEW, View_Type: 'DEFAULT', Value_Type: 'QUANTITY', Month_Type: 'N' },
  menusOf: (view) => [
    VIEWS,
    isOverall(view) ? COMPARISONS : MEASURES,
    ...(view.Value_Type === 'VALUE' ? [LEVELS] : levelsAndUnits(view)),
  ],
  filter: () => ({ ...DispatchFilter(), ...zoneToTerritory() }),
  edges: FIXED_EDGES,
  useRows: useHighlightedRows,
  nothingTicked: 'select any Product',
  rights: AT_OPENED_LOCATION,

  read: async ({ Month_Type: _, ...request }) =>
    detailOf(await ForecastDao.getForecastApprovalData(fromUser(request))),
  download: ({ Month_Type: _, ...request }) => ForecastDao.downloadFileApproval(fromUser(request)),
  save: ({ Employee_Code, Location_Type, Role, Month, Year, Location_Detail }, shown) =>
    ForecastDao.getApprovalSave({
      Employee_Code,
      Location_Type,
      Location_Code: shown.Employee_Parent_Location_Code,
      Emp_Role: Role,
      Month,
      Year,
      Locations: Location_Detail.map(({ Reject_Reason, ...row }) => ({
        ...row,
        RejectReason: Reject_Reason,
      })),
    }),
  submit: ({ Employee_Role: _, ...request }) => ForecastDao.getApprovalSubmit(request),
})
