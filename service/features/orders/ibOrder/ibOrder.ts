/*
 * Answers the requests about IB orders, from the product list and terms through submission and
 * approval to the release of single entries. The approvers decide first; after that a line's
 * entries are planned, split and released to the ERP until the line is full or closed short.
 * Handlers that decide go through orderToDecide, and those that work on an approved order through
 * approvedOrder. The stored orders are changed in place. Entries are known by their Mat_UID, and a
 * request made from an outdated view is refused when its ids no longer fit.
 */
import type { OrderStatus } from '@/features/orders/contract'
import type { IBOrderService, IBRequestList } from '@/features/orders/ibOrder/contract'
import { isOpen, isReleased, unreleasedOf } from '@/features/orders/ibOrder/rules'
import { approve, followed, listsFor, outcomeOf, reject } from '../../../server/approvals'
import { standingOf } from '../../../company'
import { featureState, ok, refuse, type Context, type Handlers } from '../../../server/handler'
import { cartLineOf, checkedLines, checkedSchedule, listedProducts, plannedEntries } from './lines'
import { detailsOf, listRowOf, placeOrder, release, termsFor, type Order } from './records'
import { sampleOrders } from './samples'
import { customerOf, materialMatcher, orderToDecide, refuseAddedProducts } from '../common'

export const ordersOf = featureState(sampleOrders)

const CHANGED = 'The order has changed meanwhile. Please open it again.'

/**
 * An unknown code reaches followed as undefined, so that one call deals with a missing order as
 * well as with one that the user does not follow.
 */
const orderOf = ({ company, user }: Context, code = '') => followed(user, ordersOf(company).get(code))

/**
 * Entries without an id are new and left out: 'a', '' and 'b' give 'a,b'. The order counts, as the
 * results are compared as text.
 */
const idsOf = (entries: { Mat_UID: string }[]) => entries.flatMap(({ Mat_UID }) => Mat_UID || []).join()

function approvedOrder(context: Context, code: string) {
  const order = orderOf(context, code)
  return outcomeOf(order.approval) === 'approved' ? order : refuse('The order has not been approved.')
}

function openLine(order: Order, Line_No: string | undefined) {
  // The request has the line's number as text. A number that is not found means that the client
  // holds an older state of the order.
  const line = order.lines.find(({ number }) => String(number) === Line_No) ?? refuse(CHANGED)
  // isOpen judges a line in the form the client gets, hence the conversion.
  const isStillOpen = isOpen(cartLineOf(line, order.code, order.currency))
  return isStillOpen ? line : refuse(`${line.product.Material_Name} has no open quantity.`)
}

/**
 * An approved order whose status is not named here has nothing released yet, and listsOf places it
 * by who is asking.
 */
const LISTS_AFTER_APPROVAL: Partial<Record<OrderStatus, IBRequestList>> = {
  2: 'completed_orders',
  5: 'PartiallyCompleted',
  6: 'Error_orders',
}

function listsOf({ company, user }: Context) {
  // Completed means no more than approved at this point; its rows are dealt out below by how far
  // their release has come.
  const { Completed, Rejected, ...underWay } = listsFor(user, ordersOf(company).values(), listRowOf)
  const lists: IBOrderService['IBOrder/RequestSummary']['reply']['Data'] = {
    ...underWay,
    completed_orders: [],
    PartiallyCompleted: [],
    Error_orders: [],
    rejected_orders: Rejected,
  }
  for (const row of Completed) {
    // An approved order of which nothing is released yet waits for its seller.
    const isOwn = ordersOf(company).get(row.Request_Code)!.approval.requester === user
    lists[LISTS_AFTER_APPROVAL[row.Overall_Status] ?? (isOwn ? 'MyPending' : 'Actioned')].push(row)
  }
  return lists
}

/**
 * Tells which fields of a request hold lists: [{}] stands for records, [] for plain values.
 */
const ORDER = {
  Cart: [
    {
      DepotList: [{}],
      DispatchScheduleDetail: [{}],
      ListData: [{}],
      Order_Detail_List: [{}],
      Submitted_Records: [{}],
    },
  ],
  AttachmentArr: [{}],
  Deleted: [],
} as const
/**
 * The client sends a stored order back with its approval rows, though the handlers below read only
 * its code and cart.
 */
const STORED_ORDER = { ...ORDER, Approval_Heirarchy: [{}] } as const

