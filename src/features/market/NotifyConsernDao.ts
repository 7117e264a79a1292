import { emptyDocument } from '@/core/documents'
import { serviceClient, type Draft } from '@/core/service'
import type { ComplaintEntries, ComplaintService } from './complaints/contract'

const { read, create } = serviceClient<ComplaintService>()

export const findAll = async (Territory_Code: string) =>
  (await read('NotifyConcern/SearchNotifyConcern', { Territory_Code }, { NotifyConcern: 'rows' })).Data
    .NotifyConcern

export const GetComplaintType = async () =>
  (await read('NotifyConcern/GetComplaintType', {}, { ComplainType: 'rows' })).Data.ComplainType

export const GetTypeFilterNotifyConcernDetails = async (Type_ID: string) =>
  (await read('NotifyConcern/GetNatureOfComplain', { Type_ID }, { NatureOfComplain: 'rows' })).Data
    .NatureOfComplain

export const GetNotifyNotifyEmail = async (Nature_of_Complain_ID: string) =>
  (await read('NotifyConcern/GetNotifyEmail', { Nature_of_Complain_ID }, {})).Data.Notify_EmailID

export const GetNotifyConcernDetails = async (Complaint_ID: string) =>
  (await read('NotifyConcern/GetNotifyConcernDetails', { Complaint_ID }, {})).Data

export const AddNewNotifyConcern = (NotifyConcern: ComplaintEntries, draft: Draft) =>
  create('NotifyConcern/AddNewNotifyConcern', { NotifyConcern, document: emptyDocument() }, draft)
