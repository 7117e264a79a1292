import {
  EXISTS_ALREADY,
  EmptyReply,
  NoAnswer,
  SIGNED_OUT,
  UNREADABLE,
  WRITE_KEY,
  meaningOf,
  sendForm,
  type ServiceReply,
} from '@/device/http'
import { settings } from '@/device/settings'
import { TodayDate } from './dates'
import { Handled, goOn } from './failures'
import { Message, showAlert, showToast, untilGivenUp, whileBusy } from './feedback'
import { Log } from './log'
import { bringIntoShape, type Shape } from './replyShape'
import { endLostSession } from './session'
import { noteReads, untilLeft } from './visit'

export type { ServiceReply }

/** An e-mail is a write; signing in and asking for a file are reads. "create" is a write that makes a new record. */
export type PathKind = 'read' | 'write' | 'create'

/** A feature's service paths, each with its kind, what is sent and what comes back. */
export type Contract<S> = { [Path in keyof S]: { kind: PathKind; request: object; reply: ServiceReply } }

export type Read<Request, Data> = { kind: 'read'; request: Request; reply: ServiceReply<Data> }

type PathOf<S, Kind> = { [Path in keyof S]: S[Path] extends { kind: Kind } ? Path : never }[keyof S] & string

/** What a reply may leave out, or write null for. */
export type Optional<T> = { [Name in keyof T]?: T[Name] | null }

/** A write has succeeded whatever its `Data` holds, so nothing in it can be relied on. */
export type WriteReply<Reply extends ServiceReply> = Omit<Reply, 'Data'> & {
  Data: (unknown extends Reply['Data'] ? unknown : Optional<Reply['Data']>) | null
}

/** A call that didn't succeed. The user has been told. */
export class ServiceFailure extends Handled {
  constructor(
    path: string,
    /** The refusal; absent when no answer came, so that nobody knows whether the request arrived. */
    readonly reply?: ServiceReply,
  ) {
    super(`${path}: ${reply ? `code ${reply.Code}` : 'no answer'}`)
  }

  /** The service has judged the request, and its record may have moved on. An ended sign-in says nothing of it. */
  get isRefusal() {
    return !!this.reply && this.reply.Code !== SIGNED_OUT
  }
}

/** An `onRefusal` that shows the code's message, and then an error box with this text. */
export const alsoSaying =
  (text: string) =>
  ({ Code, Data }: ServiceReply) => {
    errorMessage(Code, Data)
    Message.error(text)
  }

/**
 * For a decision without a dialog: `await decide().catch(afterRefusal(reread))`. The record may have moved on, so
 * it is read again before the handler stops.
 */
export const afterRefusal = (reread: () => Promise<unknown>) => async (error: unknown) => {
  if (error instanceof ServiceFailure && error.isRefusal) await reread().catch(goOn)
  throw error
}

export interface CallOptions {
  /** Codes beside 200 that the caller deals with itself. The shape of their `Data` isn't checked. */
  accept?: number[] | 'any'
  /** Tells the user of a refusal, in place of the code's message. */
  onRefusal?: (reply: ServiceReply) => unknown
  /** For a reply with nothing in it, in the place of `onNoAnswer`. */
  onEmptyReply?: () => unknown
  /** For the paths that are open to everybody: no refusal of theirs means that a sign-in has ended. */
  isOpenPath?: boolean
  baseUrl?: string
}

export interface ReadOptions<Reply = ServiceReply> extends CallOptions {
  /** Tells the user that no answer came, in place of the passing note. */
  onNoAnswer?: (statusText: string) => unknown
  /** What a shape can't say about a reply with code 200. One that fails it counts as no answer. */
  isSound?: (reply: Reply) => boolean
  /**
   * Not started by the user: blocks nothing, and says nothing when no answer comes. "line" ends with the visit, or
   * on a signal that carries nothing each would hold one of the browser's few connections. "unseen" outlives it.
   */
  background?: 'line' | 'unseen'
  /** In milliseconds; a later answer counts as none. Only for reads that have something to fall back on, or no way out. */
  timeLimit?: number
  method?: 'POST' | 'GET'
  /** For a path that tells its result in another member than `Code`. */
  codeIn?: keyof Reply & string
}

/** For a read that nobody pressed for: what is on show stays as good as it was, with or without an answer. */
export const UNASKED = { background: 'line', onRefusal: () => {} } as const

export interface WriteOptions extends CallOptions {
  /** Tells the user that no answer came, and in the same message the `advice`: what he sent may have arrived. */
  onNoAnswer?: (statusText: string, advice: string) => unknown
}

