// A host that brings the next build, and on the way to which somebody else may answer in the place of a file.
import { cpSync, readFileSync, readdirSync, renameSync, writeFileSync } from 'node:fs'
import { basename } from 'node:path'
import express, { type RequestHandler } from 'express'
import { createCompany } from '../../service/company'
import { DIST } from '../../service/server/server'
import { startService, type TestService } from '../../service/testing/testService'

/** As a network does it that wants a sign-in. The browser may keep the answer for a year. */
export const loginPage: RequestHandler = (_request, response) =>
  void response.set('Cache-Control', 'max-age=31536000').type('html').send('<h1>Room number and surname</h1>')

/** As simple gateways do it, which don't say what they send. */
export const untypedPage: RequestHandler = (_request, response) =>
  void response.end('<h1>Room number and surname</h1>')

/** As some hosts do it for a file that isn't there yet. */
export const indexPage: RequestHandler = (_request, response) => response.sendFile(`${DIST}/index.html`)

/** As in a real one, scripts and styles have other names, and what hasn't changed keeps its own. */
function makeNextBuild(build: string, next: string) {
  cpSync(build, next, { recursive: true })
  const names = readdirSync(`${next}/assets`).filter((file) => /\.(js|css)$/.test(file))
  const anyName = new RegExp(names.join('|').replaceAll('.', '\\.'), 'g')
  const rename = (text: string) => text.replace(anyName, (name) => name.replace('.', '2.'))
  for (const name of names) renameSync(`${next}/assets/${name}`, `${next}/assets/${rename(name)}`)
  for (const file of readdirSync(next, { recursive: true, encoding: 'utf8' })) {
    if (!/\.(js|css|html)$/.test(file)) continue
    const text = rename(readFileSync(`${next}/${file}`, 'utf8'))
    writeFileSync(`${next}/${file}`, text.replaceAll('"revision":"', '"revision":"2'))
  }
}

/** "app.js" for "/assets/app-DXAMvay_.js". */
const withoutHash = (path: string) => basename(path).replace(/-[\w-]{8}2?(?=\.)/, '')

interface Host extends TestService {
  /** What answers when the application is stored, such as `{ 'app.js': loginPage }`. An open page still gets the file. */
  instead: Record<string, RequestHandler | undefined>
  /** Puts the next build in the place of this one, whose scripts and styles are gone then. */
  release(): void
}

/** Makes the next build in the folder `next`. Close it at the end. */
export async function startHost(build: string, next: string): Promise<Host> {
  let pages = express.static(build)
  const intercept: RequestHandler = (request, response, goOn) => {
    if (request.path.startsWith('/api/')) return goOn()
    const isForStore = request.get('Referer')?.endsWith('/sw.js')
    const interfere = isForStore && host.instead[withoutHash(request.path)]
    if (interfere) return interfere(request, response, goOn)
    return pages(request, response, () => response.sendStatus(404))
  }
  function release() {
    makeNextBuild(build, next)
    pages = express.static(next)
  }
  const service = await startService({ intercept }, createCompany(new Date(), 'small'))
  const host: Host = { ...service, instead: {}, release }
  return host
}
