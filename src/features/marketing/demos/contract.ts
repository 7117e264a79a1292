/*
 * Describes demos as they are entered, listed and shown in detail, and the requests that carry
 * them. The detail is put together from the row, some of the entries and the follow-up, so a
 * change to one of these reaches it too. `DemoService` ties each path to its request and reply.
 */
import type { DocumentRecord } from '@/core/documents'
import type { Read, ServiceReply } from '@/core/service'

export interface DemoEntries {
  isApp: boolean
  LOB_ID: string
  PC_Code: string
  DEMOTRACKER_PRODUCTS: string
  Territory_Code: string
  VILLAGE_ID: string
  /** Joined by commas. */
  DEMOTRACKER_FARMER_IDS: string
  DEMO_NAME: string
  DEMO_DATE: string
  DEMO_TIME: string
  DEMO_OBSERVED_BY: string
  DEMO_REMARKS: string
  REMINDER_FOLLOWUP_DATE: string
  DEMO_PHOTO: string
  LOCATION_X: string
  LOCATION_Y: string
}

/**
 * These members serve twice: as the request of a follow-up and as part of the detail.
 */
export interface FollowUpEntries {
  ACTUAL_FOLLOWUP_DATE: string
  FARMERS_PRESENT: string
  FOLLOWUP_REMARKS: string
  FARMER_PHOTO: string
  AUDIO_CLIP: string
}

export interface DemoRow {
  DEMO_ID: string
  DEMO_NAME: string
  DEMO_DATE?: string | null
  VILLAGE_NAME?: string | null
  TERRITORY_NAME: string
  REGION_NAME: string
  STATE_NAME: string
  ACTUAL_FOLLOWUP_DATE_EXISTS?: boolean | null
}

/**
 * The entries that the detail repeats under the same names; the others are not promised there.
 */
type Told = 'DEMO_TIME' | 'DEMO_OBSERVED_BY' | 'DEMO_REMARKS' | 'REMINDER_FOLLOWUP_DATE' | 'DEMO_PHOTO'

/** The follow-up's members are empty until it has taken place, but for a photo and a clip that are there already. */
export interface DemoDetail extends DemoRow, Pick<DemoEntries, Told>, FollowUpEntries {
  /**
   * Stricter than in a row, where the date may be missing or null.
   */
  DEMO_DATE: string
  DemoTrackerFarmerDetails: { FARMER_NAME: string }[]
  DemoTrackerProductDetails: { Product_Name: string }[]
}

export interface DemoService {
  'DemoTracker/SearchDemoTracker': Read<
    { Territory_Code: string; Village_Id: string; FromDate: string; ToDate: string },
    { DemoTrackerAllSearchResult: DemoRow[] }
  >
  'DemoTracker/GetDemoDetails': Read<{ DEMO_ID: string }, DemoDetail>
  'DemoTracker/AddNewDemo': {
    kind: 'create'
    request: { DemoTracker: DemoEntries; document: DocumentRecord }
    reply: ServiceReply<{ DEMO_ID: string }>
  }
  'DemoTracker/AddFollowUp': {
    kind: 'create'
    /**
     * The id names the demo that the follow-up belongs to, so the demo has to exist first.
     */
    request: FollowUpEntries & { DEMO_ID: string }
    reply: ServiceReply<{ DEMO_ID: string }>
  }
}
