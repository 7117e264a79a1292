import { handover, placeNote } from '@/core/handover'
import type { Direction } from '@/ui/lists/sorting'
import type { TeamRequest } from './contract'

/** The request with which the summary has listed the members. */
export const TeamPerformanceData = handover<TeamRequest>()

/** How the members stand in the list. The hidden view keeps its own order. */
export interface TeamView {
  shown: 'table' | 'list'
  orders: Record<TeamView['shown'], Direction | ''>
}

/** It outlives the list, which a return may read anew. */
export const teamViewHere = placeNote<TeamView>()
