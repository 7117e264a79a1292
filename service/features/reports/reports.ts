/*
 * Merges the five groups of report handlers into one object; where two share a key, the later
 * spread wins.
 */
import { accountSummary } from './accountSummary'
import { customerTrend } from './customerTrend'
import { forecastReport } from './forecastReport'
import { orderTracking } from './orderTracking'
import { performance } from './performance'

export const reports = {
  ...performance,
  ...accountSummary,
  ...customerTrend,
  ...orderTracking,
  ...forecastReport,
}
