import type { Actions, Connection, SavedRequest } from './actions'
import { takeOut, type LongTexts } from './longTexts'

let connection: Promise<Connection> | undefined

/** Opens it at first use, so that a page that needs no database loads none. A failed opening is tried afresh. */
export function openDatabase() {
  return (connection ??= import('./connect')
    .then(({ connect }) => connect())
    .catch((error: unknown) => {
      connection = undefined
      throw error
    }))
}

export const isDatabaseInUse = () => !!connection

/** Where there is no worker, as in unit tests. */
export const installDatabase = (installed: Connection) => void (connection = Promise.resolve(installed))

/** One action of the worker as a function. Calls reach it in the order in which they were made. */
export const inWorker =
  <Name extends keyof Actions>(name: Name) =>
  async (...args: Parameters<Actions[Name]>) =>
    (await (
      await openDatabase()
    )(name, JSON.stringify(args))) as Awaited<ReturnType<Actions[Name]>>

/** Photos go to the worker as bytes, which it takes over without a copy. */
export async function saveRequest({ data, ...request }: SavedRequest) {
  const longTexts: LongTexts = new Map()
  const columns = Object.entries(data).map(([name, value]) => [
    name,
    value instanceof Object ? takeOut(value, longTexts) : value,
  ])
  const args = [{ ...request, data: Object.fromEntries(columns) }]
  const ask = await openDatabase()
  await ask('saveRequest', JSON.stringify(args), longTexts)
}
