import { ref } from 'vue'
import { showAlert } from '@/core/feedback'
import { noteVisit, returnTo } from '@/core/navigation'
import type { Route } from '@/core/route'
import { inOneLine } from '@/core/text'
import { Customers } from '@/features/customers/routes'
import { askReason } from '@/ui/workflows/reason'
import type { RequestHead } from './contract'

interface OrderFlow {
  /** Where each of the steps ends. */
  list: Route
  /** The screen before the summary, to which going back from the list must not lead. */
  products: Route
  cart: { clear(): void }
  /** Empties the summary. */
  clear(): void
  submitted: string
  approved: string
  noReason: string
}

/** The three ways in which a summary is done with its order. After a failure it stays as it was. */
export function useSummarySteps(flow: OrderFlow) {
  const isSending = ref(false)

  function leave() {
    flow.clear()
    return returnTo(flow.list, [Customers, flow.products])
  }

  async function finish(send: () => Promise<unknown>, success: string) {
    const isStillShown = noteVisit()
    await send()
    void showAlert(success)
    if (isStillShown()) await leave()
  }

  async function submit(send: () => Promise<unknown>) {
    if (isSending.value) return
    isSending.value = true
    await finish(() => send().then(flow.cart.clear), flow.submitted).finally(() => (isSending.value = false))
  }

  async function reject(
    { REQUEST_CODE, Customer_Name }: RequestHead,
    send: (rejection: { Request_Code: string; Comment: string }) => Promise<unknown>,
  ) {
    const subtitle = inOneLine(REQUEST_CODE, Customer_Name)
    const answer = await askReason(
      { title: 'Reject Order', subtitle, missing: flow.noReason },
      { send: (Comment) => send({ Request_Code: REQUEST_CODE, Comment }) },
    )
    if (answer) await leave()
  }

  return { isSending, submit, approve: (send: () => Promise<unknown>) => finish(send, flow.approved), reject }
}
