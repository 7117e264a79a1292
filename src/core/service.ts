import {
  EmptyReply,
  NoAnswer,
  SIGNED_OUT,
  UNREADABLE,
  isRecord,
  sendForm,
  type ServiceReply,
} from '@/device/http'
import { settings } from '@/device/settings'
import { Handled } from './failures'
import { showAlert, showToast, whileBusy } from './feedback'
import { Log } from './log'
import { endLostSession } from './session'

export type { ServiceReply }

/** A feature's service paths, each with what is sent and what comes back. */
export type Contract<S> = { [Path in keyof S]: { request: object; reply: ServiceReply } }

/** A call that didn't succeed. The user has been told. */
export class ServiceFailure extends Handled {
  constructor(
    path: string,
    /** The refusal; absent when no answer came, so that nobody knows whether the request arrived. */
    readonly reply?: ServiceReply,
  ) {
    super(`${path}: ${reply ? `code ${reply.Code}` : 'no answer'}`)
  }
}

export interface CallOptions<Reply = ServiceReply> {
  /** Codes beside 200 that the caller deals with itself. */
  accept?: number[] | 'any'
  /** Whether a reply with code 200 has the shape that the caller relies on. One that hasn't counts as no answer. */
  isSound?: (reply: Reply) => boolean
  /** Tells the user of a refusal, in place of the code's message. */
  onRefusal?: (reply: ServiceReply) => unknown
  /** Tells the user that no answer came, in place of the passing note. */
  onNoAnswer?: (statusText: string) => unknown
  /** Tells the user of a reply with nothing in it, which otherwise counts as no answer. */
  onEmptyReply?: () => unknown
  /** For the paths that are open to everybody: no refusal of theirs means that a sign-in has ended. */
  isOpenPath?: boolean
  /** Not started by the user: blocks nothing, and says nothing when no answer comes. */
  background?: 'line' | 'unseen'
  /** In milliseconds; a later answer counts as none. Only for reads that have something to fall back on. */
  timeLimit?: number
  baseUrl?: string
  method?: 'POST' | 'GET'
}

const CODE_MESSAGES: Record<string, string> = {
  301: 'This record already exists.',
  400: 'The service could not understand the request.',
  403: 'You are not allowed to do this.',
  404: 'The record was not found.',
  500: 'The service ran into a problem. Please try again later.',
  'Error!': 'The record could not be read.',
}

/** Shows what a code means. Code 300 carries its own text. */
export function errorMessage(code: number | string, data?: unknown) {
  const ownText = Number(code) === 300 && typeof data === 'string' && data
  void showAlert(ownText || CODE_MESSAGES[code] || `The service refused the request (code ${code}).`)
}

/** For `isSound`: whether each of the named members of a record is a list. */
export function hasLists<T>(record: T, ...members: (keyof NonNullable<T> & string)[]) {
  return isRecord(record) && members.every((member) => Array.isArray(record[member]))
}

/**
 * The `call` of a Dao. It resolves with the reply on code 200 or an accepted code.
 * In every other case the user is told and a `ServiceFailure` is thrown.
 */
export function serviceClient<S extends Contract<S>>() {
  return <Path extends keyof S & string>(
    path: Path,
    request: S[Path]['request'],
    options: CallOptions<S[Path]['reply']> = {},
  ) => {
    const exchange = () => callService(path, request, options)
    if (options.background === 'unseen') return exchange()
    return whileBusy(exchange, options.background ?? 'blocking')
  }
}

async function callService<Reply extends ServiceReply>(
  path: string,
  request: object,
  options: CallOptions<Reply>,
) {
  const { accept = [], onRefusal = ({ Code, Data }) => errorMessage(Code, Data) } = options
  const reply = await answerOf(path, request, options)

  if (reply.Code === SIGNED_OUT && !options.isOpenPath) {
    void endLostSession()
    throw new ServiceFailure(path, reply)
  }
  if (reply.Code === 200 || accept === 'any' || accept.includes(reply.Code)) return reply
  onRefusal(reply)
  throw new ServiceFailure(path, reply)
}

async function answerOf<Reply extends ServiceReply>(
  path: string,
  request: object,
  options: CallOptions<Reply>,
) {
  const { baseUrl = settings.serviceUrl, method, isSound, background, onNoAnswer, onEmptyReply } = options
  const signal = options.timeLimit ? AbortSignal.timeout(options.timeLimit) : undefined
  try {
    const reply = (await sendForm(baseUrl + path, request, { method, signal })) as Reply
    if (reply.Code === 200 && isSound && !isSound(reply)) throw new NoAnswer(UNREADABLE)
    return reply
  } catch (error) {
    if (!(error instanceof NoAnswer)) throw error
    Log.d(`${path}: ${error.message}`)
    if (onEmptyReply && error instanceof EmptyReply) onEmptyReply()
    else if (onNoAnswer) onNoAnswer(error.message)
    else if (!background) showToast('The service could not be reached.')
    throw new ServiceFailure(path)
  }
}
