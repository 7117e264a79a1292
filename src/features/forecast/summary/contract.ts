import type { Figure } from '@/core/money'
import type { Read } from '@/core/service'
import type { Acting } from '../contract'

export type SummaryRequest = Acting & { Location_Type: string }

export interface TaskRow {
  Loc_Code: string
  Loc_Type: string
  Month: string
  Year: string
  /** Of a completed forecast, who completed it. */
  Pending_With_Emp_Name?: string | null
  Loc_Name?: string | null
  /** 0 new, 1 saved, 2 submitted, 3 completed, 4 sent back. */
  Overall_Status?: Figure | null
  /** Why it was sent back, or what went wrong. */
  Remark?: string | null
}

export interface SummaryRow extends TaskRow {
  Forecast_Month?: string | null
  Created_Date?: string | null
}

export interface SummaryReply {
  MyPending: SummaryRow[]
  InProgress: SummaryRow[]
  Completed: SummaryRow[]
  Error: SummaryRow[]
  /** "1" while a period is reopened. */
  Reopen_Flag: Figure
  Reopen_Month: string
  Reopen_Year: string
  Working_Month: string
  Working_Year: string
}

export interface ForecastSummaryService {
  'ForecastPLanning_atProductLevel/RequestSummary': Read<SummaryRequest, SummaryReply>
}

export interface CreatorRequest {
  Month: string
  Year: string
  Requester: string
  EmpRole: string
  TerritoryCode: string
}

export interface AdhocSummaryService {
  'ForecastPLanning_atProductLevel/RequestSummaryAdhoc': Read<SummaryRequest, SummaryReply>
  'ForecastPLanning_atProductLevel/GetForecastCreator': Read<CreatorRequest, { Requestor: string }[]>
}
