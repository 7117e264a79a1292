import type { Actions, Connection } from './actions'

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
