import { ref, type Ref } from 'vue'
import { askBeforeLeaving, noteVisit, onRouteMatched } from '@/core/navigation'
import type { Route } from '@/core/route'
import type { Draft } from '@/core/service'
import type { Section } from './description'
import { recordDraft } from './recordDraft'
import { useForm } from './useForm'

export interface NewRecord<Args, Form> {
  /** Begins the question to whoever leaves it half filled: "This meeting isn't submitted." */
  unfinished: string
  route: Route<Args>
  blank(): Form
  /** Tells the record from the next one. */
  nameOf(form: NoInfer<Form>): unknown
  describe(form: Form): Section<Form, never>[]
  /** At each arrival, with the blank record: what the choices offer. Whatever it fills in, it does before it waits. */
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
  const draft = recordDraft(description.nameOf)

  onRouteMatched(description.route, (args) => {
    draft.reset()
    form.reset(description.blank())
    const started = description.start?.(form.record.value, args)
    // Not once the choices have been read: the user may have begun by then.
    form.entries.settle()
    return started
  })
  askBeforeLeaving(description.route, {
    unfinished: description.unfinished,
    isFilled: form.entries.isChanged,
  })

  async function submit() {
    if (!(await form.doValidations())) return description.onInvalid?.()
    const isStillHere = noteVisit()
    await draft.send(form.record.value, description.send)
    if (!isStillHere()) return
    form.reset(description.blank())
    await description.leave()
  }

  return { form, submit }
}
