import { onScopeDispose, ref, type Ref } from 'vue'
import { compareEntries, holdEntries } from '@/core/entries'
import { showDone } from '@/core/feedback'
import { askBeforeLeaving, currentMatch, noteVisit, returnTo } from '@/core/navigation'
import type { Route } from '@/core/route'
import type { Draft } from '@/core/service'
import { useRecord } from '../page/record'
import type { Section } from './description'
import { recordDraft } from './recordDraft'
import { useForm } from './useForm'

const HOW_TO_CORRECT =
  'To correct it, open it in its list. Sent again under another name, it becomes a further one.'

interface RecordForm<Form, Args, Stored> {
  /** Begins the question to whoever would lose his entries: "This farmer isn't submitted." */
  unfinished: string
  routes: { create: Route; update: Route<Args>; detail?: Route; list: Route }
  blank(): Form
  /** Tells a new record from the next one. */
  nameOf(form: NoInfer<Form>): unknown
  /** The new one is blank at each arrival. Otherwise it keeps its entries until they are saved. */
  startsBlank?: boolean
  read(args: Args): Promise<Stored>
  formOf(stored: Stored): Form
  describe(form: Form, stored?: Stored): Section<Form, never>[]
  /** What of it the user would miss, if not all. A list of removed rows also holds those that he had just added. */
  entered?(form: NoInfer<Form>): unknown
  /** At each arrival: reads what the choices offer. */
  start(form: Form, stored?: Stored): Promise<unknown>
  /** Before the checks. */
  tidy?(form: NoInfer<Form>): void
  /** After the failing rule's own message. */
  onInvalid?(): unknown
  /** Each resolves with what the user is told. */
  create(form: Form, draft: Draft): Promise<string>
  update(form: Form, stored: Stored): Promise<string>
}

/**
 * One form for a new record and for a stored one; each of its two routes has a screen of its own.
 * The stored one is read at each arrival.
 */
export function useRecordForm<Form, Args, Stored>(description: RecordForm<Form, Args, Stored>) {
  const { routes } = description
  const isUpdate = currentMatch.value?.name === routes.update.name
  const route = (isUpdate ? routes.update : routes.create) as Route<Args>
  const draft = recordDraft(description.nameOf, HOW_TO_CORRECT)

  const record = useRecord(route, async (args) => {
    const stored = isUpdate ? await description.read(args) : undefined
    if (stored) form.reset(description.formOf(stored))
    else if (description.startsBlank) startAfresh()
    const isKept = form.entries.isChanged()
    await description.start(form.record.value, stored)
    if (!isKept) form.entries.settle()
    return { stored }
  })
  const form = useForm(
    ref(description.blank()) as Ref<Form>,
    (entries) => description.describe(entries, record.data?.stored),
    description.entered,
  )
  const entries = {
    unfinished: description.unfinished,
    isFilled: () => !!record.data && form.entries.isChanged(),
  }
  if (isUpdate || description.startsBlank) askBeforeLeaving(route, entries)
  else onScopeDispose(holdEntries(entries, 'every screen'))

  function startAfresh() {
    draft.reset()
    form.reset(description.blank())
  }

  const lastSent = compareEntries(() => form.record.value)
  let isOnSameVisit = noteVisit()

  async function create() {
    // On a later visit, what was sent without an answer serves as the beginning of another record.
    if (!isOnSameVisit() && lastSent.isChanged()) draft.reset()
    isOnSameVisit = noteVisit()
    lastSent.settle()
    const outcome = await draft.send(form.record.value, description.create)
    startAfresh()
    return outcome
  }

  async function submit() {
    description.tidy?.(form.record.value)
    if (!(await form.doValidations())) return description.onInvalid?.()
    const stored = record.data?.stored
    const isStillHere = noteVisit()
    const outcome = await (stored ? description.update(form.record.value, stored) : create())
    form.entries.settle()
    void showDone(outcome)
    if (isStillHere()) await returnTo(routes.list, routes.detail && [routes.detail])
  }

  return { isUpdate, record, form, submit }
}