/**
 * One filling of a form or cart. After a sending without an answer it holds that sending's key until one
 * succeeds, so that trying again can't make a second record.
 */
export class Draft {
  unansweredKey?: string
  sentOn?: string

  /** The advice ends the message that its record exists already. */
  constructor(readonly adviceIfStored?: string) {}

  /** Call it where the form is emptied for another record. */
  reset() {
    this.unansweredKey = undefined
  }

  /** For a record that names the day on which it is sent. One that is sent again keeps its day, or it would have changed. */
  sendingDay(): string {
    return (this.sentOn = (this.unansweredKey && this.sentOn) || TodayDate())
  }
}

export const MAY_HAVE_ARRIVED =
  'No clear answer came from the service. What you sent may have arrived all the same. Please send it again, unchanged, to make sure.'

/** Code 300 carries its own text. */
const reasonOf = (code: number | string, data?: unknown) =>
  (Number(code) === 300 && typeof data === 'string' && data) || meaningOf(code)

/** Shows what a code means. */
export const errorMessage = (code: number | string, data?: unknown) => void showAlert(reasonOf(code, data))

/** To a read, code 301 says that there is nothing to return. */
const refusedRead = ({ Code, Data }: ServiceReply) =>
  void tell.refusal(Code === 301 ? 'There is nothing to show.' : reasonOf(Code, Data))

/**
 * The verbs of a Dao. Each resolves with the reply on code 200 or an accepted code.
 * In every other case the user is told and a `ServiceFailure` is thrown.
 */
export function serviceClient<S extends Contract<S>>() {
  return {
    read: <Path extends PathOf<S, 'read'>>(
      path: Path,
      request: S[Path]['request'],
      shape: Shape<S[Path]['reply']['Data']>,
      options: ReadOptions<S[Path]['reply']> = {},
    ) =>
      sendRead<S[Path]['reply']>(path, request, {
        ...options,
        isSound: (reply) =>
          bringIntoShape<S[Path]['reply']['Data']>(reply, shape, true) && (options.isSound?.(reply) ?? true),
      }),

    write: <Path extends PathOf<S, 'write'>>(
      path: Path,
      request: S[Path]['request'],
      options: WriteOptions = {},
    ) => sendWrite<S[Path]['reply']>(path, request, draftOfPath(path), options),

    create: <Path extends PathOf<S, 'create'>>(
      path: Path,
      request: S[Path]['request'],
      draft: Draft,
      options: WriteOptions = {},
    ) => sendWrite<S[Path]['reply']>(path, request, draft, options),
  }
}

function sendRead<Reply extends ServiceReply>(path: string, request: object, options: ReadOptions<Reply>) {
  const exchange = async (left?: AbortSignal) =>
    accepted(path, await answerToRead(path, request, options, left), { onRefusal: refusedRead, ...options })
  if (options.background === 'unseen') return exchange()
  return whileBusy(() => untilLeft(exchange), options.background ?? 'reading')
}

/** How the user is told of a read that failed. */
const USUALLY: Record<'noAnswer' | 'refusal', (text: string) => unknown> = {
  noAnswer: (text) => showToast(text),
  refusal: showAlert,
}
let tell = USUALLY

const nothingSent = (reason: string) =>
  void showAlert(`${reason} Nothing was sent, and what you have entered is still here.`.trim())

const NOT_ANSWERED = 'The service has not answered yet. This closes by itself when it does.'

/**
 * For what a sending must know first. It belongs to the sending: the user can't leave meanwhile, and may stop waiting as
 * he may for an answer.
 */
export async function readToSend<T>(read: () => Promise<T>): Promise<T> {
  tell = { noAnswer: nothingSent, refusal: nothingSent }
  try {
    return await untilGivenUp(async (signal) => {
      const stopReads = noteReads()
      const stop = () => (stopReads(), nothingSent(''))
      signal.addEventListener('abort', stop)
      return read().finally(() => signal.removeEventListener('abort', stop))
    }, NOT_ANSWERED)
  } catch (error) {
    // Nobody must take it for an answer to what was to be sent, or for the lack of one.
    throw error instanceof ServiceFailure ? new Handled(error.message) : error
  } finally {
    tell = USUALLY
  }
}

const FOLLOW_UP_PATIENCE = 10_000

