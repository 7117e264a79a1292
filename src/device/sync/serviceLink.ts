import { sizeOf } from '../form'
import { meaningOf, sendForm, type ServiceReply } from '../http'
import { getPreference } from '../preferences'

const LEAST_TIME = 90_000
/** Bytes a millisecond that the weakest signal worth waiting for still carries. */
const SLOWEST_UPLOAD = 5

export interface Sender {
  Employee_Code: string
  DEVICE_UID: string
}

interface Answer extends ServiceReply {
  /** Of a refusal to overwrite what this person has saved meanwhile. */
  Saved_Since?: string
}

/** The service, as a run reaches it for the stored user. */
export interface ServiceLink {
  user: Sender
  /** Throws `NoAnswer`, also for a request that hangs: it would hold up every later run. */
  send(path: string, request: object): Promise<Answer>
}

export async function serviceLink(serviceUrl: string, userKey: string): Promise<ServiceLink> {
  const record = await getPreference(userKey)
  if (!record) throw new Error('Nobody is signed in.')
  return {
    user: JSON.parse(record),
    send(path, request) {
      const timeLimit = LEAST_TIME + Math.ceil(sizeOf(request) / SLOWEST_UPLOAD)
      return sendForm(serviceUrl + path, request, { signal: AbortSignal.timeout(timeLimit) })
    },
  }
}

export const reasonOf = ({ Code, Data }: ServiceReply) =>
  typeof Data === 'string' && Data ? Data : meaningOf(Code)
