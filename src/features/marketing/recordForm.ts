import { ref, type Ref } from 'vue'
import { showAlert } from '@/core/feedback'
import { currentMatch, noteVisit, returnTo } from '@/core/navigation'
import type { Route } from '@/core/route'
import { Draft, ServiceFailure } from '@/core/service'
import { EXISTS_ALREADY } from '@/device/http'
import type { Section } from '@/ui/forms/description'
import { useForm } from '@/ui/forms/useForm'
import { useRecord } from '@/ui/page/record'

interface RecordForm<Form, Args, Stored> {
  routes: { create: Route; update: Route<Args>; detail: Route; list: Route }
  blank(): Form
  read(args: Args): Promise<Stored>
  formOf(stored: Stored): Form
  describe(form: Form, stored?: Stored): Section<Form, never>[]
  /** At each arrival: empties the slots, and reads what the choices offer. */
  start(form: Form): Promise<unknown>
  /** Before the checks. */
  tidy(form: NoInfer<Form>): void
  /** Each resolves with what the user is told. */
  create(form: Form, draft: Draft): Promise<string>
  update(form: Form, stored: Stored): Promise<string>
}

/**
 * One form for a new record and for a stored one; each of its two routes has a screen of its own.
 * The new one keeps its entries until they are saved. The stored one is read at each arrival.
 */
export function useRecordForm<Form, Args, Stored>(description: RecordForm<Form, Args, Stored>) {
  const { routes } = description
  const isUpdate = currentMatch.value?.name === routes.update.name
  const draft = new Draft()
  /** An earlier sending of these entries has turned out to be stored. */
  let isSpent = false

  const record = useRecord((isUpdate ? routes.update : routes.create) as Route<Args>, async (args) => {
    const stored = isUpdate ? await description.read(args) : undefined
    if (stored) form.reset(description.formOf(stored))
    else if (isSpent) startAfresh()
    await description.start(form.record.value)
    return { stored }
  })
  const form = useForm(ref(description.blank()) as Ref<Form>, (entries) =>
    description.describe(entries, record.data?.stored),
  )

  function startAfresh() {
    isSpent = false
    draft.reset()
    form.reset(description.blank())
  }

  async function create() {
    try {
      const outcome = await description.create(form.record.value, draft)
      startAfresh()
      return outcome
    } catch (error) {
      isSpent ||= error instanceof ServiceFailure && error.reply?.Code === EXISTS_ALREADY
      throw error
    }
  }

  async function submit() {
    description.tidy(form.record.value)
    if (!(await form.doValidations())) return
    const stored = record.data?.stored
    const isStillHere = noteVisit()
    void showAlert(await (stored ? description.update(form.record.value, stored) : create()))
    if (isStillHere()) await returnTo(routes.list, [routes.detail])
  }

  return { isUpdate, record, form, submit }
}
