import { once } from 'node:events'
import type { AddressInfo } from 'node:net'
import { fileURLToPath } from 'node:url'
import compression from 'compression'
import express, { type RequestHandler } from 'express'
import { createApi } from './api'
import type { World } from './handler'

export const DIST = fileURLToPath(new URL('../../dist', import.meta.url))

export interface ServerOptions {
  port?: number
  host?: string
  /** The path under which the pages lie, from "/" to "/". */
  base?: string
  pages?: RequestHandler
  /** Sees every request first. */
  intercept?: RequestHandler
}

/** The application and its back end on one port; any free one by default. */
export async function serve(world: World, options: ServerOptions = {}) {
  const { port = 0, host = '127.0.0.1', base = '/', pages = express.static(DIST), intercept } = options
  const app = express().disable('x-powered-by')
  if (intercept) app.use(intercept)
  const server = app
    .use(compression())
    .use(`${base}api`, createApi(world))
    // Their names change with their content, so that no phone needs to ask for one again.
    .use(`${base}assets`, express.static(`${DIST}/assets`, { immutable: true, maxAge: '1y' }))
    .use(base, pages)
    .listen(port, host)
  // After the default five seconds, a busy client would send into a connection that is just being closed.
  server.keepAliveTimeout = 120_000
  await once(server, 'listening')

  const shownHost = ['0.0.0.0', '::'].includes(host) ? 'localhost' : host
  return {
    url: `http://${shownHost}:${(server.address() as AddressInfo).port}${base}`,
    async close() {
      if (!server.listening) return
      server.close().closeAllConnections()
      await once(server, 'close')
    },
  }
}
