import { ref, watch, type Ref } from 'vue'
import type { ApprovalRow } from '@/core/approval'
import { compareEntries } from '@/core/entries'
import { nextPaint, showDone } from '@/core/feedback'
import { askBeforeLeaving, noteVisit, returnTo } from '@/core/navigation'
import type { Route } from '@/core/route'
import { afterRefusal } from '@/core/service'
import { inOneLine } from '@/core/text'
import { Customers } from '@/features/customers/routes'
import { approvedText, noteRejection } from '@/ui/workflows/outcome'
import { askReason } from '@/ui/workflows/reason'
import { openNextOn } from '@/ui/workflows/requestLists'
import type { RequestHead } from './contract'

interface StoredOrder {
  Cart: object[]
  /** The removed products, where the service is told of them. */
  Deleted?: string[]
  Approval_Heirarchy?: readonly ApprovalRow[] | null
}

interface OrderFlow<Order extends StoredOrder> {
  summary: Route
  /** On show. Nothing for a new order, whose cart asks for itself before it is left. */
  stored: Readonly<Ref<Order | undefined>>
  /** Whether it waits for the user's decision. */
  mayDecide: Readonly<Ref<boolean>>
  /** What the user can change of it, which goes with his next sending only. */
  changeable(order: Order): unknown
  /** Reads it again. */
  reload(): Promise<unknown>
  /** Where each of the steps ends. */
  list: Route
  /** The screen before the summary, to which going back from the list must not lead. */
  products: Route
  /** Empties the summary. */
  clear(): void
  submitted: string
  approved: string
  noReason: string
}

/** The three ways in which a summary is done with its order. After a failure it stays as it was. */
export function useSummarySteps<Order extends StoredOrder>(flow: OrderFlow<Order>) {
  const isSending = ref(false)

  const changes = compareEntries(() => flow.stored.value && flow.changeable(flow.stored.value))
  watch(flow.stored, changes.settle, { flush: 'sync' })
  askBeforeLeaving(flow.summary, {
    unfinished: "Your change to this order isn't saved.",
    isFilled: changes.isChanged,
  })

  /** Gives `false` once the user may no longer decide. Until then, what he has changed stays. */
  async function reread() {
    const changed = changes.isChanged() ? flow.stored.value : undefined
    await flow.reload()
    const present = flow.stored.value
    if (!present || !flow.mayDecide.value) return false
    if (changed) {
      present.Cart = changed.Cart
      present.Deleted = changed.Deleted
    }
    return true
  }

  function leave() {
    flow.clear()
    return returnTo(flow.list, [Customers, flow.products])
  }

  async function finish(send: () => Promise<unknown>, success: string) {
    const isStillShown = noteVisit()
    await send()
    void showDone(success)
    await nextPaint()
    if (isStillShown()) await leave()
  }

  async function submit(send: () => Promise<unknown>) {
    if (isSending.value) return
    isSending.value = true
    const sendOnce = async () => {
      await send()
      openNextOn(flow.list, 'InProgress')
    }
    await finish(sendOnce, flow.submitted).finally(() => (isSending.value = false))
  }

  async function reject(
    { REQUEST_CODE, Customer_Name, Requestor_Name }: RequestHead,
    send: (rejection: { Request_Code: string; Comment: string }) => Promise<unknown>,
  ) {
    const subtitle = inOneLine(REQUEST_CODE, Customer_Name)
    const answer = await askReason(
      { title: 'Reject Order', subtitle, missing: flow.noReason },
      { send: (Comment) => send({ Request_Code: REQUEST_CODE, Comment }), reread },
    )
    if (!answer) return
    noteRejection(`Order ${REQUEST_CODE}`, Requestor_Name)
    await leave()
  }

  const approve = (send: () => Promise<unknown>) =>
    finish(
      () => send().catch(afterRefusal(reread)),
      approvedText(flow.approved, flow.stored.value?.Approval_Heirarchy),
    )

  return { isSending, submit, approve, reject, reread }
}
