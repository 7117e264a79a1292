import type { FinancialYear } from '@/core/dates'
import { handover } from '@/core/handover'
import type { PadQuery, RecordSubject } from './contract'
import type { ListRequest } from './performance/contract'

/** For the record screen. The record's own code travels in the route. */
export const RequestDataCreateModel = handover<RecordSubject>()

/** For the history, which takes the year from one of the two below. */
export const RequestDataHistoryModel = handover<Omit<PadQuery, 'Selected_Financial_Year'>>()

export const PADFinancialYearModel = handover<{ SelectedYear: FinancialYear }>()
export const AIFinancialYearModel = handover<{ SelectedYear: FinancialYear }>()

/** Present when the annual incentive opened the history, absent when the dashboard did. */
export const AnnualIncentivePage = handover<{ Data: 'AnnualIncentive' }>()

/** The heat map's request, narrowed to the pressed label. It stays until the next press. */
export const PADRequestObj = handover<ListRequest>()
