// For tests: the back end over real HTTP, so that the form encoding and the checks at the door are part of them.
import { encodeForm } from '@/device/form'
import type { ServiceReply } from '@/core/service'
import { DEFAULT_ACCOUNTS, createWorld } from '../server/api'
import type { UserRecord } from '@/core/userRecord'
import type { Company } from '../company'
import type { handlers } from '../paths'
import { serve, type ServerOptions } from '../server/server'

export const PASSWORD = DEFAULT_ACCOUNTS.password

/** "ti" stands for ti@tova.example; a whole address stays as it is. */
export const addressOf = (account: string) => (account.includes('@') ? account : `${account}@tova.example`)

type Paths = typeof handlers
type Exchange<Path> = Path extends keyof Paths
  ? { request: NonNullable<Paths[Path]['request']>; reply: Awaited<ReturnType<Paths[Path]['answer']>> }
  : { request: object; reply: ServiceReply }

/** A back end of its own, with a fresh company. Close it at the end. */
export async function startService(options?: ServerOptions, company?: Company) {
  const world = createWorld(DEFAULT_ACCOUNTS, company)
  const server = await serve(world, options)

  /** One browser's worth of cookie. */
  function client(jar = { cookie: '' }) {
    return async <Path extends keyof Paths | (string & {})>(
      path: Path,
      request: Exchange<Path>['request'],
    ) => {
      const response = await fetch(`${server.url}api/${path}`, {
        method: 'POST',
        body: encodeForm(request as object),
        headers: jar,
      })
      jar.cookie = response.headers.get('set-cookie')?.split(';')[0] ?? jar.cookie
      return (await response.json()) as Exchange<Path>['reply']
    }
  }

  async function signIn(account: string, password = PASSWORD) {
    const jar = { cookie: '' }
    const post = client(jar)
    const reply = await post('Login/GetLoggedInUserInfo', { Email: addressOf(account), Pwd: password })
    if (reply.Code !== 200) throw new Error(`${account} could not sign in`)
    return { post, user: reply.Data as UserRecord, cookie: jar.cookie }
  }

  return { ...world, ...server, client, signIn }
}

export type TestService = Awaited<ReturnType<typeof startService>>
