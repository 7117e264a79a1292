/** The envelope of every reply. On a code other than 200, `Data` may hold a text in place of the payload. */
export interface ServiceReply<Data = unknown> {
  Code: number
  Data: Data
}

/** The service no longer knows who is signed in. */
export const SIGNED_OUT = 401
export const NOT_SIGNED_IN = 'Your sign-in has ended. Please sign in again.'

/** The form field that tells a repeat of a write from a new one. */
export const WRITE_KEY = 'WRITE_KEY'
/** A creating write came again with other entries. `Data` names the record that the first one made. */
export const EXISTS_ALREADY = 409

/** No envelope came back. The service may have received the request all the same. */
export class NoAnswer extends Error {}

export class EmptyReply extends NoAnswer {}

export const UNREACHED = 'The service could not be reached.'
export const UNREADABLE = 'The reply of the service could not be read.'

/** Records travel as `Field[member]`, lists of records as `Field[0][member]`, plain lists as `Field[]`. */
export function encodeForm(request: object = {}): URLSearchParams {
  const form = new URLSearchParams()
  const add = (name: string, value: unknown) => {
    if (value === undefined) return
    if (Array.isArray(value)) {
      value.forEach((item, index) => add(`${name}[${isRecord(item) ? index : ''}]`, item))
    } else if (isRecord(value)) {
      for (const [member, item] of Object.entries(value)) add(`${name}[${member}]`, item)
    } else {
      form.append(name, String(value ?? ''))
    }
  }
  for (const [name, value] of Object.entries(request)) add(name, value)
  return form
}

export interface SendOptions {
  method?: 'POST' | 'GET'
  signal?: AbortSignal
}

/** Sends a form and gives the envelope, whatever its code, with `Code` as a number. Throws `NoAnswer`. */
export async function sendForm(url: string, request?: object, options?: SendOptions): Promise<ServiceReply> {
  const response = await fetchForm(url, request, options)
  if (response.status === SIGNED_OUT) return { Code: SIGNED_OUT, Data: null }
  if (!response.ok) throw new NoAnswer(response.statusText || `Error ${response.status}`)

  const reply = await readJson(response)
  if (reply === null) throw new EmptyReply(UNREADABLE)
  if (!isRecord(reply) || !/^\d+$/.test(String(reply.Code))) throw new NoAnswer(UNREADABLE)
  return { Data: null, ...reply, Code: Number(reply.Code) }
}

async function readJson(response: Response): Promise<unknown> {
  try {
    return JSON.parse((await response.text()) || 'null')
  } catch (cause) {
    throw new NoAnswer(UNREADABLE, { cause })
  }
}

/** Sends a form and gives the bare response. Throws `NoAnswer`. */
export async function fetchForm(
  url: string,
  request?: object,
  { method = 'POST', signal }: SendOptions = {},
) {
  const form = encodeForm(request)
  const query = method === 'GET' && form.size ? `?${form}` : ''
  const body = method === 'POST' ? form : undefined
  try {
    return await fetch(url + query, { method, body, signal, credentials: 'include' })
  } catch (cause) {
    throw new NoAnswer(UNREACHED, { cause })
  }
}

export function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null
}
