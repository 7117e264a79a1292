/*
 * Answers the complaint requests: a list by place, the choices of type and nature, the address to
 * notify, one complaint in full, and a new entry. The list and the detail share one row shape,
 * which the detail extends. The choices are the same for everyone, while complaints are kept by
 * company and reached through the user's own places.
 */
import type { ComplaintRow, ComplaintService } from '@/features/market/complaints/contract'
import { dateText } from '../../company'
import { notFound, ok, refuse, type Handlers } from '../../server/handler'
import { filled } from '../marketing/entries'
import { productNamed } from '../marketing/field/entries'
import { latestIn, ownRecord } from '../marketing/field/records'
import { ownPlace, placesIn } from '../marketing/scope'
import { complaintsOf, NATURES, TYPES, type Complaint } from './complaintRecords'

const naturesOf = (typeId: string) => NATURES.filter(({ type }) => type.id === typeId)

const rowOf = ({ id, day, summary, nature, product, place }: Complaint): ComplaintRow => ({
  Complaint_ID: id,
  Date: dateText(day),
  Summary: summary,
  Type: nature.type.name,
  Nature_of_Complain: nature.name,
  Product_Name: product.name,
  Territory_Name: place.title,
})

export const complaints: Handlers<ComplaintService> = {
  'NotifyConcern/SearchNotifyConcern': {
    actor: null,
    // Places that aren't the user's narrow the list to nothing instead of refusing the request,
    // unlike the detail of a single complaint.
    answer: ({ Territory_Code }, context) =>
      ok({
        NotifyConcern: latestIn(complaintsOf(context.company), placesIn(context, Territory_Code)).map(rowOf),
      }),
  },

  'NotifyConcern/GetComplaintType': {
    actor: null,
    answer: () => ok({ ComplainType: TYPES.map(({ id, name }) => ({ Type_ID: id, Type: name })) }),
  },

  'NotifyConcern/GetNatureOfComplain': {
    actor: null,
    // An unknown type gives an empty list, not an error.
    answer: ({ Type_ID }) =>
      ok({
        NatureOfComplain: naturesOf(Type_ID).map(({ id, name, email }) => ({
          Nature_of_Complain_ID: id,
          Nature_of_Complain: name,
          Notify_EmailID: email,
        })),
      }),
  },

  'NotifyConcern/GetNotifyEmail': {
    actor: null,
    // Only a missing nature leads to notFound; an empty address would be returned as it is.
    answer: ({ Nature_of_Complain_ID }) =>
      ok({ Notify_EmailID: NATURES.find(({ id }) => id === Nature_of_Complain_ID)?.email ?? notFound() }),
  },

  'NotifyConcern/GetNotifyConcernDetails': {
    actor: null,
    answer({ Complaint_ID }, context) {
      // Comes first, so that a complaint outside the user's places is refused before any of its
      // fields are read.
      const complaint = ownRecord(context, complaintsOf(context.company), Complaint_ID)
      const { product, nature, author } = complaint
      return ok({
        ...rowOf(complaint),
        LOB_Name: context.company.lobs.find(({ id }) => id === product.lob)!.title,
        PC_Name: product.category.name,
        Complain_By: complaint.complainant,
        Remarks: complaint.remarks,
        Notify_EmailID: nature.email,
        Created_By: author.name,
        NOTIFY_Photo: complaint.photo,
      })
    },
  },

  'NotifyConcern/AddNewNotifyConcern': {
    actor: null,
    nested: { NotifyConcern: {}, document: {} },
    created: ({ Data }) => `Complaint ${Data.Complaint_ID}`,
    // The default is evaluated only when the member is missing, so the refusal costs a complete
    // request nothing.
    answer({ NotifyConcern: sent = refuse('No complaint was sent.') }, context) {
      // All the fields are worked out before add runs, so a refusal in any of them leaves nothing
      // stored. The nature is sought among those of the sent type alone: nature 14 passes with
      // type 2, but is refused with type 1 although it exists.
      const { id } = complaintsOf(context.company).add({
        place: ownPlace(context, sent.Territory_Code),
        author: context.user,
        day: context.company.today,
        nature:
          naturesOf(sent.Type_ID).find(({ id }) => id === sent.Nature_of_Complaint_ID) ??
          refuse('Please choose a type and one of its natures.'),
        product: productNamed(context, sent.Product_ID),
        complainant: filled(sent.Complain_By, 'name of who complains'),
        summary: filled(sent.Summary, 'summary'),
        remarks: sent.Remarks ?? '',
        photo: sent.NOTIFY_Photo ?? '',
      })
      return ok({ Complaint_ID: id })
    },
  },
}
