import { computed, proxyRefs, shallowRef } from 'vue'
import { showAlert } from '@/core/feedback'
import { useLoader } from '@/core/loader'
import { onRouteMatched } from '@/core/navigation'
import type { Route } from '@/core/route'
import { isChangeable } from '@/core/sending'
import type { Draft } from '@/core/service'
import { actor } from '../calls'
import type { ByCustomer, ByRequest, FileSlots, LoadedLimit, OpenedForm } from '../contract'
import { rejection, useRequestSteps, type Decision } from '../requestSteps'
import type { FormRoute } from '../routes'
import { limitFormOf, submitProblem, type LimitForm, type LimitRules } from './arithmetic'
import { slotsOf } from './attachments'

export interface LimitLine {
  title: string
  route: FormRoute
  summary: Route
  rules: LimitRules
  getRequesterForm(request: ByCustomer): Promise<OpenedForm<LoadedLimit>>
  getRequesterFormView(request: ByRequest): Promise<LoadedLimit>
  submit(form: LimitForm, files: FileSlots, draft: Draft): Promise<unknown>
  reject(form: LimitForm, reason: string): Promise<unknown>
}

/** The state of a limit form, and what both lines do alike with it. */
export function useLimitRequest(line: LimitLine) {
  const steps = useRequestSteps(line.summary)
  const isNew = shallowRef(true)
  const form = shallowRef<LimitForm>()
  const files = shallowRef<FileSlots>({})
  let code = ''

  const { data, state, load, clear } = useLoader(async (): Promise<OpenedForm<LoadedLimit>> =>
    isNew.value
      ? line.getRequesterForm({ CustomerUID: code, ...actor() })
      : { record: await line.getRequesterFormView({ Request_Code: code, ...actor() }) },
  )
  const sending = computed(() => data.value?.sending)

  async function open() {
    const { Attachments, ...record } = (await load()).record
    form.value = limitFormOf(line.rules, record)
    files.value = slotsOf(Attachments)
  }

  onRouteMatched(line.route, ({ fType, id }) => {
    isNew.value = fType !== 'view'
    code = id
    form.value = undefined
    clear()
    steps.draft.reset()
    return open()
  })

  function submitRequest() {
    const entered = form.value!
    const problem = submitProblem(line.rules, entered)
    return problem ? showAlert(problem) : steps.submit((draft) => line.submit(entered, files.value, draft))
  }

  const decide = (decision: Decision) => steps.decide(form.value!, decision)

  return proxyRefs({
    line,
    isNew,
    form,
    files,
    state,
    sending,
    isEditable: computed(() => isNew.value && (!sending.value || isChangeable(sending.value))),
    open,
    /** Leaves what was entered on the form as it is. */
    readFiles: async () => void (files.value = slotsOf((await load()).record.Attachments)),
    submitRequest,
    decide,
    reject: () => decide(rejection('Enter the reason', (reason) => line.reject(form.value!, reason))),
  })
}

export type LimitRequest = ReturnType<typeof useLimitRequest>
