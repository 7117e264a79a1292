import { handover } from '@/core/handover'
import type { TeamRequest } from './contract'

/** The request with which the summary has listed the members. */
export const TeamPerformanceData = handover<TeamRequest>()
