/*
 * Answers the API over HTTP: a posted form is parsed, matched to an open or a guarded handler and
 * answered with a JSON envelope, while stored files go out by GET. The session decides how large a
 * body parseForm accepts; respond then hands path, form and token to answer, which runs the
 * handler through acceptOnce. Refusals thrown on the way end in sendFailure. Requests share the
 * company and accounts held in one World.
 */
import express, { type ErrorRequestHandler, type Request, type RequestHandler, type Response } from 'express'
import type { ServiceReply } from '@/core/service'
import { SIGNED_OUT, WRITE_KEY } from '@/device/http'
import { Accounts, type AccountSettings } from './accounts'
import { createCompany, type Company } from '../company'
import { Refusal, forbid, notFound, type AnyHandler, type Context, type World } from './handler'
import { ordersOf as ibOrdersOf } from '../features/orders/ibOrder/ibOrder'
import { ordersOf } from '../features/orders/newOrder/newOrder'
import { salesOrdersOf } from '../features/orders/salesOrder/samples'
import { login, type OpenContext } from '../features/signin/login'
import { handlers } from '../paths'
import { isNestedAs } from './nesting'
import { acceptOnce } from './repeats'
import { readFile } from './storedFiles'

const COOKIE = 'tova_session'
const COOKIE_LIFE = 365 * 24 * 60 * 60 * 1000

type Form = Record<string, string>

/**
 * In a Map, a path such as constructor finds nothing, where a plain object would yield an
 * inherited member.
 */
const openPaths = new Map(
  Object.entries(login as Record<string, (form: Form, context: OpenContext) => ServiceReply>),
)
const guardedPaths = new Map(Object.entries(handlers as object as Record<string, AnyHandler>))

export const DEFAULT_ACCOUNTS = { password: 'Field#2026', answer: 'Nashik' }

export function createWorld(
  settings: AccountSettings = DEFAULT_ACCOUNTS,
  company: Company = createCompany(),
): World {
  // Their invoices are part of every figure, so they can't wait until somebody looks at an order.
  for (const sampleOrdersOf of [ordersOf, salesOrdersOf, ibOrdersOf]) sampleOrdersOf(company)
  return { company, accounts: new Accounts(company.employees, settings) }
}

const notSignedIn = () => new Refusal(SIGNED_OUT, 'Not signed in.')

/**
 * Open paths are tried first and need no session. For the others the order is path, session,
 * nesting, so a signed-out caller is told to sign in before any field is judged.
 */
function answer(path: string, body: Form, context: OpenContext) {
  const { company, accounts, token } = context
  // The write key is split off for acceptOnce, so handlers get a form without it.
  const { [WRITE_KEY]: key, ...form } = body
  const open = openPaths.get(path)
  if (open) {
    checkNesting(body)
    return acceptOnce({ path, key, form }, { company }, async () => open(form, context))
  }

  const handler = guardedPaths.get(path) ?? notFound(`There is no path ${path}.`)
  const user = accounts.signedIn(token)
  if (!user) throw notSignedIn()
  checkNesting(body, handler.nested)
  const signedIn = { company, accounts, user }
  return acceptOnce({ path, key, form, created: handler.created }, signedIn, () =>
    judge(handler, form, signedIn),
  )
}

/**
 * The extended parser turns a[b]=1 into an object although Form promises strings, so this has to
 * run before a handler relies on the type.
 */
function checkNesting(form: Form, nesting: object = {}) {
  if (!isNestedAs(form, nesting)) throw new Refusal(400, 'A field is not of the kind that this path takes.')
}

async function judge(handler: AnyHandler, form: Form, context: Context) {
  const { user } = context
  if (!user.active && !handler.isForInactive) forbid('The user is inactive.')
  if (handler.actor) {
    // A missing field becomes the text "undefined" and is compared like any other. Codes must
    // match exactly; an e-mail may differ in case, which relies on user.email being lower case.
    const named = String(form[handler.actor])
    if (named !== user.code && named.toLowerCase() !== user.email)
      forbid('The request names another employee.')
  }
  return handler.answer(form, context)
}

/**
 * From "a=1; tova_session=ab12" this takes "ab12"; without the cookie it gives an empty string.
 */
const tokenOf = (request: Request) =>
  new RegExp(`(?:^|; )${COOKIE}=(\\w+)`).exec(request.headers.cookie ?? '')?.[1] ?? ''

function sendFile({ company, accounts }: World, request: Request, response: Response) {
  const user = accounts.signedIn(tokenOf(request))
  if (!user) return void response.sendStatus(401)
  // An inactive user gets the same 404 as for a file that isn't found.
  const file = user.active ? readFile(company, user, String(request.params.id)) : undefined
  if (!file) return void response.sendStatus(404)
  response
    .type(file.type)
    .set({ 'X-Content-Type-Options': 'nosniff', 'Cache-Control': 'private, no-cache' })
    .send(file.content)
}

async function respond(world: World, request: Request, response: Response) {
  const token = tokenOf(request)
  // Only open paths receive this, as the context built for guarded ones leaves it out. The cookie
  // is limited to the path where the router is mounted.
  const setToken = (value: string) =>
    response.cookie(COOKIE, value, {
      httpOnly: true,
      sameSite: 'lax',
      maxAge: COOKIE_LIFE,
      path: request.baseUrl,
    })
  // The leading slash goes, so /Offline/PingTest is looked up as Offline/PingTest.
  response.json(await answer(request.path.slice(1), request.body ?? {}, { ...world, token, setToken }))
}

// A new customer's twelve photos of up to 10 MB, and a long cart, are far beyond the parser's own limits.
const largeForm = express.urlencoded({ extended: true, limit: '200mb', parameterLimit: 100_000 })
const smallForm = express.urlencoded({ extended: true })

const parseForm =
  ({ accounts }: World): RequestHandler =>
  (request, response, next) => {
    if (accounts.signedIn(tokenOf(request))) return largeForm(request, response, next)
    // Whatever the small parser rejects, a signed-out caller sees the sign-in refusal; a body that
    // fits goes on, as open paths need it.
    smallForm(request, response, (error?: unknown) => next(error && notSignedIn()))
  }

// eslint-disable-next-line @typescript-eslint/no-unused-vars -- Express knows an error handler by its four parameters
const sendFailure: ErrorRequestHandler = (error, request, response, _next) => {
  // No HTTP status is set, so callers must read Code. The facts are spread last and would replace
  // Code or Data of the same name.
  if (error instanceof Refusal)
    return void response.json({ Code: error.Code, Data: error.message, ...error.facts })
  // Parser and router errors carry a 4xx status; an error without one fails this comparison and is
  // logged as a 500.
  if (error?.status < 500) return void response.json({ Code: 400, Data: 'The request could not be read.' })
  console.error(request.path, error)
  response.json({ Code: 500, Data: 'The request could not be processed.' })
}

/**
 * The error handler comes last because Express passes errors only to handlers registered after the
 * failing one.
 */
export function createApi(world: World) {
  return express
    .Router()
    .get('/files/:id/:name', (request, response) => sendFile(world, request, response))
    .post('/*path', parseForm(world), (request, response) => respond(world, request, response))
    .use(sendFailure)
}