/** For what only follows a success: the user isn't told if it fails, and doesn't wait for long. It then gives nothing. */
export async function readAfterSuccess<T>(read: () => Promise<T>): Promise<T | undefined> {
  tell = { noAnswer: () => {}, refusal: () => {} }
  const end = setTimeout(noteReads(), FOLLOW_UP_PATIENCE)
  try {
    return await read()
  } catch (error) {
    if (error instanceof Handled) return undefined
    throw error
  } finally {
    clearTimeout(end)
    tell = USUALLY
  }
}

async function answerToRead<Reply extends ServiceReply>(
  path: string,
  request: object,
  options: ReadOptions<Reply>,
  left?: AbortSignal,
) {
  const {
    baseUrl = settings.serviceUrl,
    method,
    codeIn,
    timeLimit,
    isSound,
    background,
    onNoAnswer,
    onEmptyReply,
  } = options
  const signal = AbortSignal.any([left, timeLimit && AbortSignal.timeout(timeLimit)].filter((end) => !!end))
  try {
    const reply = (await sendForm(baseUrl + path, request, { method, signal, codeIn })) as Reply
    if (reply.Code === 200 && isSound && !isSound(reply)) throw new NoAnswer(UNREADABLE)
    return reply
  } catch (error) {
    left?.throwIfAborted()
    if (!(error instanceof NoAnswer)) throw error
    Log.d(`${path}: ${error.message}`)
    if (onEmptyReply && error instanceof EmptyReply) onEmptyReply()
    else if (onNoAnswer) onNoAnswer(error.message)
    else if (!background) tell.noAnswer(error.message)
    throw new ServiceFailure(path)
  }
}

/**
 * A plain write needs no draft of its own: sent with other entries under the old key, it counts as new. With the same
 * entries it is a repeat only while nothing can have happened to the record in between.
 */
const pathDrafts = new Map<string, Draft>()

/**
 * What was sent without an answer is sent anew from now on: the user has left the screen, or its record has changed, or
 * was read again to be replaced as a whole.
 */
export const forgetUnanswered = () => pathDrafts.clear()

function draftOfPath(path: string) {
  if (!pathDrafts.has(path)) pathDrafts.set(path, new Draft())
  return pathDrafts.get(path)!
}

// Unlike `randomUUID`, this also works on a page that is served without TLS.
const newKey = () => crypto.getRandomValues(new Uint32Array(4)).join('-')

async function sendWrite<Reply extends ServiceReply>(
  path: string,
  request: object,
  draft: Draft,
  options: WriteOptions,
) {
  const reply = (await answerToWrite(path, request, draft, options)) as WriteReply<Reply>
  // Any other code says nothing about an earlier sending.
  if (reply.Code === 200 || reply.Code === 301) {
    draft.reset()
    forgetUnanswered()
  }

  if (reply.Code !== EXISTS_ALREADY) return accepted(path, reply, options)
  void showAlert([existsAlready(reply.Data), draft.adviceIfStored].filter(Boolean).join(' '))
  throw new ServiceFailure(path, reply)
}

const existsAlready = (record: unknown) =>
  `${typeof record === 'string' && record ? record : 'This record'} exists already: your first sending did arrive. What you have changed since was not saved.`

async function answerToWrite(path: string, request: object, draft: Draft, options: WriteOptions) {
  const {
    baseUrl = settings.serviceUrl,
    onNoAnswer = (_, advice) => showAlert(advice),
    onEmptyReply,
  } = options
  const key = draft.unansweredKey ?? newKey()
  try {
    return await untilGivenUp(
      (signal) => sendForm(baseUrl + path, { ...request, [WRITE_KEY]: key }, { signal }),
      NOT_ANSWERED,
    )
  } catch (error) {
    if (!(error instanceof NoAnswer)) throw error
    Log.d(`${path}: ${error.message}`)
    draft.unansweredKey = key
    if (onEmptyReply && error instanceof EmptyReply) onEmptyReply()
    else onNoAnswer(error.message, MAY_HAVE_ARRIVED)
    throw new ServiceFailure(path)
  }
}

function accepted<Reply extends ServiceReply>(path: string, reply: Reply, options: CallOptions) {
  const { accept = [], onRefusal = ({ Code, Data }) => errorMessage(Code, Data) } = options
  if (reply.Code === SIGNED_OUT && !options.isOpenPath) {
    void endLostSession()
    throw new ServiceFailure(path, reply)
  }
  if (reply.Code === 200 || accept === 'any' || accept.includes(reply.Code)) return reply
  onRefusal(reply)
  throw new ServiceFailure(path, reply)
}
