// The database's own thread: the screen never waits for SQLite or for a synchronisation.
import type { Actions, Connection } from './actions'
import { failureText } from './failureText'
import type { LongTexts } from './longTexts'

export type Question =
  { serviceUrl: string } | { action: keyof Actions; args: string; longTexts: LongTexts[] }
export type Answer = { id: number } & ({ result: unknown } | { failure: string })

let connection: Connection

async function answer(question: Question) {
  if ('action' in question) return connection(question.action, question.args, ...question.longTexts)
  connection = await (await import('./open')).open(question.serviceUrl)
}

addEventListener('message', async ({ data: question }: MessageEvent<Question & { id: number }>) => {
  const { id } = question
  try {
    const result = await answer(question)
    postMessage({ id, result } satisfies Answer, {
      transfer: result instanceof Uint8Array ? [result.buffer] : [],
    })
  } catch (error) {
    postMessage({ id, failure: failureText(error) } satisfies Answer)
  }
})
