/*
 * Holds a separate handover of the request for each map.
 */
import { handover } from '@/core/handover'
import type { HeatMapRequest } from './contract'

export const LiquidityPerformanceRequestObj = handover<HeatMapRequest>()
export const ProductPerformanceRequestObj = handover<HeatMapRequest>()
