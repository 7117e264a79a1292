import { userData, userLevel, userScope } from '@/core/user'
import type { DiscountRequest, DrillDownFields } from '../contract'
import type { Query } from '../query'

export interface DiscountQuery extends Query {
  Provisional_Level: string
}

/** The highest that the user may see first. */
export function provisionalLevels(): [string, ...string[]] {
  const level = userLevel()
  if (level === 'Region' || level === 'Territory') return ['Zone', 'Region']
  return level === 'Zone' ? ['VP', 'Zone', 'Region'] : ['Organisation', 'VP', 'Zone', 'Region']
}

function drillDownFields({ types, path }: Query) {
  const entered = [{ Title: types[0], Code: 'NA' }, ...path]
  return Object.fromEntries(
    [0, 1, 2, 3].flatMap((level) => [
      [`DrillDown_Type${level + 1}`, types[level] ?? ''],
      [`DrillDown_Value${level + 1}`, entered[level]?.Title ?? ''],
      [`DrillDown_Code${level + 1}`, entered[level]?.Code ?? ''],
    ]),
  ) as DrillDownFields
}

export function discountRequest(query: DiscountQuery): DiscountRequest {
  const { LOB, Zone, Region, Territory } = userScope()
  const { Employee_Code, Role, Employee_Level } = userData.value
  const level = userLevel()
  return {
    LOB,
    Zone_Code: level === 'Zone' ? Zone : 'NA',
    State_Code: 'NA',
    Region_Code: level === 'Region' ? Region : 'NA',
    Territory_Code: level === 'Territory' || level === 'Depot' ? Territory : 'NA',
    Customer_Code: 'NA',
    Product_Code: 'NA',
    View_Type: 'CUSTOMER',
    Cat_Type: 'SVP',
    Value_Type: 'QTY',
    Product_Category: query.category.key,
    Provisional_Level: query.Provisional_Level,
    Discount_Type: 'All',
    FY: query.FY,
    From: query.From,
    To: query.To,
    ...drillDownFields(query),
    Employee_Code,
    Employee_Role: Role,
    Employee_Level,
  }
}
