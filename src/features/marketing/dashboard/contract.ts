/*
 * Types the figures that the marketing dashboard reads: coverage without a period, and results,
 * extension and campaign counts per period. `MarketingDashboardService` ties each path to its
 * request, the same scope for the three, and to its reply.
 */
import type { Figure } from '@/core/money'
import type { Read } from '@/core/service'
import type { LocationScope } from '@/core/user'

/**
 * A group is a flat record of named figures, which lets one function turn different groups into
 * tiles.
 */
type Counts<Name extends string> = Record<Name, Figure>

export interface Coverage {
  BrenvikPotential: Counts<'Customer' | 'Villages' | 'Crops'>
  CropArea: Counts<'Total' | 'Khariff' | 'Rabi'>
  Farmers: Counts<'Total' | 'Advance' | 'Leader' | 'Progressive'>
  MarketInformation: Counts<'NewCompProducts' | 'NonBrenvikRetailers' | 'BrenvikRetailers'>
}

export interface Results {
  LiquidityTracker: Counts<'NoOfCustomer' | 'Percentage' | 'TouchedBasedCustomer'>
  AgriExtension: Counts<'Demo' | 'Meeting' | 'F_Contact' | 'Events'>
  Campaign: Counts<'Plan' | 'Actual' | 'Percentage'>
  FairEvents: Counts<'Plan' | 'Actual' | 'Percentage'>
  PestAttack: Counts<'Total' | 'High' | 'Medium' | 'Low'>
  NotifyConcernSummary: Counts<'Total' | 'Branding' | 'Packing' | 'Product'>
}

export type PlanAndActual = Counts<'PLAN' | 'ACTUAL' | 'PERCENTAGE'>

/**
 * The five kinds of work are the keys, and each holds its own plan, actual and percentage.
 */
export type ExtensionResults = Record<
  'DEMONSTRATION' | 'DEMOFEEDBACK' | 'VILLAGEMEETING' | 'SPOTMEETING' | 'FARMERCONTACT',
  PlanAndActual
>

/**
 * The hyphen in 'F-Contact' is part of the key, whereas the dashboard's `AgriExtension` group
 * writes F_Contact.
 */
export type CampaignResults = Counts<'Demo' | 'Meeting' | 'F-Contact' | 'Others'>

/** Year to date, and month to date. */
export type Periods<Figures> = Record<'YtdData' | 'MtdData', Figures>

export type MarketingFigures = { SummaryData: Coverage } & Periods<Results>

export interface MarketingDashboardService {
  'MarketingDashboard/GetDashboard': Read<LocationScope, MarketingFigures>
  'MarketingDashboard/GetAgriExtension': Read<LocationScope, Periods<ExtensionResults>>
  'MarketingDashboard/GetCampaign': Read<LocationScope, Periods<CampaignResults>>
}
