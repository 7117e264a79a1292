import { ref, type Ref } from 'vue'
import { noteVisit, onRouteMatched } from '@/core/navigation'
import type { Route } from '@/core/route'
import { Draft } from '@/core/service'
import type { Section } from './description'
import { useForm } from './useForm'

export interface NewRecord<Args, Form> {
  route: Route<Args>
  blank(): Form
  describe(form: Form): Section<Form, never>[]
  /** At each arrival, with the blank record: what the choices offer. */
  start?(form: Form, args: Args): unknown
  /** After the failing rule's own message. */
  onInvalid?(): unknown
  /** A failure leaves the form as it is. */
  send(form: Form, draft: Draft): Promise<unknown>
  leave(): unknown
}

/** A form that is blank at each arrival, and makes one record however often it is sent. For a `FormPage`. */
export function useNewRecord<Args, Form>(description: NewRecord<Args, Form>) {
  const form = useForm(ref(description.blank()) as Ref<Form>, description.describe)
  const draft = new Draft()

  onRouteMatched(description.route, (args) => {
    draft.reset()
    form.reset(description.blank())
    return description.start?.(form.record.value, args)
  })

  async function submit() {
    if (!(await form.doValidations())) return description.onInvalid?.()
    const isStillHere = noteVisit()
    await description.send(form.record.value, draft)
    if (!isStillHere()) return
    form.reset(description.blank())
    await description.leave()
  }

  return { form, submit }
}
