import type { Contract, PathKind, ServiceReply } from '@/core/service'
import type { Accounts } from './accounts'
import type { Nesting, NestedMembers } from './nesting'
import type { Company, Employee } from '../company'

/** A request as a form delivers it: every value is a text, null the empty one, and an empty list or record isn't there at all. */
export type Received<T> = T extends readonly (infer Item)[]
  ? Received<Item>[] | undefined
  : T extends object
    ? { [Member in keyof T]: Received<T[Member]> }
    : T extends undefined
      ? undefined
      : T extends null
        ? never
        : string

export interface World {
  company: Company
  accounts: Accounts
}

export interface Context extends World {
  /** Who is signed in. */
  user: Employee
}

export type Asker = Pick<Context, 'company' | 'user'>

export interface Handler<Request, Reply> {
  /** The field that names the acting employee, by code or address; null where the request has none. */
  actor: (keyof Request & string) | null
  /** Answered also for a user who is no longer active. */
  isForInactive?: boolean
  /** Never set: it carries the type of the request. */
  request?: Request
  answer(request: Received<Request>, context: Context): Reply | Promise<Reply>
}

interface Creating<Reply> {
  /** Names the record that a reply has stored, such as "Order 4711"; nothing when it stored none. */
  created(reply: Reply): string | undefined
}

interface Nested<Request> {
  /** The request's records and lists. Every other field must be a text, or the request is refused at the door. */
  nested: Nesting<Request>
}

/** Of a path that takes several kinds of request, those of every kind. */
type NestedInAny<Request> = Request extends unknown ? NestedMembers<Request> : never

type HandlerOfKind<Kind extends PathKind, Request, Reply> = Handler<Request, Reply> &
  (Kind extends 'create' ? Creating<Reply> : unknown) &
  ([NestedInAny<Request>] extends [never] ? unknown : Nested<Request>)

/** A handler as the door sees it. */
export type AnyHandler = Handler<Record<string, string>, ServiceReply> &
  Partial<Creating<ServiceReply>> & { nested?: object }

/** One handler for each path of a contract. Each is called only for a signed-in user who acts as himself. */
export type Handlers<S extends Contract<S>> = {
  [Path in keyof S]: HandlerOfKind<S[Path]['kind'], S[Path]['request'], S[Path]['reply']>
}

export const ok = <Data>(Data: Data) => ({ Code: 200, Data })

/** Thrown anywhere below a handler, it becomes the reply. */
export class Refusal extends Error {
  constructor(
    readonly Code: number,
    reason: string,
    /** What the reply holds beside them. */
    readonly facts: Omit<ServiceReply, 'Code' | 'Data'> = {},
  ) {
    super(reason)
  }
}

/** A business refusal: the application shows the reason as it stands. */
export function refuse(reason: string, facts?: Refusal['facts']): never {
  throw new Refusal(300, reason, facts)
}

export function refuseIf(problem: string | undefined) {
  if (problem) refuse(problem.trim())
}

export function forbid(reason = 'You are not allowed to do this.'): never {
  throw new Refusal(403, reason)
}

export function notFound(reason = 'The record was not found.'): never {
  throw new Refusal(404, reason)
}

/** For the requests that name their actor inside a record, where the door doesn't look. */
export function checkActor(user: Employee, code: string | undefined) {
  if (code !== user.code) forbid('The request names another employee.')
}

/** A feature's own records, seeded at first use: `const ordersOf = featureState(seedOrders)`, then `ordersOf(company)`. */
export function featureState<State>(seed: (company: Company) => State) {
  const states = new WeakMap<Company, State>()
  return (company: Company): State => {
    if (!states.has(company)) states.set(company, seed(company))
    return states.get(company)!
  }
}
