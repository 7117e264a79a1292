import type { Ref } from 'vue'
import { compareEntries } from '@/core/entries'
import { askConfirmation, showDone, showToast } from '@/core/feedback'
import { askBeforeLeaving, noteVisit, returnTo } from '@/core/navigation'
import type { Route } from '@/core/route'
import { Draft } from '@/core/service'
import { inOneLine } from '@/core/text'
import { Customers, OverDueCustomerList } from '@/features/customers/routes'
import { noteRejection } from '@/ui/workflows/outcome'
import { askReason, type ReasonQuestion } from '@/ui/workflows/reason'
import { openNextOn } from '@/ui/workflows/requestLists'
import type { CreditRequest } from './contract'

export interface Decision extends Pick<ReasonQuestion, 'title' | 'missing' | 'action'> {
  /** Shown in the dialog, where it can't be changed. */
  till?: string
  send(reason: string): Promise<unknown>
  /** What its box says. A rejection has none. */
  success?: string
}

const SENT = 'The request is sent for approval.'
const SAVED = 'The request is saved. It waits on this device until you send it.'

export const approval = (till: string) =>
  ({ title: 'Approve Request', missing: null, action: { label: 'Approve', kind: 'main' }, till }) as const

export interface CreditForm {
  /** Its own screen, and those that the user only consults from there. */
  flow: readonly Route[]
  summary: Route
  isNew: Readonly<Ref<boolean>>
  /** What the user may enter. */
  read(): unknown
  /** Reads the request again, and gives whether it still waits for the user's decision. */
  reread(): Promise<boolean>
}

/** The ways in which a form is done with its request. Each ends on `summary`; after a failure the form stays. */
export function useRequestSteps({ flow, summary, isNew, read, reread }: CreditForm) {
  const draft = new Draft()
  const entries = compareEntries(read)
  askBeforeLeaving(flow, {
    unfinished: "This request isn't submitted.",
    isFilled: () => isNew.value && entries.isChanged(),
  })
  askBeforeLeaving(flow, {
    unfinished: "This decision isn't submitted.",
    isFilled: () => !isNew.value && entries.isChanged(),
  })

  function leave() {
    entries.settle()
    return returnTo(summary, [Customers, OverDueCustomerList])
  }

  /** `send` gives a reply unless the request waits on the device. */
  async function submit(send: (draft: Draft) => Promise<unknown>) {
    const isStillShown = noteVisit()
    if (!(await askConfirmation('Are you sure to Submit this request'))) return
    const reply = await send(draft)
    if (reply) {
      openNextOn(summary, 'Processing')
      showToast(SENT)
    } else void showDone(SAVED)
    if (isStillShown()) await leave()
  }

  async function decide(request: CreditRequest, { till, send, success, ...question }: Decision) {
    const subtitle = inOneLine(request.Request_Code, request.Customer_Name, till && `till ${till}`)
    const answer = await askReason({ ...question, subtitle }, { send, reread })
    if (!answer) return
    if (success) void showDone(success)
    else noteRejection(`Request ${request.Request_Code}`, request.Requestor_Name)
    await leave()
  }

  return { draft, entries, submit, decide }
}
