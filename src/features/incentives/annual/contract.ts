import type { FinancialYear } from '@/core/dates'
import type { Figure } from '@/core/money'
import type { Read } from '@/core/service'

/** Calendar month numbers within one financial year. */
export interface Period {
  From: Figure
  To: Figure
  Selected_Financial_Year: FinancialYear
}

export interface AnnualIncentiveRequest extends Period {
  Employee_Code: string
  Employee_Role: string
  Location_Type: 'All' | 'Zone' | 'Region' | 'Territory'
  Location_Code: string
}

/** In days. */
export interface DsoMonth {
  Month: string
  Actual: Figure
}

export interface DsoReply {
  DSO_Data: DsoMonth[]
  Overall_Lfy_Dso: Figure
  Overall_Target_Dso: Figure
}

export interface Progress {
  Actual: Figure
  Target: Figure
  Percentage: Figure
}

/** What each of the three parts asks for, and the rupees that it then pays. */
export interface Goal {
  Goal: string
  Earn_Point: Figure
  Earn_Point_Value: Figure
  Acre: Figure
  Acre_Value: Figure
  /** Days below last year's DSO. */
  Reduced_DSO: Figure
  Reduced_DSO_Value: Figure
}

export interface Slab {
  /** The points, acres or days at which it begins. */
  Achieved_Point: Figure
  Incentive: Figure
  /** Rupees for each further one. */
  Additional_Point: Figure
}

export type SlabInformation = Record<'BRENVIK' | 'PAD' | 'DSO', Slab[]>

/** The slabs alone are sure to come. Each of the others has a block of its own on the screen. */
export interface GoalList {
  Slab_Information: SlabInformation
  Location_Name?: string | null
  Location_Code?: string | null
  /** The period's last month, which `MTD` is of. */
  Month?: string | null
  Points?: { MTD?: Progress | null; Overall?: Progress | null } | null
  /** In acres. */
  PAD?: { MTD?: Progress | null; Overall?: Progress | null } | null
  DSO?: { Actual: Figure; Target: Figure } | null
  /** The lowest first. */
  Goal_List?: Goal[] | null
}

export interface MyEarningRequest extends Period {
  Employee_Code: string
  LOB: string
  Product_Category: string
  Product: string
  Employee_Email?: string
}

export type RoleLevel = 'TI' | 'RSM' | 'ZM'

export interface TeamEarningRequest extends MyEarningRequest {
  Zone_Code: string
  State_Code: string
  Region_Code: string
  Territory_Code: string
  Employee_Role: string
  Filter_Role: RoleLevel
}

export interface PointsRow {
  Name: string
  EarnedPoint: Figure
  TargetPoint: Figure
  AchievedPercentage?: Figure | null
}

export interface ProductRow extends PointsRow {
  /** Rupees. */
  NetSaleValue: Figure
  PointsPerLac: Figure
  ProductCategory?: string | null
}

export interface MonthRow extends PointsRow {
  Product: ProductRow[]
}

export interface MonthHierarchy {
  Month: MonthRow[]
  /** Each product over the whole period. */
  MonthTotal: ProductRow[]
}

export type EmployeeRow = PointsRow & MonthHierarchy

export interface ProductRate {
  Product: string
  PointsPerLac: Figure
  /** The product's margin band. */
  GPL: string
}

export interface Earning {
  MonthHierarchy: MonthHierarchy
  ProductVicePoint: ProductRate[]
  /** Without it a category is known by its code. */
  Categories?: { PC_Code: string; PC_Name: string }[] | null
}

/** The products of the whole period may also stand beside the months. */
export interface TeamEarningTotal extends Earning {
  MonthTotal?: ProductRow[] | null
}

export interface AnnualIncentiveService {
  'AnnualIncentive/getLYDSOData': Read<AnnualIncentiveRequest, DsoReply>
  'AnnualIncentive/getGoalList': Read<AnnualIncentiveRequest, GoalList>
  'AnnualIncentive/getMyEarning': Read<MyEarningRequest, Earning>
  /** Every month and product with nothing earned yet: the screen adds the members to it. */
  'AnnualIncentive/getTeamEarningTotal': Read<TeamEarningRequest, TeamEarningTotal>
  'AnnualIncentive/getTeamEarning': Read<TeamEarningRequest, EmployeeRow[]>
  'AnnualIncentive/downloadFileMyEarning': Read<MyEarningRequest, { URL: string }>
  'AnnualIncentive/downloadFileTeamEarning': Read<TeamEarningRequest, { URL: string }>
}
