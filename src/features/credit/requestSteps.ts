import { askConfirmation, showAlert } from '@/core/feedback'
import { noteVisit, returnTo } from '@/core/navigation'
import type { Route } from '@/core/route'
import { Draft, ServiceFailure } from '@/core/service'
import { inOneLine } from '@/core/text'
import { Customers, OverDueCustomerList } from '@/features/customers/routes'
import { askReason, type ReasonQuestion } from '@/ui/workflows/reason'
import type { CreditRequest } from './contract'

export interface Decision extends Pick<ReasonQuestion, 'title' | 'missing' | 'action'> {
  /** Shown in the dialog, where it can't be changed. */
  till?: string
  send(reason: string): Promise<unknown>
  success?: string
}

/** A rejection that the service has refused ends on the summary too; one without an answer stays. */
export function goOnIfAnswered(error: unknown) {
  if (!(error instanceof ServiceFailure && error.reply)) throw error
}

export const approval = (till: string) =>
  ({ title: 'Approve Request', missing: null, action: { label: 'Approve', kind: 'main' }, till }) as const

export const rejection = (missing: string | null, send: Decision['send']): Decision => ({
  title: 'Reject Request',
  missing,
  send: (reason) => send(reason).catch(goOnIfAnswered),
})

/** The ways in which a form is done with its request. Each ends on `summary`; after a failure the form stays. */
export function useRequestSteps(summary: Route) {
  const draft = new Draft()
  const leave = () => returnTo(summary, [Customers, OverDueCustomerList])

  async function submit(send: (draft: Draft) => Promise<unknown>) {
    const isStillShown = noteVisit()
    if (!(await askConfirmation('Are you sure to Submit this request')) || !isStillShown()) return
    await send(draft)
    if (isStillShown()) await leave()
  }

  async function decide(request: CreditRequest, { till, send, success, ...question }: Decision) {
    const isStillShown = noteVisit()
    const subtitle = inOneLine(request.Request_Code, request.Customer_Name, till && `till ${till}`)
    const answer = await askReason({ ...question, subtitle }, { send })
    if (!answer) return
    if (success) void showAlert(success)
    if (isStillShown()) await leave()
  }

  return { draft, submit, decide }
}
