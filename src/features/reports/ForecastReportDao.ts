import { serviceClient } from '@/core/service'
import type { ForecastReportRequest, ForecastReportService } from './contract'

const { read } = serviceClient<ForecastReportService>()

export const getReportData = async (request: ForecastReportRequest) =>
  (await read('ForecastPLanning_atProductLevel/AdhocReport', request, 'rows')).Data
