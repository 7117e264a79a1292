import { handover } from '@/core/handover'
import type { ListRequest } from './availability/contract'
import type { DispatchRequest } from './contract'

/** The calendar's request, for the weekly plan, truck tracking and the heat map. */
export const DispatchPlanningRequestObj = handover<DispatchRequest>()

/** The heat map's request, narrowed to the pressed label. */
export const DispatchRequestObj = handover<ListRequest>()
