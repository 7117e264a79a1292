import { computed, proxyRefs, shallowRef } from 'vue'
import { useLoader } from '@/core/loader'
import { onRouteMatched } from '@/core/navigation'
import type { Route } from '@/core/route'
import type { Draft } from '@/core/service'
import { isChangeable } from '@/device/sync/sendingState'
import { nameCustomers } from '@/features/customers/CustomerDao'
import { useMarks } from '@/ui/forms/marks'
import { actor } from '../calls'
import type { ByCustomer, ByRequest, FileSlots, LoadedLimit, OpenedForm } from '../contract'
import { useRequestSteps, type Decision } from '../requestSteps'
import type { FormRoute } from '../routes'
import { mayDecide } from '../status'
import {
  entriesOf,
  formChecks,
  fromAmounts,
  limitFormOf,
  submitChecks,
  type LimitForm,
  type LimitRules,
} from './arithmetic'
import { slotsOf } from './attachments'

export interface LimitLine {
  title: string
  route: FormRoute
  summary: Route
  rules: LimitRules
  /** See `RequestFrame`. */
  ofDevice?: string
  getRequesterForm(request: ByCustomer): Promise<OpenedForm<LoadedLimit>>
  getRequesterFormView(request: ByRequest): Promise<LoadedLimit>
  submit(form: LimitForm, files: FileSlots, draft: Draft): Promise<unknown>
  reject(form: LimitForm, reason: string): Promise<unknown>
}

/** The state of a limit form, and what both lines do alike with it. */
export function useLimitRequest(line: LimitLine) {
  const isNew = shallowRef(true)
  const form = shallowRef<LimitForm>()
  const files = shallowRef<FileSlots>({})
  const fields = useMarks()
  let code = ''
  const steps = useRequestSteps({
    flow: [line.route],
    summary: line.summary,
    isNew,
    read: () => [form.value && entriesOf(form.value), files.value],
    reread,
  })

  const { data, state, load, clear } = useLoader(async () => {
    const opened: OpenedForm<LoadedLimit> = isNew.value
      ? await line.getRequesterForm({ CustomerUID: code, ...actor() })
      : { record: await line.getRequesterFormView({ Request_Code: code, ...actor() }) }
    await nameCustomers([opened.record])
    return opened
  })
  const sending = computed(() => data.value?.sending)

  async function open() {
    const { Attachments, ...record } = (await load()).record
    form.value = limitFormOf(line.rules, record)
    files.value = slotsOf(Attachments)
    fields.marks.clear()
    steps.entries.settle()
  }

  /** What the approver has changed stays, while the decision is still his. */
  async function reread() {
    const entered = entriesOf(form.value!)
    await open()
    const { Customer_Enhance_CL_Justification } = form.value!
    const isHis = mayDecide(form.value!)
    if (isHis)
      form.value = fromAmounts(line.rules, { ...form.value!, ...entered, Customer_Enhance_CL_Justification })
    return isHis
  }

  onRouteMatched(line.route, ({ fType, id }) => {
    isNew.value = fType !== 'view'
    code = id
    form.value = undefined
    clear()
    steps.draft.reset()
    steps.entries.settle()
    return open()
  })

  const validateForm = () => fields.passes(formChecks(line.rules), () => form.value!)

  async function submitRequest() {
    const entered = form.value!
    if (await fields.passes(submitChecks(line.rules), () => form.value!))
      await steps.submit((draft) => line.submit(entered, files.value, draft))
  }

  const decide = (decision: Decision) => steps.decide(form.value!, decision)

  return proxyRefs({
    line,
    isNew,
    form,
    /** The request as it was last read. */
    stored: computed(() => data.value?.record),
    files,
    fields,
    state,
    sending,
    isEditable: computed(() => isNew.value && (!sending.value || isChangeable(sending.value))),
    open,
    reread,
    validateForm,
    submitRequest,
    decide,
    reject: () =>
      decide({
        title: 'Reject Request',
        missing: 'Enter the reason',
        send: (reason) => line.reject(form.value!, reason),
      }),
  })
}

export type LimitRequest = ReturnType<typeof useLimitRequest>
