/*
 * Searches, shows and stores the meetings held in villages. A search narrows the register to the
 * user's places, newest first, and then to the village asked for. A submission is resolved to a
 * place and a village, compared with what is stored, and only then added; the stored record holds
 * the village and farmers themselves, not their ids, so reading it needs no further lookup.
 */
import type { MeetingRow, MeetingService } from '@/features/marketing/meetings/contract'
import { dateText, matcher } from '../../../company'
import { dayOfText } from '../../../server/dates'
import { ok, type Handlers } from '../../../server/handler'
import { DUPLICATE, filled, isSameName } from '../entries'
import { namesOf, placesIn } from '../scope'
import { farmersNamed, reportedFrom } from './entries'
import { latestIn, ownRecord, type Meeting } from './records'
import { meetingsOf } from './seeds'

const rowOf = ({ id, type, day, village, place }: Meeting): MeetingRow => ({
  Meeting_Id: id,
  Meeting_Type: type,
  Meeting_Date: dateText(day),
  Village_Name: village.name,
  ...namesOf(place),
})

export const meetings: Handlers<MeetingService> = {
  'Meeting/SearchMeeting': {
    actor: null,
    answer({ Territory_Code, Village_Id }, context) {
      const isWanted = matcher(Village_Id)
      const found = latestIn(meetingsOf(context.company), placesIn(context, Territory_Code))
      return ok({ SearchMeeting: found.filter(({ village }) => isWanted(village.id)).map(rowOf) })
    },
  },

  'Meeting/GetMeetingDetail': {
    actor: null,
    answer({ Meeting_Id }, context) {
      // The place of the record is checked before any of it is answered, so knowing an id is not
      // enough to read a meeting elsewhere.
      const meeting = ownRecord(context, meetingsOf(context.company), Meeting_Id)
      return ok({
        ...rowOf(meeting),
        Meeting_Spot: meeting.spot,
        Chair_Person: meeting.chair,
        Organized_By: meeting.organizer,
        Addressed_By: meeting.speaker,
        Objective: meeting.objective,
        Overall_Status: meeting.status,
        Remarks: meeting.remarks,
        MEETING_photo: meeting.photo,
        Audio: meeting.audio,
        Reported_By: meeting.author.name,
        Farmers: meeting.farmers.map(({ name }) => ({ Farmer_Name: name })),
      })
    },
  },

  'Meeting/SubmitMeetingDetail': {
    actor: null,
    nested: { AddMeeting: { MEETING_PHOTOS: [{}] }, document: {} },
    // Without Data the request was a repeat, and nothing was created that could be named.
    created: ({ Data }) => (Data ? `Meeting ${Data.Meeting_Id}` : undefined),
    answer({ AddMeeting: sent }, context) {
      const from = reportedFrom(context, sent.Territory_Code, sent.Village_Id)
      const type = filled(sent.Meeting_Type, 'kind of meeting')
      const day = dayOfText(sent.Meeting_Date)
      // A missing spot becomes an empty text before the comparison, so two meetings that both
      // leave it out are compared like any others.
      const spot = sent.Meeting_Spot ?? ''
      const register = meetingsOf(context.company)
      // Two meetings of one type in the same village on the same day are allowed if their spots
      // differ. Villages are compared as objects, which works because both sides come from the
      // same company's villages.
      const isSame = (other: Meeting) =>
        other.village === from.village &&
        other.type === type &&
        other.day === day &&
        isSameName(other.spot, spot)
      if (register.values().some(isSame)) return DUPLICATE

      // The farmers are looked up while the record is being built, after the duplicate check but
      // before the register changes. An unknown farmer therefore stops the meeting from being
      // stored.
      const { id } = register.add({
        ...from,
        type,
        day,
        spot,
        farmers: farmersNamed(from.village, sent.Farmer_Ids),
        chair: sent.Chair_Person,
        organizer: sent.Organized_By,
        speaker: sent.Addressed_By,
        objective: sent.Objective,
        status: sent.Overall_Status,
        remarks: sent.Remarks,
        photo: sent.MEETING_photo,
        audio: sent.Audio,
      })
      return ok({ Meeting_Id: id })
    },
  },
}
