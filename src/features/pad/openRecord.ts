import { navTo } from '@/core/navigation'
import type { RecordSubject } from './contract'
import { RequestDataCreateModel } from './handovers'
import { getInitiativeByTempRequestCode } from './PADDao'
import { Tracking } from './routes'

export function openRecord(Type: 'Create' | 'Update' | 'View', subject: RecordSubject, Request_Code = 'NA') {
  RequestDataCreateModel.set(subject)
  return navTo(Tracking, { Type, Request_Code })
}

/** A record that was saved on the device, by its `TEMP_REQUEST_CODE`. */
export async function reopenRecord(code: string) {
  const subject = await getInitiativeByTempRequestCode(code)
  if (subject) await openRecord('Update', subject, code)
}
