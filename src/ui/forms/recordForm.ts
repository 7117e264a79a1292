import { ref, type Ref } from 'vue'
import { showAlert } from '@/core/feedback'
import { currentMatch, noteVisit, returnTo } from '@/core/navigation'
import type { Route } from '@/core/route'
import { Draft, ServiceFailure } from '@/core/service'
import { EXISTS_ALREADY } from '@/device/http'
import { useRecord } from '../page/record'
import type { Section } from './description'
import { useForm } from './useForm'

interface RecordForm<Form, Args, Stored> {
  routes: { create: Route; update: Route<Args>; detail?: Route; list: Route }
  blank(): Form
  /** The new one is blank at each arrival. Otherwise it keeps its entries until they are saved. */
  startsBlank?: boolean
  read(args: Args): Promise<Stored>
  formOf(stored: Stored): Form
  describe(form: Form, stored?: Stored): Section<Form, never>[]
  /** At each arrival: empties the slots, and reads what the choices offer. */
  start(form: Form, stored?: Stored): Promise<unknown>
  /** Before the checks. */
  tidy?(form: NoInfer<Form>): void
  /** Each resolves with what the user is told, if anything. */
  create(form: Form, draft: Draft): Promise<string | void>
  update(form: Form, stored: Stored): Promise<string>
}

/**
 * One form for a new record and for a stored one; each of its two routes has a screen of its own.
 * The stored one is read at each arrival.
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
    else if (isSpent || description.startsBlank) startAfresh()
    await description.start(form.record.value, stored)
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
    description.tidy?.(form.record.value)
    if (!(await form.doValidations())) return
    const stored = record.data?.stored
    const isStillHere = noteVisit()
    const outcome = await (stored ? description.update(form.record.value, stored) : create())
    if (outcome) void showAlert(outcome)
    if (isStillHere()) await returnTo(routes.list, routes.detail && [routes.detail])
  }

  return { isUpdate, record, form, submit }
}
