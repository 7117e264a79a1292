/*
 * Describes an event report as it is entered and as it comes back, and the three requests around
 * it. Rows and the single report are derived from the entries but made optional, so a reader has
 * to expect gaps.
 */
import type { DocumentRecord } from '@/core/documents'
import type { Optional, Read, ServiceReply } from '@/core/service'
import type { Product } from '@/filters/contract'

export interface EventEntries {
  isApp: boolean
  Territory_Code: string
  LOB_ID: string
  PC_Code: string
  Event_Name: string
  Name_Of_Organizer: string
  Count_Team_Members: string
  Total_Expenditure: string
  Count_Farmers_Visited: string
  Count_Farmers_DB: string
  Achievement: string
  Overall_Result: string
  Feedback: string
  Event_From_Date: string
  Event_To_Date: string
  /** The codes of `Event_Product_Covered`, joined by commas. */
  Product_Covered: string
  /**
   * The products themselves, from which the joined codes above must be kept in step.
   */
  Event_Product_Covered: Product[]
  Event_Activities: { Event_Activity: string; ActivityIndex: number }[]
  EV_Photos: { Event_Photo: string }[]
  DB_Photos: { DB_Photo: string }[]
}

/**
 * The entries that a row may repeat beside the event's name, which it always has.
 */
type Told = 'Event_From_Date' | 'Event_To_Date' | 'Count_Farmers_Visited' | 'Total_Expenditure'

export interface EventRow extends Pick<EventEntries, 'Event_Name'>, Optional<Pick<EventEntries, Told>> {
  Event_Id?: string | null
  Territory_Name?: string | null
}

export interface EventService {
  'EventReport/SearchEventReport': Read<
    { Territory_Code: string; FromDate: string; ToDate: string },
    EventRow[]
  >
  'EventReport/GetEventReport': Read<{ Event_Id: string }, EventRow & Optional<Omit<EventEntries, 'isApp'>>>
  'EventReport/SubmitEventReport': {
    kind: 'create'
    request: { AddEvent: EventEntries; document: DocumentRecord }
    /**
     * The data can be null, so the id can't be counted on after a submission.
     */
    reply: ServiceReply<{ Event_Id: string } | null>
  }
}
