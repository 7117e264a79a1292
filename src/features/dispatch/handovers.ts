import { handover } from '@/core/handover'
import type { DispatchRequest } from './contract'

/** The calendar's request, for the weekly plan, truck tracking and the heat map. No reader clears it. */
export const DispatchPlanningRequestObj = handover<DispatchRequest>()
