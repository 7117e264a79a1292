import { encodeBody, encodeForm } from './form'

/** The envelope of every reply. On a code other than 200, `Data` may hold a text in place of the payload. */
export interface ServiceReply<Data = unknown> {
  Code: number
  Data: Data
}

/** The service no longer knows who is signed in. */
export const SIGNED_OUT = 401
/** The service could not do it just now: it has neither stored nor refused anything. */
export const IN_TROUBLE = 500
const TOO_LARGE = 413
/** Statuses that say for certain that nothing of the request was taken in. */
const TURNED_AWAY = [SIGNED_OUT, TOO_LARGE]

export const NOT_SIGNED_IN = 'Your sign-in has ended. Please sign in again.'

const MEANINGS: Record<string, string> = {
  301: 'This record already exists.',
  400: 'The service could not understand the request.',
  403: 'You are not allowed to do this.',
  404: 'The record was not found.',
  [TOO_LARGE]: 'This is more than the service takes at once (413).',
  [IN_TROUBLE]: 'The service ran into a problem. Please try again later.',
  'Error!': 'The record could not be read.',
}

/** For a refusal that brings no reason of its own. */
export const meaningOf = (code: number | string) =>
  MEANINGS[code] ?? `The service refused the request (code ${code}).`

/** The form field that tells a repeat of a write from a new one. */
export const WRITE_KEY = 'WRITE_KEY'
/** A creating write came again with other entries. `Data` names the record that the first one made. */
export const EXISTS_ALREADY = 409

/** No envelope came back. The service may have received the request all the same. */
export class NoAnswer extends Error {}

/** Nothing came back, or not all of it. In every other case the service is there, and the user need not look for signal. */
export class Unreached extends NoAnswer {}

export class EmptyReply extends NoAnswer {}

export const UNREACHED = 'The service could not be reached.'
export const UNREADABLE = 'The reply of the service could not be read.'

export interface SendOptions {
  method?: 'POST' | 'GET'
  signal?: AbortSignal
  /** For a path that tells its result in another member than `Code`. */
  codeIn?: string
}

/** Sends a form and gives the envelope, whatever its code, with `Code` as a number. Throws `NoAnswer`. */
export async function sendForm(url: string, request?: object, options?: SendOptions): Promise<ServiceReply> {
  const response = await fetchForm(url, request, options)
  if (TURNED_AWAY.includes(response.status)) return { Code: response.status, Data: null }
  if (!response.ok) throw new NoAnswer(failureOf(response))

  const reply = await readJson(response)
  if (reply === null) throw new EmptyReply(UNREADABLE)
  if (!isRecord(reply)) throw new NoAnswer(UNREADABLE)
  const code = String(codeOf(reply, options?.codeIn))
  if (!/^\d+$/.test(code)) throw new NoAnswer(UNREADABLE)
  return { Data: null, ...reply, Code: Number(code) }
}

const failureOf = ({ status, statusText }: Response) =>
  `The service has failed (${`${status} ${statusText}`.trim()}). Please try again later.`

/** A request that is turned away at the door, as after a lost sign-in, gets a `Code` on every path. */
function codeOf(reply: Record<string, unknown>, member = 'Code') {
  const code = Number(reply.Code)
  if (code === SIGNED_OUT) return code
  return reply[member] ?? (code === 200 ? undefined : reply.Code)
}

async function readJson(response: Response): Promise<unknown> {
  const text = await response.text().catch((cause: unknown) => {
    throw new Unreached(UNREACHED, { cause })
  })
  try {
    return JSON.parse(text || 'null')
  } catch (cause) {
    throw new NoAnswer(UNREADABLE, { cause })
  }
}

/** Sends a form and gives the bare response. Throws `Unreached`. */
export async function fetchForm(
  url: string,
  request?: object,
  { method = 'POST', signal }: SendOptions = {},
) {
  const query = method === 'GET' ? String(encodeForm(request)) : ''
  const body = method === 'POST' ? await encodeBody(request) : undefined
  try {
    return await fetch(query ? `${url}?${query}` : url, { method, body, signal, credentials: 'include' })
  } catch (cause) {
    throw new Unreached(UNREACHED, { cause })
  }
}

export function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null
}
