import type { DocumentRecord } from '@/core/documents'
import type { Read, ServiceReply } from '@/core/service'

export interface MeetingEntries {
  isApp: boolean
  Meeting_Type: string
  Meeting_Date: string
  Village_Id: string
  Meeting_Spot: string
  Chair_Person: string
  Organized_By: string
  Addressed_By: string
  Objective: string
  Overall_Status: string
  Remarks: string
  MEETING_photo: string
  MEETING_PHOTOS: { MEETING_PHOTO: string }[]
  Audio: string
  Territory_Code: string
  Location_X: string
  Location_Y: string
  /** Joined by commas. */
  Farmer_Ids: string
}

export interface MeetingRow {
  Meeting_Id: string
  Meeting_Type: string
  Meeting_Date?: string | null
  Village_Name: string
  Territory_Name: string
  Region_Name: string
  State_Name: string
}

type Told = 'Meeting_Spot' | 'Chair_Person' | 'Organized_By' | 'Addressed_By' | 'Objective' | 'Remarks'

export interface MeetingDetail
  extends MeetingRow, Pick<MeetingEntries, Told | 'Overall_Status' | 'MEETING_photo' | 'Audio'> {
  Reported_By: string
  Farmers: { Farmer_Name: string }[]
}

export interface MeetingService {
  'Meeting/SearchMeeting': Read<
    { Territory_Code: string; Village_Id: string },
    { SearchMeeting: MeetingRow[] }
  >
  'Meeting/GetMeetingDetail': Read<{ Meeting_Id: string }, MeetingDetail>
  'Meeting/SubmitMeetingDetail': {
    kind: 'create'
    request: { AddMeeting: MeetingEntries; document: DocumentRecord }
    reply: ServiceReply<{ Meeting_Id: string } | null>
  }
}
