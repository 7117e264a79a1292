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
  /** Aborted when the user waits no longer. What is on its way is then cut, as by a lost signal. */
  stopped: AbortSignal
  /** Throws `NoAnswer`, also for a request that hangs: it would hold up every later run. */
  send(path: string, request: object): Promise<Answer>
}

export async function serviceLink(
  serviceUrl: string,
  userKey: string,
  stopped = new AbortController().signal,
): Promise<ServiceLink> {
  const record = await getPreference(userKey)
  if (!record) throw new Error('Nobody is signed in.')
  return {
    user: JSON.parse(record),
    stopped,
    send(path, request) {
      const timeLimit = LEAST_TIME + Math.ceil(sizeOf(request) / SLOWEST_UPLOAD)
      const signal = AbortSignal.any([AbortSignal.timeout(timeLimit), stopped])
      return sendForm(serviceUrl + path, request, { signal })
    },
  }
}

export const reasonOf = ({ Code, Data }: ServiceReply) =>
  typeof Data === 'string' && Data ? Data : meaningOf(Code)
