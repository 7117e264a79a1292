import { serviceClient } from '@/core/service'
import type { HeatMapRequest, HeatMapService, LocationRequest, ProductRequest } from './contract'
import { PAGE_SHAPE } from './pageModel'

const { read } = serviceClient<HeatMapService>()

export const getHeatMap = async (request: HeatMapRequest) =>
  (await read('LiquidityPerformance/GetHeatMapSummary', request, PAGE_SHAPE)).Data

export const GetProductDrillDown = async (request: ProductRequest) =>
  (await read('LiquidityPerformance/GetProductDrillDown', request, { ProductArr: 'rows' })).Data

export const GetLocationDrillDown = async (request: LocationRequest) =>
  (await read('LiquidityPerformance/GetLocationDrillDown', request, { LocationArr: 'rows' })).Data

export const GetMonthWiseDrillDown = async (request: ProductRequest & LocationRequest) =>
  (await read('LiquidityPerformance/GetMonthWiseDrillDown', request, { MonthArr: 'rows' })).Data
