/*
 * Reads the three sets of dashboard figures for one scope and hands on only the `Data` of each
 * reply.
 */
import { serviceClient } from '@/core/service'
import type { LocationScope } from '@/core/user'
import type { MarketingDashboardService } from './contract'

const { read } = serviceClient<MarketingDashboardService>()

/**
 * Shared by the three reads, as each reply splits its figures this way; coverage has no period and
 * is added for the dashboard alone.
 */
const PERIODS = { YtdData: {}, MtdData: {} }

export const getMarketingDashboard = async (scope: LocationScope) =>
  (await read('MarketingDashboard/GetDashboard', scope, { SummaryData: {}, ...PERIODS })).Data

export const getMarketingAgriExtension = async (scope: LocationScope) =>
  (await read('MarketingDashboard/GetAgriExtension', scope, PERIODS)).Data

export const getMarketingCampaign = async (scope: LocationScope) =>
  (await read('MarketingDashboard/GetCampaign', scope, PERIODS)).Data
