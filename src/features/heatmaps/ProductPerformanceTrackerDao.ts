import { serviceClient } from '@/core/service'
import type { HeatMapRequest, HeatMapService, LocationRequest, ProductRequest, Recipient } from './contract'
import { PAGE_SHAPE } from './pageModel'

export { GetMonthWiseDrillDown } from './LiquidityPerformanceTrackerDao'

const { read } = serviceClient<HeatMapService>()

export const getHeatMap = async (request: HeatMapRequest) =>
  (await read('HeatMap/GetHeatMapSummary', request, PAGE_SHAPE)).Data

export const GetProductDrillDown = async (request: ProductRequest) =>
  (await read('HeatMap/GetProductDrillDown', request, { ProductArr: 'rows' })).Data

export const GetLocationDrillDown = async (request: LocationRequest) =>
  (await read('HeatMap/GetLocationDrillDown', request, { LocationArr: 'rows' })).Data

export const GetDownloadFileProductDrilldown = async (request: ProductRequest & Recipient) =>
  (await read('HeatMap/GetProductDrillDownFile', request, 'any')).Data

export const GetDownloadFileLocationDrilldown = async (request: LocationRequest & Recipient) =>
  (await read('HeatMap/GetLocationDrillDownFile', request, 'any')).Data
