import { userData, userScope } from '@/core/user'
import type { LiquidityReportRequest } from '@/features/liquidity/contract'
import type { Query } from '../query'

export function reportRequest({ types, path, category, FY, From, To }: Query): LiquidityReportRequest {
  const { LOB, Zone, Region, Territory } = userScope()
  return {
    EmployeeCode: userData.value.Employee_Code,
    EmployeeRole: userData.value.Role,
    SelectFilterParam1: types[path.length] ?? 'NA',
    SelectFilterParam2: types[path.length - 1] ?? 'NA',
    SelectFilterParam3: 'NA',
    SelectFilterParam4: 'NA',
    DrillDownCode: path.at(-1)?.Code ?? 'NA',
    ProductCategoryFilter: category.key,
    LOB,
    ZoneFilter: Zone,
    RegionFilter: Region,
    TerritoryFilter: Territory,
    FY,
    Year: FY,
    FromMonth: From,
    ToMonth: To,
    PageSize: 0,
    PageNo: 0,
    ReportSelection: 'NA',
  }
}

export const fullReportRequest = (
  query: Query,
  chosen: Record<'lob' | 'Zone' | 'Region' | 'Territory' | 'reportFormat', string>,
): LiquidityReportRequest => ({
  ...reportRequest({ ...query, types: [], path: [] }),
  LOB: chosen.lob,
  ZoneFilter: chosen.Zone.replace('All,', ''),
  RegionFilter: chosen.Region,
  TerritoryFilter: chosen.Territory,
  ReportSelection: chosen.reportFormat,
})
