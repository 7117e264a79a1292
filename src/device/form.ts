// Requests as they travel: records as `Field[member]`, lists of records as `Field[0][member]`, plain lists as `Field[]`.

import { utf8 } from './utf8'

type Field = [name: string, text: string]

function fieldsOf(name: string, value: unknown): Field[] {
  if (value === undefined) return []
  if (typeof value !== 'object' || value === null) return [[name, String(value ?? '')]]
  if (Array.isArray(value))
    return value.flatMap((item, index) => fieldsOf(`${name}[${item instanceof Object ? index : ''}]`, item))
  return Object.entries(value).flatMap(([member, item]) => fieldsOf(`${name}[${member}]`, item))
}

const fieldsOfRequest = (request: object) =>
  Object.entries(request).flatMap(([name, value]) => fieldsOf(name, value))

export const encodeForm = (request: object = {}) => new URLSearchParams(fieldsOfRequest(request))

const lengthOf = (fields: Field[]) => fields.reduce((sum, [name, text]) => sum + name.length + text.length, 0)

/** In characters, before they are encoded. */
export const sizeOf = (request: object) => lengthOf(fieldsOfRequest(request))

/** As many characters as a slow phone encodes between two frames. */
const PIECE = 128 * 1024

/** The same form as `encodeForm` gives. A large one is encoded piece by piece, so that the page stays alive. */
export async function encodeBody(request: object = {}): Promise<URLSearchParams | Blob> {
  const fields = fieldsOfRequest(request)
  if (lengthOf(fields) <= PIECE) return new URLSearchParams(fields)

  const parts: Blob[] = []
  let encoded = ''
  for (const piece of encodedPieces(fields)) {
    encoded += piece
    if (encoded.length < PIECE) continue
    parts.push(new Blob([utf8(encoded)]))
    encoded = ''
    await nextTask()
  }
  return new Blob([...parts, encoded], { type: 'application/x-www-form-urlencoded' })
}

/** What `encodeURIComponent` writes otherwise than a form has it. */
const FORM_CODES: Record<string, string> = {
  '%20': '+',
  '!': '%21',
  "'": '%27',
  '(': '%28',
  ')': '%29',
  '~': '%7E',
}

/** As a `URLSearchParams` does, in half its time. Half a character would make it fail. */
const encode = (text: string) =>
  encodeURIComponent(text.replace(/\p{Surrogate}/gu, '\uFFFD')).replace(
    /%20|[!'()~]/g,
    (code) => FORM_CODES[code]!,
  )

function* encodedPieces(fields: Field[]) {
  for (const [index, [name, text]] of fields.entries()) {
    yield `${index ? '&' : ''}${encode(name)}=`
    for (let start = 0, end; start < text.length; start = end) {
      end = start + PIECE
      // The two halves of one character stay together.
      if ((text.codePointAt(end - 1) ?? 0) > 0xffff) end++
      yield encode(text.slice(start, end))
    }
  }
}

/** Not a timer: those are slowed to one a second once the phone's screen is off. */
function nextTask() {
  const { port1, port2 } = new MessageChannel()
  return new Promise<void>((resolve) => {
    port1.onmessage = () => resolve(port1.close())
    port2.postMessage(null)
  })
}
