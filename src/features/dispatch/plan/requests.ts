import { CFYstartDate, fromDateText } from '@/core/dates'
import { userData } from '@/core/user'
import type {
  DispatchRequest,
  PlanDeletion,
  PlannedMaterial,
  PlanRequest,
  PlanSubmission,
  SelectedProductList,
} from '../contract'

/** January to March lie in the year after the one in which the financial year began. */
const yearOf = (month: number) => fromDateText(CFYstartDate()).getFullYear() + Number(month < 4)

export function planRequestOf(handedOver: DispatchRequest): PlanRequest {
  const { LOB, Zone_Code, Territory_Code, Depot_Code, Week, From, To } = handedOver
  const { Product_Code, Product_Category, Conversion } = handedOver
  return {
    LOB,
    Zone_Code,
    Territory_Code,
    Depot_Code,
    Week,
    From,
    To,
    Product_Code,
    Product_Category,
    Conversion,
    Employee_Code: userData.value.Employee_Code,
    Year: yearOf(Number(From)),
  }
}

const changeOf = ({ Employee_Code, Year, From, To, Depot_Code, Week }: PlanRequest) => ({
  Employee_Code,
  Year,
  From,
  To,
  Depot_Code,
  Week,
})

export function deletionOf(request: PlanRequest, Material_List_Info: PlannedMaterial[]): PlanDeletion {
  const { LOB, Zone_Code, Product_Category, Product_Code } = request
  return { ...changeOf(request), LOB, Zone_Code, Product_Category, Product_Code, Material_List_Info }
}

export const submissionOf = (request: PlanRequest, products: SelectedProductList): PlanSubmission => ({
  ...products,
  ...changeOf(request),
  Conversion: request.Conversion,
})

export const whyClosed = ({ Depot_Code }: PlanRequest) =>
  Depot_Code === 'NA' || Depot_Code.includes(',')
    ? 'To change a plan, choose exactly one depot in the calendar.'
    : 'This week is over, so its plan can no longer be changed.'
