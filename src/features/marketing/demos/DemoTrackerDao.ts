/*
 * Searches demos, reads one with its farmers and products, creates a demo and adds a follow-up to
 * it. The reads unwrap `Data`, while the two creating calls return what `create` gives and pass on
 * the caller's draft.
 */
import { serviceClient, type Draft } from '@/core/service'
import { emptyDocument } from '@/core/documents'
import type { DemoEntries, DemoService, FollowUpEntries } from './contract'

const { read, create } = serviceClient<DemoService>()

/**
 * Kept in one place because search rows and the details both carry this member.
 */
const FOLLOWED_UP = { ACTUAL_FOLLOWUP_DATE_EXISTS: 'flag' } as const

export async function findAll(Territory_Code: string, Village_Id: string, FromDate: string, ToDate: string) {
  const { Data } = await read(
    'DemoTracker/SearchDemoTracker',
    { Territory_Code, Village_Id, FromDate, ToDate },
    { DemoTrackerAllSearchResult: ['rows', FOLLOWED_UP] },
  )
  return Data.DemoTrackerAllSearchResult
}

export async function getDemoDetails(DEMO_ID: string) {
  const { Data } = await read(
    'DemoTracker/GetDemoDetails',
    { DEMO_ID },
    { ...FOLLOWED_UP, DemoTrackerFarmerDetails: 'rows?', DemoTrackerProductDetails: 'rows?' },
  )
  return Data
}

export const createNewDemo = (DemoTracker: DemoEntries, draft: Draft) =>
  create('DemoTracker/AddNewDemo', { DemoTracker, document: emptyDocument() }, draft)

/**
 * The follow-up's members lie beside the demo's id, not nested as a new demo's are.
 */
export const addFollowUp = (DEMO_ID: string, followUp: FollowUpEntries, draft: Draft) =>
  create('DemoTracker/AddFollowUp', { DEMO_ID, ...followUp }, draft)
