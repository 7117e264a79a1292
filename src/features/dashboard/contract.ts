import type { Figure } from '@/core/money'
import type { ServiceReply } from '@/core/service'
import type { LocationScope } from '@/core/user'

export interface DashboardRequest extends LocationScope {
  Employee_Role: string
}

/** Scaled and rounded by the service. The "Forecast" members hold last year's sales. */
export interface DashboardFigures {
  Main_Sales_AOPB_Pct: Figure
  Main_Sales_AOPB_Amt: Figure
  Main_Sales_Actual_Amt: Figure
  Main_Sales_Forecast_Pct: Figure
  Main_Sales_Forecast_Amt: Figure
  Main_Returns_Pct: Figure
  Main_Returns_Target_Amt: Figure
  Main_Returns_Actual_Amt: Figure
  Main_Collections_Pct: Figure
  Main_Collections_Target_Amt: Figure
  Main_Collections_Actual_Amt: Figure
  Main_NewCustomer_Pct: Figure
  Main_NewCustomer_Target_Amt: Figure
  Main_NewCustomer_Actual_Amt: Figure
  Main_DSO_Amt: Figure
  Main_Dues_Pct: Figure
  Main_Dues_OS_Amt: Figure
  Main_Dues_OD_Amt: Figure
}

export interface DashboardPeriod {
  Main?: DashboardFigures | null
  /** The same figures for each line of business. */
  Lines?: (DashboardFigures & { LOB_Name: string })[] | null
}

export interface DashboardRecord {
  /** Names the scale of the amounts. */
  ValueLabel: string
  /** Missing or empty when the request matches nothing. */
  YTD?: DashboardPeriod | null
  MTD?: DashboardPeriod | null
}

export interface DashboardService {
  'Dashboard/GetDashboard': { kind: 'read'; request: DashboardRequest; reply: ServiceReply<DashboardRecord> }
}
