import type { DocumentRecord } from '@/core/documents'
import type { Read, ServiceReply } from '@/core/service'

export interface ComplaintType {
  Type_ID: string
  Type: string
}

export interface ComplaintNature {
  Nature_of_Complain_ID: string
  Nature_of_Complain: string
  Notify_EmailID: string
}

export interface ComplaintEntries {
  isApp: boolean
  LOB_ID: string
  PC_Code: string
  Product_ID: string
  /** A marketing territory. */
  Territory_Code: string
  Type_ID: string
  Nature_of_Complaint_ID: string
  Complain_By: string
  Summary: string
  Remarks: string
  NOTIFY_Photo: string
  Location_X: string
  Location_Y: string
}

export interface ComplaintRow {
  Complaint_ID: string
  Date: string
  Summary: string
  Type: string
  Nature_of_Complain: string
  Product_Name: string
  Territory_Name: string
}

export interface ComplaintDetail extends ComplaintRow {
  LOB_Name: string
  PC_Name: string
  Complain_By: string
  Remarks: string
  Notify_EmailID: string
  Created_By: string
  NOTIFY_Photo: string
}

export interface ComplaintService {
  'NotifyConcern/SearchNotifyConcern': Read<{ Territory_Code: string }, { NotifyConcern: ComplaintRow[] }>
  'NotifyConcern/GetComplaintType': Read<object, { ComplainType: ComplaintType[] }>
  'NotifyConcern/GetNatureOfComplain': Read<{ Type_ID: string }, { NatureOfComplain: ComplaintNature[] }>
  'NotifyConcern/GetNotifyEmail': Read<{ Nature_of_Complain_ID: string }, { Notify_EmailID: string }>
  'NotifyConcern/GetNotifyConcernDetails': Read<{ Complaint_ID: string }, ComplaintDetail>
  'NotifyConcern/AddNewNotifyConcern': {
    kind: 'create'
    request: { NotifyConcern: ComplaintEntries; document: DocumentRecord }
    reply: ServiceReply<{ Complaint_ID: string }>
  }
}
