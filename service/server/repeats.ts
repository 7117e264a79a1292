// Whoever got no answer sends his write again, and so does a browser by itself. It must not count twice.
import { createHash } from 'node:crypto'
import type { ServiceReply } from '@/core/service'
import { EXISTS_ALREADY } from '@/device/http'
import { featureState, type AnyHandler, type Context } from './handler'

interface Write extends Pick<AnyHandler, 'created'> {
  path: string
  /** Absent on a read, and on a request that has waited on a device. */
  key?: string
  form: Record<string, string | undefined>
}

interface Stored {
  digest: string
  reply: ServiceReply
}

/** For each key, what its sendings have stored once the latest of them has been judged. */
const storedOf = featureState(() => new Map<string, Promise<Stored | undefined>>())

const digestOf = (form: object) => createHash('sha256').update(JSON.stringify(form)).digest('base64')

/**
 * Answers a repeat with the first answer, if that one stored something. A repeat with other entries is refused
 * where the first has created a record, and counts as new elsewhere. Sendings under one key take turns.
 */
export function acceptOnce(
  { path, key, form, created }: Write,
  { company, user }: Pick<Context, 'company'> & Partial<Context>,
  judge: () => Promise<ServiceReply>,
) {
  const { TEMP_REQUEST_CODE, DEVICE_UID } = form
  if (!key && !TEMP_REQUEST_CODE) return judge()
  const name = JSON.stringify([path, user?.code, key ?? [DEVICE_UID, TEMP_REQUEST_CODE]])
  // A device's request never counts as changed: a newer build may send it with other fields.
  const digest = key ? digestOf(form) : ''
  const hasStored = (reply: ServiceReply) => [200, 301].includes(reply.Code) && (!created || !!created(reply))

  async function answerAfter(first?: Stored): Promise<ServiceReply> {
    if (first?.digest === digest) return first.reply
    if (first && created) return { Code: EXISTS_ALREADY, Data: created(first.reply) }
    // A copy, since the record in the reply lives on and changes.
    return structuredClone(await judge())
  }

  const stored = storedOf(company)
  const before = stored.get(name) ?? Promise.resolve(undefined)
  const answer = before.then(answerAfter)
  stored.set(
    name,
    answer
      .then<Stored | undefined>((reply) => (hasStored(reply) ? { digest, reply } : before))
      .catch(() => before),
  )
  return answer
}
