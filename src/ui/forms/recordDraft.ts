import { Draft, ServiceFailure } from '@/core/service'
import { EXISTS_ALREADY } from '@/device/http'

/**
 * The draft of the new record in a form, however often it is sent. After no answer, the user may correct a letter or
 * type the next record over it. Told that the first one exists, he knows what he does when he sends another name.
 */
export function recordDraft<Form>(nameOf: (form: Form) => unknown, adviceIfStored?: string) {
  const draft = new Draft(adviceIfStored)
  let firstName: string
  let isKnownToExist = false

  function reset() {
    draft.reset()
    isKnownToExist = false
  }

  async function send<Outcome>(form: Form, create: (form: Form, draft: Draft) => Promise<Outcome>) {
    const name = JSON.stringify(nameOf(form))
    if (isKnownToExist && name !== firstName) reset()
    if (!draft.unansweredKey) firstName = name
    try {
      return await create(form, draft)
    } catch (error) {
      isKnownToExist ||= error instanceof ServiceFailure && error.reply?.Code === EXISTS_ALREADY
      throw error
    }
  }

  return { send, reset }
}
