import { defineRoute } from '@/core/route'

export const LiquidityPerformanceHeatMap = defineRoute(
  'LiquidityPerformanceHeatMap',
  '/LiquidityPerformance/heatMap',
  () => import('./liquidation/LiquidityPerformanceHeatMap.vue'),
)
export const LiquidityPerformanceProductDrillDown = defineRoute(
  'LiquidityPerformanceProductDrillDown',
  '/LiquidityPerformance/ProductDrillDown/:productType/:locationType/:valueType/:product',
  () => import('./liquidation/LiquidityPerformanceProductDrillDown.vue'),
)
export const LiquidityPerformanceLocationDrillDown = defineRoute(
  'LiquidityPerformanceLocationDrillDown',
  '/LiquidityPerformance/LocationDrillDown/:productType/:locationType/:valueType/:location',
  () => import('./liquidation/LiquidityPerformanceLocationDrillDown.vue'),
)
export const ProductPerformanceHeatMap = defineRoute(
  'ProductPerformanceHeatMap',
  '/ProductPerformance/heatMap',
  () => import('./product/ProductPerformanceHeatMap.vue'),
)
export const ProductPerformanceProductDrillDown = defineRoute(
  'ProductPerformanceProductDrillDown',
  '/ProductPerformance/ProductDrillDown/:productType/:locationType/:valueType/:product',
  () => import('./product/ProductPerformanceProductDrillDown.vue'),
)
export const ProductPerformanceLocationDrillDown = defineRoute(
  'ProductPerformanceLocationDrillDown',
  '/ProductPerformance/LocationDrillDown/:productType/:locationType/:valueType/:location',
  () => import('./product/ProductPerformanceLocationDrillDown.vue'),
)
export const LiquidityPerformanceMonthwiseDrillDown = defineRoute(
  'LiquidityPerformanceMonthwiseDrillDown',
  '/LiquidityPerformance/MonthwiseDrillDown/:productType/:locationType/:valueType/:product/:location',
  () => import('./MonthwiseDrillDown.vue'),
)
