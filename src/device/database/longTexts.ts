// A request's photos travel and lie apart from its JSON, or they would be copied whenever that is read or written.
import { utf8 } from '../utf8'

/** Whatever people type is shorter. */
const LONG = 64 * 1024

const MARK = 'long text '

/** In UTF-8, by the marks that stand in their places. */
export type LongTexts = Map<string, Uint8Array<ArrayBuffer>>

/** The value as JSON. Its long texts go into `longTexts`. */
export function takeOut(value: object, longTexts: LongTexts) {
  return JSON.stringify(value, (_name, part: unknown) => {
    if (typeof part !== 'string' || part.length <= LONG) return part
    const mark = MARK + crypto.randomUUID()
    longTexts.set(mark, utf8(part))
    return mark
  })
}

type TextOf = (mark: string) => string | undefined

/** Reads JSON that `takeOut` has written. */
export const readWhole = (json: string, textOf: TextOf) =>
  JSON.parse(json, (_name, part: unknown) =>
    typeof part === 'string' && part.startsWith(MARK) ? (textOf(part) ?? part) : part,
  )

export const mayHaveMarks = (text: string) => text.includes(MARK)

/** `text` is JSON that `takeOut` has written, or any other text, which stays as it is. */
export const putBack = (text: string, textOf: TextOf) =>
  text.replace(/"(long text [\da-f-]{36})"/g, (quoted, mark) => JSON.stringify(textOf(mark)) ?? quoted)
