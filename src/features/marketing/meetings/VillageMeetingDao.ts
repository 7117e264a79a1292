import { showAlert, showDone } from '@/core/feedback'
import { serviceClient, type Draft } from '@/core/service'
import { emptyDocument } from '@/core/documents'
import type { MeetingEntries, MeetingService } from './contract'

const { read, create } = serviceClient<MeetingService>()

export const findAll = async (Territory_Code: string, Village_Id: string) =>
  (await read('Meeting/SearchMeeting', { Territory_Code, Village_Id }, { SearchMeeting: 'rows' })).Data
    .SearchMeeting

export const getMeetingDetailById = async (Meeting_Id: string) =>
  (await read('Meeting/GetMeetingDetail', { Meeting_Id }, { Farmers: 'rows?' })).Data

/** Also resolves for a meeting that exists already. */
export async function createNewMeeting(AddMeeting: MeetingEntries, draft: Draft) {
  const { Code } = await create(
    'Meeting/SubmitMeetingDetail',
    { AddMeeting, document: emptyDocument() },
    draft,
    {
      accept: [301],
      onNoAnswer: (status, advice) => showAlert(`Process Fail : ${status}\n\n${advice}`),
    },
  )
  void (Code === 200 ? showDone('New Meeting Created') : showAlert('Meeting is Already Exist'))
}