export const ibOrders: Handlers<IBOrderService> = {
  'IBOrder/GetProductList': {
    actor: null,
    answer(request, { company, user }) {
      const customer = customerOf(company, user, request.Customer_Code)
      // Customer_LOB stands beside the data in the reply, not within it.
      return {
        ...ok(listedProducts(company, customer, materialMatcher(request))),
        Customer_LOB: customer.lob,
      }
    },
  },

  'IBOrder/GetMasters': {
    actor: null,
    answer({ Customer_Code }, { company, user }) {
      const customer = customerOf(company, user, Customer_Code)
      const { Payment_Terms, TermsShipment } = termsFor(customer)
      const Available_CL = standingOf(company, customer).availableCredit
      return ok({ Customer_Name: customer.name, Available_CL, Payment_Terms, TermsShipment })
    },
  },

  'IBOrder/GetFreightDetails': {
    actor: null,
    answer: ({ Customer_Code }, { company, user }) =>
      ok({ Freight: termsFor(customerOf(company, user, Customer_Code)).Freight }),
  },

  'IBOrder/SubmitOrder_New': {
    actor: null,
    nested: ORDER,
    created: ({ Data }) => `Order ${Data.REQUEST_CODE}`,
    answer(wish, { company, user }) {
      // Comes first, so that nobody orders for a customer whom he may not see. The requester is
      // the signed-in user, whatever the request says.
      const customer = customerOf(company, user, wish.Customer_Code)
      const { code } = placeOrder(
        company,
        ordersOf(company),
        { requester: user, customer, day: company.today },
        wish,
      )
      return ok({ REQUEST_CODE: code })
    },
  },

  'IBOrder/RequestSummary': { actor: 'Employee_Code', answer: (_request, context) => ok(listsOf(context)) },

  'IBOrder/GetOrderDetails_New': {
    actor: 'Employee_Code',
    answer: ({ Request_Code }, context) => ok(detailsOf(orderOf(context, Request_Code), context)),
  },

  'IBOrder/ApproveOrder': {
    actor: 'ApproverCode',
    nested: STORED_ORDER,
    answer({ REQUEST_CODE, Cart }, context) {
      const { company, user } = context
      const order = orderToDecide(context, orderOf(context, REQUEST_CODE))
      // Checked for the customer of the stored order, not for one that the request may name.
      const lines = checkedLines(company, order.customer, Cart)
      refuseAddedProducts(
        order.lines.map(({ product }) => product),
        lines.map(({ product }) => product),
      )
      // Replaces the lines as a whole, so a product the approver left out is gone. It waits until
      // the new lines have passed their checks, or a refused approval would already have changed
      // the order.
      order.lines = lines
      approve(user, order.approval, company.today)
      return ok(null)
    },
  },

  'IBOrder/RejectOrder': {
    actor: null,
    answer({ Request_Code, Comment }, context) {
      // A rejection also notes the credit of the moment, which the order shows from then on.
      const { approval } = orderToDecide(context, orderOf(context, Request_Code))
      reject(context.user, approval, context.company.today, Comment)
      return ok(null)
    },
  },

  'IBOrder/SendToSap': {
    actor: null,
    nested: STORED_ORDER,
    answer({ REQUEST_CODE, Cart = [] }, context) {
      const order = approvedOrder(context, REQUEST_CODE)
      // Ids are looked up among this order's entries alone, so one that belongs elsewhere or has
      // been replaced counts as a change.
      const held = order.lines.flatMap(({ entries }) => entries)
      const named = Cart.flatMap((line) => line.Order_Detail_List ?? [])
      // A Set, so that an entry named twice is released once.
      const entries = new Set(
        named.map(({ Mat_UID }) => held.find((entry) => entry.Mat_UID === Mat_UID) ?? refuse(CHANGED)),
      )
      if (!entries.size) refuse('Nothing is selected to be sent to SAP.')
      // All entries are checked before the first is released; otherwise a request with one
      // outdated entry would be carried out in part.
      if ([...entries].some(isReleased))
        refuse('An entry has already been sent to SAP. Please open the order again.')
      for (const entry of entries) release(context.company, order, entry, context.company.today)
      return ok(null)
    },
  },

  'IBOrder/SaveOrder': {
    actor: null,
    nested: { Cart: ORDER.Cart },
    answer({ REQUEST_CODE, Cart }, context) {
      const order = approvedOrder(context, REQUEST_CODE)
      // An empty cart is refused just like one with two lines.
      const wish = Cart?.length === 1 ? Cart[0]! : refuse('One line is saved at a time.')
      const line = openLine(order, wish.Line_No)
      const wished = wish.Order_Detail_List ?? []
      // Also what keeps a request that is sent again, after it got no answer, from adding its entries twice.
      if (idsOf(wished) !== idsOf(line.entries)) refuse(CHANGED)

      if (wish.Is_Short_Closed === '1') {
        line.isShortClosed = true
        // What has been released stays on the line. Of a released entry of 30 and a planned one of
        // 20, only the 30 remains.
        line.entries = line.entries.filter(isReleased)
      } else {
        // An entry without an id is one the user has just added; the others are already stored, as
        // the comparison above has shown.
        const added = wished.filter(({ Mat_UID }) => !Mat_UID)
        // Held back until the schedule has been checked too, so that a refused schedule does not
        // leave the new entries on the line.
        const entries = plannedEntries(line, line.entries, added)
        line.schedule = checkedSchedule(line, wish.DispatchScheduleDetail)
        line.entries = entries
      }
      return ok(detailsOf(order, context))
    },
  },

  'IBOrder/IBSplitOrder': {
    actor: null,
    nested: { SplitOrder: [{}], Replaced: [] },
    // Replaced lists the unreleased entries that the client saw. Turned into text, it is joined by
    // commas just as idsOf does it, and left out it stands for none.
    answer({ REQUEST_CODE, Line_No, SplitOrder, Replaced = [] }, context) {
      const order = approvedOrder(context, REQUEST_CODE)
      const line = openLine(order, Line_No)
      // Or it would plan again what has been released meanwhile, and drop what somebody else has planned.
      if (String(Replaced) !== idsOf(unreleasedOf(line.entries))) refuse(CHANGED)
      const rows = SplitOrder ?? refuse('The split has no rows.')
      // plannedEntries expects the depot under Depot_Name, as in an entry of a cart.
      const wishes = rows.map((row) => ({ ...row, Depot_Name: row.Dispatch_Location }))
      // Released entries are kept, and the rows take the place of all others. An unreleased entry
      // of 100 can become 60 and 40, but 60 and 41 are refused and leave the line as it was.
      line.entries = plannedEntries(line, line.entries.filter(isReleased), wishes, true)
      return ok(detailsOf(order, context))
    },
  },
}
