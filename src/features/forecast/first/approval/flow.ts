import { userData } from '@/core/user'
import { DispatchFilter } from '@/filters/DispatchFilter'
import { useHighlightedRows } from '@/ui/colours/colouredRows'
import type { ApprovalDetail, ApprovalView } from '../../approval/contract'
import type { ApprovalFlow } from '../../approval/flow'
import { alertingOutcomes } from '../../approval/manner'
import { MEASURES, isOverall } from '../../approval/menus'
import { isSet } from '../../figures'
import type { ViewMenu } from '../../grid/view'
import { ForecastApproval, ForecastSummary } from '../../routes'
import { FIXED_EDGES } from '../figures'
import * as ForecastDao from '../ForecastDao'
import { userRoleModel } from '../handovers'
import { START_VIEW, commonMenus } from '../menus'

const VIEWS: ViewMenu<ApprovalView> = {
  id: 'defaultTypeId',
  label: 'View',
  choices: [
    { text: 'INDIVIDUAL', is: { View_Type: 'DEFAULT' }, brings: () => ({ Achieve_Growth: 'ACHIEVE' }) },
    { text: 'OVERALL', is: { View_Type: 'OVERALL' }, brings: () => ({ Value_Type: 'QUANTITY' }) },
  ],
}

const { level, comparison, levelAndUnit } = commonMenus<ApprovalView>()

/** Under it, the rows would go out as decisions on the location that was opened. */
const isOwnLocation = ({ Is_Read_Only }: ApprovalDetail, depth: number) => !depth && !isSet(Is_Read_Only)

export const flow: ApprovalFlow = {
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

  firstView: { ...START_VIEW, View_Type: 'DEFAULT', Value_Type: 'QUANTITY', Month_Type: 'N' },
  months: [],
  menusOf: (view) => [
    VIEWS,
    isOverall(view) ? comparison : MEASURES,
    ...(view.Value_Type === 'VALUE' ? [level] : levelAndUnit(view)),
  ],
  readsAtEveryChoice: true,
  filter: () => DispatchFilter({}, ['territory']),
  edges: FIXED_EDGES,
  useRows: useHighlightedRows,
  nothingTicked: 'select any Product',

  locksRejections: false,
  mayDecide: isOwnLocation,
  maySubmit: (detail, depth, view) => isOwnLocation(detail, depth) && !isOverall(view),
  statusesOf: (row) => [row.NOverall_Status],
  decidedMonthOf: () => 'N',
  needsAllApproved: ({ Allow_Approval }) => Number(Allow_Approval) === 1,

  ownFields: () => ({ Employee_Code: userData.value.Employee_Code }),
  read: ({ Month_Type: _, ...request }) => ForecastDao.getForecastApprovalData(request),
  download: ({ Month_Type: _, ...request }) => ForecastDao.downloadFileApproval(request),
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
  ...alertingOutcomes(ForecastSummary),
}
