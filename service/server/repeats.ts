// A device that got no answer sends its request again. It must get the first answer, not a second order.
import type { ServiceReply } from '@/core/service'
import { featureState, type Context } from './handler'

const answersOf = featureState(() => new Map<string, Promise<ServiceReply>>())

/** Judges a saved request only until it has been accepted. A copy that arrives meanwhile shares the outcome. */
export function acceptOnce(
  { TEMP_REQUEST_CODE, DEVICE_UID }: Record<string, string | undefined>,
  { company, user }: Context,
  judge: () => Promise<ServiceReply>,
) {
  if (!TEMP_REQUEST_CODE) return judge()
  const answers = answersOf(company)
  const key = JSON.stringify([user.code, DEVICE_UID, TEMP_REQUEST_CODE])
  const known = answers.get(key)
  if (known) return known

  // A copy, since the record in the reply lives on and changes.
  const answer = judge().then((reply) => structuredClone(reply))
  const forget = () => answers.delete(key)
  answers.set(key, answer)
  answer.then(({ Code }) => Code !== 200 && forget(), forget)
  return answer
}
