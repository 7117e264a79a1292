/*
 * Searches and reads event reports and submits new ones, telling the user how a submission ended.
 */
import { showAlert, showDone } from '@/core/feedback'
import { serviceClient, type Draft } from '@/core/service'
import { emptyDocument } from '@/core/documents'
import { savedText } from '@/records/description'
import type { EventEntries, EventService } from './contract'

export { getInfoSource } from '../VillageDao'

const { read, create } = serviceClient<EventService>()

export const findAll = async (Territory_Code: string, FromDate: string, ToDate: string) =>
  (await read('EventReport/SearchEventReport', { Territory_Code, FromDate, ToDate }, 'rows')).Data

/** Nothing calls it at present. */
export const GetEventReport = async (Event_Id: string) =>
  (await read('EventReport/GetEventReport', { Event_Id }, {})).Data

/** Also resolves for an event that exists already. */
export async function createNewEvent(AddEvent: EventEntries, draft: Draft) {
  const request = { AddEvent, document: emptyDocument() }
  // Code 301 is accepted so that an existing event reaches the alert below instead of counting as
  // a failure.
  const { Code } = await create('EventReport/SubmitEventReport', request, draft, { accept: [301] })
  // `void` drops what the message calls return, so the caller goes on without waiting for them.
  void (Code === 200
    ? showDone(savedText('New Event Created', AddEvent.Event_To_Date))
    : showAlert('Event is Already Exist'))
}
