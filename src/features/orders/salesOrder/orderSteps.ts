// What the user can do with the order on the summary. After a failure the summary stays as it was.
import { ref } from 'vue'
import { askBeforeLoss, Message, showDone } from '@/core/feedback'
import { toNumber } from '@/core/money'
import { noteVisit } from '@/core/navigation'
import { afterRefusal } from '@/core/service'
import { openDialog } from '@/ui/dialogs/dialogs'
import { textChoices } from '@/ui/fields/choice'
import { approvedText, noteRejection } from '@/ui/workflows/outcome'
import { askReason } from '@/ui/workflows/reason'
import { openNextOn } from '@/ui/workflows/requestLists'
import { tsOrderCart } from '../handovers'
import { TSOrder } from '../routes'
import { createCartArray, linesOf, pricedLine } from './cart'
import NewOrderSplitDialog from './NewOrderSplitDialog.vue'
import type { OpenNewOrder, OpenStoredOrder } from './openOrder'
import { calculateCartTotal, NO_PRICE } from './pricing'
import { categories } from './rejectCategories'
import { processSplitData } from './split'
import * as TSOrderDao from './TSOrderDao'

const AFTER_SUBMIT = 3000
const AFTER_SPLIT = 2000

interface Summary {
  /** Shows the order list. */
  leave(): unknown
  /** Reads a stored order again, and gives `false` when it has moved on. */
  reread(): Promise<boolean>
}

export function useOrderSteps({ leave, reread }: Summary) {
  /** A step is under way, or has ended the order's business on this visit: the summary offers no other. */
  const stage = ref<'open' | 'working' | 'done'>('open')

  /** `work` tells whether it went through. Only a user who is still on this visit is then led away. */
  async function take(work: () => Promise<boolean>, delay = 0) {
    if (stage.value !== 'open') return
    const isStillShown = noteVisit()
    let isDone = false
    stage.value = 'working'
    try {
      isDone = await work()
    } finally {
      if (isStillShown()) stage.value = isDone ? 'done' : 'open'
    }
    if (isDone) setTimeout(() => isStillShown() && leave(), delay)
  }

  return {
    stage,
    submit: (order: OpenNewOrder) => take(() => submit(order), AFTER_SUBMIT),
    approve: (order: OpenStoredOrder) => take(() => approve(order).catch(afterRefusal(reread))),
    reject: (order: OpenStoredOrder) => take(() => reject(order, reread)),
    shortClose: (order: OpenStoredOrder) => take(() => shortClose(order).catch(afterRefusal(reread))),
    split: (order: OpenStoredOrder) => take(() => split(order, reread), AFTER_SPLIT),
  }
}

async function submit({ cart, shippingCode }: OpenNewOrder) {
  const lines = linesOf(cart)
  // Since it was added, a product may have lost its price.
  const unpriced = lines.find(({ sProductPrice }) => toNumber(sProductPrice) <= 0)
  if (unpriced) {
    Message.error(`${unpriced.Material_Name}: ${NO_PRICE}`)
    return false
  }
  const success = await TSOrderDao.submitTsOrder(
    {
      Customer_Code: cart.Customer_Code,
      shippingCode,
      cartDetail: createCartArray(lines),
      totalValue: calculateCartTotal(lines.map(pricedLine)).TotalValue,
    },
    cart.draft,
  )
  tsOrderCart.forget(cart)
  openNextOn(TSOrder, 'Open')
  Message.success(success)
  return true
}

async function approve({ record: { orderNo, Approval_Heirarchy } }: OpenStoredOrder) {
  await TSOrderDao.submitTsOrderReview(orderNo, { mode: 'approve' })
  void showDone(approvedText(`Order ${orderNo} has been approved.`, Approval_Heirarchy))
  return true
}

async function reject({ record: { orderNo, requesterName } }: OpenStoredOrder, reread: Summary['reread']) {
  const category = { choices: textChoices(categories), missing: 'Please choose a category.' }
  const answer = await askReason(
    { title: 'Reject Order', subtitle: orderNo, missing: null, category },
    {
      send: (reason, chosen) =>
        TSOrderDao.submitTsOrderReview(orderNo, { mode: 'reject', category: chosen, reason }),
      reread,
    },
  )
  if (answer) noteRejection(`Order ${orderNo}`, requesterName)
  return !!answer
}

async function shortClose({ record: { orderNo }, draft }: OpenStoredOrder) {
  const isWanted = await askBeforeLoss(
    `Close order ${orderNo} short? What is still pending will not be supplied.`,
  )
  if (!isWanted) return false
  await TSOrderDao.submitTsOrderShortClose(orderNo, draft)
  void showDone(`Order ${orderNo} has been closed short.`)
  return true
}

async function split({ record, customerCode, draft }: OpenStoredOrder, reread: Summary['reread']) {
  const { Status, Msg_Type, Msg } = await TSOrderDao.checkEnforcer()
  if (Number(Status) !== 0 && Number(Msg_Type) === 3) {
    Message.error(Msg)
    return false
  }
  const depots = await TSOrderDao.getDepotData(customerCode, record.orderNo)
  const sent = await openDialog(
    NewOrderSplitDialog,
    { order: record, depots },
    {
      send: ({ cartDetail, supply }) =>
        TSOrderDao.submitSplitOrder(
          processSplitData({ ...record, cartDetail }, supply, TSOrderDao.actor()),
          draft,
        ),
      reread,
    },
  )
  if (sent) Message.success('Data saved successfully')
  return !!sent
}
