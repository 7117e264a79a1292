import type { Optional, Read, ServiceReply } from '@/core/service'
import type { ActivityKind } from '../activities/contract'

export interface PlannedActivity {
  /** Empty or "-1" while none is chosen. */
  ACTIVITY_ID: string
  PLAN_UNITS: string
  dataIndex: number
}

export interface PlanHead {
  /** The month's first day. */
  MONTH_YEAR: string
  TERRITORY_CODE: string
  BD_CODE: string
  BD_NAME: string
}

export interface NewPlan extends PlanHead {
  ListAdd: PlannedActivity[]
}

export interface PlanRow extends Optional<PlanHead> {
  PLAN_ID: string
  BD_NAME: string
  TERRITORY_NAME?: string | null
  TOTAL_UNITS?: number | null
}

export interface PlanDetail extends PlanRow {
  BD_CODE: string
  AgriExtensionPlannerArray: (ActivityKind & { PLAN_UNITS?: string | null })[]
}

export interface EditedActivity extends PlannedActivity {
  ACTIVITY_NAME: string
  /** False on a row that came from the service, whose activity stays; absent on a new one. */
  updateable?: false
}

export interface EditedPlan extends PlanRow {
  /** Whether it is the user's own. */
  updateable: boolean
  AgriExtensionPlannerArray: EditedActivity[]
  ListDelete: EditedActivity[]
}

export interface PlanService {
  'AgriExtension/SearchPlans': Read<{ Territory_Code: string; Date: string }, { Plans: PlanRow[] }>
  'AgriExtension/GetActivityList': Read<object, { ActivityList: ActivityKind[] }>
  'AgriExtension/GetPlanDetail': Read<{ PLAN_ID: string }, PlanDetail>
  'AgriExtension/AddPlan': {
    kind: 'create'
    request: { AgriExtensionPlanner: NewPlan }
    reply: ServiceReply<{ PLAN_ID: string } | null>
  }
  'AgriExtension/UpdatePlan': { kind: 'write'; request: EditedPlan; reply: ServiceReply<null> }
}
