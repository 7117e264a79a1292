import { currentMonth, type FinancialYear } from '@/core/dates'
import { ArrayToCommaSep } from '@/core/lists'
import { userData, userLevel, userScope } from '@/core/user'
import { monthsOfYear } from '@/filters/fields'
import { areaText, periodText } from '@/filters/scope'
import type { AnnualIncentiveRequest, MyEarningRequest, Period, TeamEarningRequest } from './contract'
import { firstRoleLevel } from './levels'

/** The whole of the last year, or this one up to the present month. */
const periodOf = (year: FinancialYear): Period => ({
  From: 4,
  To: year === 'LFY' ? 3 : currentMonth(),
  Selected_Financial_Year: year,
})

export const monthsText = ({ From, To, Selected_Financial_Year }: Period) =>
  periodText(From, To, monthsOfYear(Selected_Financial_Year))

export const earningScope = (request: MyEarningRequest | TeamEarningRequest) => ({
  period: monthsText(request),
  area: areaText({
    LOB: request.LOB,
    productCategory: request.Product_Category,
    products: request.Product,
    ...('Zone_Code' in request && {
      Zone: request.Zone_Code,
      State: request.State_Code,
      Region: request.Region_Code,
      Territory: request.Territory_Code,
    }),
  }),
  unit: 'Points',
})

function ownLocation(): Pick<AnnualIncentiveRequest, 'Location_Type' | 'Location_Code'> {
  const own = userLevel()
  const level = own === 'Depot' ? 'Territory' : own
  if (level === 'All') return { Location_Type: 'All', Location_Code: 'NA' }
  if (!level || level === 'State') return { Location_Type: 'Territory', Location_Code: 'NA' }
  return { Location_Type: level, Location_Code: userScope()[level] }
}

export const annualIncentiveRequest = (year: FinancialYear): AnnualIncentiveRequest => ({
  Employee_Code: userData.value.Employee_Code,
  Employee_Role: userData.value.Role,
  ...ownLocation(),
  ...periodOf(year),
})

const ownLines = () =>
  ArrayToCommaSep(
    userData.value.LOB.filter(({ Id }) => Id !== 'NA'),
    'Id',
    'NA',
  )

/** Always with this year's months: the PAD history puts the last year's in their place by itself. */
export function padHistoryRequest() {
  const { Location_Type, Location_Code } = ownLocation()
  const codesAt = (level: typeof Location_Type) => (level === Location_Type ? Location_Code : 'NA')
  return {
    Employee_Code: userData.value.Employee_Code,
    LOB: ownLines(),
    Zone_Code: codesAt('Zone'),
    Region_Code: codesAt('Region'),
    State_Code: 'NA',
    Territory_Code: codesAt('Territory'),
    Product_Category: 'NA',
    Product: 'NA',
    Crop: 'NA',
    Initiative_Name: 'NA',
    From: 4,
    To: currentMonth(),
    Pad_From: 4,
    Pad_To: currentMonth(),
  }
}

export const myEarningRequest = (year: FinancialYear): MyEarningRequest => ({
  Employee_Code: userData.value.Employee_Code,
  LOB: ownLines(),
  Product_Category: 'NA',
  Product: 'NA',
  ...periodOf(year),
})

export const teamEarningRequest = (year: FinancialYear): TeamEarningRequest => ({
  ...myEarningRequest(year),
  Zone_Code: 'NA',
  State_Code: 'NA',
  Region_Code: 'NA',
  Territory_Code: 'NA',
  Employee_Role: userData.value.Role,
  Filter_Role: firstRoleLevel(),
})
