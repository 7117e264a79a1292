import type { Slab } from './incentive'
import type { Figure } from '@/core/money'
import type { Optional, Read, ServiceReply } from '@/core/service'

export interface SlabRow {
  Slab_Title: string
  Slab_Name: string
  Slab_Level: string
  Slab_Rate: Figure
}

/** Collections and overdue are in lakhs, incentives in rupees. */
export interface IncentiveFigures {
  Target_Collection: Figure
  Actual_Collection: Figure
  AcheivedPercentage: Figure
  SS_Collection: Figure
  AE_Collection: Figure
  Seed_Collection: Figure
  /** The three add-on collections together. They are a part of the overall collection. */
  AI_Collection: Figure
  OD: Figure
  Collection_Incentive: Figure
  AI_Collection_Incentive: Figure
  ODImpact: Figure
  Total_Incentive: Figure
}

/** The same figure under two names. Not every reply holds both. */
export interface Achievement {
  AcheivedPercentage?: Figure | null
  Acheived_Percentage?: Figure | null
}

/** One month of one employee, with its working. */
export interface MonthIncentive extends Omit<IncentiveFigures, 'AcheivedPercentage'>, Achievement {
  Month: string
  Employee_Name: string
  Region_Territory: string
  Cluster_Name: string
  Cluster_Level: string
  /** The net collection, which chooses the slab. */
  NCV: Figure
  P_Factor: Figure
  P_Factor_impact: Figure
  SlabAndWorkingArr: SlabRow[]
  Collection_Incentive_Calculation: string
  AI_Collection_Incentive_Calculation: string
  Impact_Due_To_OD_Calculation: string
  P_Factor_Calculation: string
  /** These three tell how the overdue has moved. */
  ODColor: string
  ODIcon: string
  Trend: string
  /** 1 for the earnings of a team. */
  Manual: Figure
  Total_Incentive_Calculation_RSM_Text?: string | null
}

export interface MonthlyIncentiveRecord extends MonthIncentive {
  SlabInfo: Slab[]
  OD_Impact_Percentage: Figure
  IsSetGoal: boolean
  /** 1 falling, 2 rising. */
  TrendStatus?: Figure | null
}

/** The last row of a list is the "Total", and has no working. */
export interface MonthRow extends MonthIncentive {
  key: number
  MonthVal: Figure
  Collection_IncentiveVal: Figure
  AI_Collection_IncentiveVal: Figure
  ODImpactVal: Figure
  Total_IncentiveVal: Figure
}

export interface TeamMember extends Optional<Omit<IncentiveFigures, 'AcheivedPercentage'>>, Achievement {
  Employee_Code: string
  Employee_Name: string
  Region_Territory?: string | null
  Total_Incentive: Figure
}

export interface OwnRequest {
  Employee_Code: string
  Role: string
}

/** The months count from this financial year's April as 1: last year's are -11 to 0. */
export interface PeriodRequest extends OwnRequest {
  From: string
  To: string
}

export interface Locations {
  Zone_Code: string
  State_Code: string
  Region_Code: string
  Territory_Code: string
}

export interface TeamRequest extends PeriodRequest, Locations {
  People: string
  Filter_Role: string
}

export interface PeopleRequest extends Locations {
  LOB: string
}

export interface IncentivePerformanceService {
  'IncentivePerformance/findAll': Read<OwnRequest, MonthlyIncentiveRecord>
  'IncentivePerformance/SetIncentiveGoal': {
    kind: 'write'
    request: { Employee_Code: string; Target_Collection: Figure }
    reply: ServiceReply
  }
  'IncentivePerformance/ResetIncentiveGoal': {
    kind: 'write'
    request: OwnRequest
    reply: ServiceReply<MonthlyIncentiveRecord>
  }
  'IncentivePerformance/GetMyPerformance': Read<PeriodRequest, { MyPerformanceArr: MonthRow[] }>
  'IncentivePerformance/GetMemberPerformance': Read<
    TeamRequest & { EmployeeId: string },
    { MyPerformanceArr: MonthRow[] }
  >
  'IncentivePerformance/GetTeamPerformanceDetail': Read<
    TeamRequest,
    { Filter_Role: string; MyTeamPerformanceArr: TeamMember[] }
  >
  'IncentivePerformance/downloadFileMyPerformance': Read<PeriodRequest, string>
  'IncentivePerformance/downloadFileTeamPerformance': Read<TeamRequest, string>
  'IncentivePerformance/GetPeople': Read<PeopleRequest, { PeopleArr: { P_Id: string; P_Name: string }[] }>
}
