import type { Figure } from '@/core/money'
import type { ServiceReply } from '@/core/service'
import type { TableFile } from '@/features/drilldown/contract'

/** Lists of codes are joined by commas; "NA" is no restriction. */
export interface LiquidityReportRequest {
  EmployeeCode: string
  EmployeeRole: string
  /** The type that is listed. */
  SelectFilterParam1: string
  /** The type of the row that was opened. */
  SelectFilterParam2: string
  SelectFilterParam3: string
  SelectFilterParam4: string
  /** The code of the row that was opened. */
  DrillDownCode: string
  ProductCategoryFilter: string
  LOB: string
  ZoneFilter: string
  RegionFilter: string
  TerritoryFilter: string
  FY: string
  Year: string
  FromMonth: number
  ToMonth: number
  PageSize: number
  PageNo: number
  ReportSelection: string
}

/** By the measure's title. Values are rupees. */
export type MeasureValues = Record<string, { Value: Figure | null } | undefined>

export interface LiquidityReportPayload {
  Total: MeasureValues
  Data: { Title: string; Code: string; Value_Data: MeasureValues }[]
}

export interface LiquidityReportService {
  'LiquidityTracking/GetLiquidityReport': {
    kind: 'read'
    request: LiquidityReportRequest
    reply: ServiceReply<LiquidityReportPayload>
  }
  'LiquidityTracking/GetLTReport': {
    kind: 'read'
    request: LiquidityReportRequest
    reply: ServiceReply<LiquidityReportPayload>
  }
  'LiquidityTracking/GetLiquidityReport_Excel': {
    kind: 'read'
    request: LiquidityReportRequest & TableFile
    reply: ServiceReply<string | { URL: string }>
  }
  'LiquidityTracking/DownloadLiquidityReportWebExcel': {
    kind: 'read'
    request: LiquidityReportRequest
    reply: ServiceReply<{ URL: string }> & { StatusCode: number }
  }
}
