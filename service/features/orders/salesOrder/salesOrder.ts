/*
 * Answers the requests about sales orders, from listing, placing and deciding them to splitting
 * and closing, along with the customer's dues, his collection plan and depot stock. A handler that
 * concerns one order or customer first finds it with the asking user in hand, then checks the rest
 * of the request against the company's own data, and changes something only after that. Orders sit
 * in the map of salesOrdersOf and collection plans in that of schedulesOf, both kept per company.
 * An approval or rejection is recorded on the order's approval first and then carried over to the
 * order, whose category decides whether it can be split or closed.
 */
import { calculateCollectionAmount, planProblem } from '@/features/orders/salesOrder/collectionPlan'
import type {
  CartLine,
  OrderCategoryName,
  SalesOrderService,
  ScheduleRow,
  SplitRequest,
} from '@/features/orders/salesOrder/contract'
import { productRefusal } from '@/features/orders/salesOrder/pricing'
import { categories } from '@/features/orders/salesOrder/rejectCategories'
import { approve, followed, mayFollow, reject, stepToDecide } from '../../../server/approvals'
import { dayOfText } from '../../../server/dates'
import { addDays, dateText, standingOf, type Company, type Customer } from '../../../company'
import {
  featureState,
  forbid,
  ok,
  refuse,
  refuseIf,
  type Context,
  type Handlers,
  type Received,
} from '../../../server/handler'
import { forcedNoticeOf } from '../../collection/collection'
import { shippingDetails } from '../../sync/masterRows'
import { customerOf, MOST_OF_A_PACK, refuseClosedCustomer } from '../common'
import { depotsFor, depotsServing } from '../depots'
import { listedProduct, offersFor, OVERDUE_CATEGORY } from './products'
import { returnsOf } from '../../returns/samples'
import {
  categoryOf,
  closeShort,
  followDecision,
  placeSalesOrder,
  splitOff,
  stockOf,
  type SalesOrder,
  type SalesOrderLine,
} from './records'
import { depotItemOf, listRowOf, recordOf } from './replies'
import { salesOrdersOf } from './samples'

/** One for a customer, by his code, whichever order opens it. */
const schedulesOf = featureState(() => new Map<string, ScheduleRow[]>())

/**
 * Length in days of the window for a collection plan: with today on 1 March, the last date allowed
 * is 30 April.
 */
const PLANNED_DAYS = 60
/**
 * The reply lists the categories in this order. 'Unprocessed' stands in both lists, so such an
 * order appears in the current view and in the history.
 */
const CURRENT: OrderCategoryName[] = ['Open', 'Processing', 'Unprocessed']
const HISTORY: OrderCategoryName[] = ['Processed', 'ParentOrders', 'Unprocessed']

/**
 * The lookup may find nothing, and followed gets that undefined too. Callers use the result
 * without a check of their own.
 */
const orderOf = ({ company, user }: Context, code = '') => followed(user, salesOrdersOf(company).get(code))

/** An approver needs the dues of his order's customer, also of a line that isn't his own. */
function followedCustomer({ company, user }: Context, code: string) {
  // A single order that the user may follow is enough to reach its customer. Only without one is
  // customerOf asked.
  const followedOrder = [...salesOrdersOf(company).values()].find(
    ({ customer, approval }) => customer.code === code && mayFollow(user, approval),
  )
  return followedOrder?.customer ?? customerOf(company, user, code)
}

function quantityOf(text: string | undefined, name: string) {
  // Missing text becomes NaN, which fails both comparisons, so it is refused just like zero, a
  // negative number or a word. MOST_OF_A_PACK itself still passes.
  const quantity = Number(text)
  return quantity > 0 && quantity <= MOST_OF_A_PACK
    ? quantity
    : refuse(`The quantity of ${name} is not valid.`)
}

/** Takes only the products and their quantities from the request: prices are the back end's own. */
function checkedLines(company: Company, customer: Customer, cart: Received<CartLine[]>) {
  if (!cart?.length) refuse('The order has no products.')
  const offers = offersFor(company, customer)
  // Read once for the whole cart, so that all lines are judged by the same dues.
  const { overdue } = standingOf(company, customer)
  const lines = cart.map(({ materialCode, materialQty }) => {
    const offer =
      offers.find(({ material }) => material.code === materialCode) ??
      refuse(`Product ${materialCode} is not sold to this customer.`)
    // Judges the product in the form in which GetProductList sends it, so the screen and this
    // check start from the same data.
    const refusal = productRefusal(listedProduct(customer, offer), overdue, OVERDUE_CATEGORY)
    if (refusal) refuse(`${offer.material.name}: ${refusal}`)
    return { material: offer.material, quantity: quantityOf(materialQty, offer.material.name) }
  })
  // Lines with the same code found the same offer and so hold the same material object, which the
  // set counts once: three lines over two products give 2 < 3 and are refused.
  if (new Set(lines.map(({ material }) => material)).size < lines.length)
    refuse('A product stands twice in the order.')
  return lines
}

/**
 * 'D1, D2,D1' gives D1 and D2. A blank list still gives one blank code, not an empty array, so the
 * callers' lookup runs at least once.
 */
const codesIn = (list = '') => [...new Set(list.split(',').map((code) => code.trim()))]

/**
 * Resolves the request's codes to the company's own depots and order lines. All these lookups come
 * before splitOff, so an unknown depot or product leaves the order untouched.
 */
function split(
  company: Company,
  order: SalesOrder,
  { depotCode, ETADate, splitDetail = [] }: Received<SplitRequest>,
) {
  const offered = depotsFor(company, order.customer)
  const depots = codesIn(depotCode).map(
    (code) => offered.find(({ id }) => id === code) ?? refuse(`Depot ${code} doesn't supply this customer.`),
  )
  // Keyed by the order's own line objects: two details with the same code find the same line,
  // which is how a repeated product is noticed. Lines that the request leaves out have no entry.
  const quantities = new Map<SalesOrderLine, number>()
  for (const { materialCode, executeQty } of splitDetail) {
    const line =
      order.lines.find(({ material }) => material.code === materialCode) ??
      refuse(`Product ${materialCode} is not in the order.`)
    if (quantities.has(line)) refuse('A product stands twice in the split.')
    quantities.set(line, quantityOf(executeQty, line.material.name))
  }
  // The parts of ETADate are turned round for dayOfText, so '2024-05-31' is read as '31-05-2024'.
  // Without a date, expectedOn stays undefined and nothing is refused.
  return splitOff(company, salesOrdersOf(company), order, {
    depots,
    quantities,
    day: company.today,
    expectedOn: ETADate ? dayOfText(ETADate.split('-').reverse().join('-')) : undefined,
  })
}

/**
 * Serves both the form and the check on submitting, so that a plan is judged by the window its
 * screen was given.
 */
const planBoundsOf = ({ today }: Company) => ({
  StartDate: dateText(today),
  MaxTillDate: dateText(addDays(today, PLANNED_DAYS)),
})

export const salesOrders: Handlers<SalesOrderService> = {
  'SalesOrder/RequestSummary': {
    actor: 'Employee_Code',
    answer({ Type, IsFromIPT }, { company, user }) {
      // The sample IPT orders are placed by the sample returns, which nobody may have asked for yet.
      if (IsFromIPT === '1') returnsOf(company)
      // The map keeps the order of insertion, so reversing puts the latest added order on top. IPT
      // orders and ordinary ones never mix in one reply.
      const orders = [...salesOrdersOf(company).values()]
        .filter(({ approval, ipt }) => mayFollow(user, approval) && !!ipt === (IsFromIPT === '1'))
        .reverse()
      return ok(
        (Type === 'History' ? HISTORY : CURRENT).map((CategoryName) => {
          // A category without orders is still sent, with a count of 0. Orders whose category is
          // not in the chosen list are left out.
          const CategoryDetail = orders.filter((order) => categoryOf(order) === CategoryName).map(listRowOf)
          return { CategoryName, Count: CategoryDetail.length, CategoryDetail }
        }),
      )
    },
  },

  'SalesOrder/ViewOrderDetails': {
    actor: null,
    answer({ Request_Code, Customer_Code }, context) {
      const order = orderOf(context, Request_Code)
      if (order.customer.code !== Customer_Code) refuse(`Order ${order.code} is another customer's.`)
      return ok(recordOf(order, context.user))
    },
  },

  'SalesOrder/GetOrderFormData': {
    actor: null,
    answer({ Customer_Code }, context) {
      // Goes through followedCustomer, so someone who only approves an order can see its
      // customer's dues.
      const customer = followedCustomer(context, Customer_Code)
      const { availableCredit, outstanding, overdue } = standingOf(context.company, customer)
      return ok([
        {
          balanceCreditLimit: availableCredit,
          outstanding,
          overdue,
          Billing_Address: [{ Address: customer.street, City: customer.city, PinCode: customer.pinCode }],
          Shipping_Address: shippingDetails(customer),
        },
      ])
    },
  },

  'SalesOrder/GetProductList': {
    actor: null,
    answer({ entityCode }, { company, user }) {
      // Unlike the form data, the product list asks customerOf directly: following one of the
      // customer's orders is not enough here.
      const customer = customerOf(company, user, entityCode)
      return ok(offersFor(company, customer).map((offer) => listedProduct(customer, offer)))
    },
  },

  'SalesOrder/SubmitSalesOrder': {
    actor: 'employeeCode',
    nested: { cartDetail: [{ scheme: [] }] },
    // Reads the code back out of the reply's text: 'Sales Order 1234 has been submitted for
    // approval.' gives 'Sales Order 1234'. Changing the start of that sentence means changing this
    // pattern too.
    created: ({ Data }) => /^Sales Order \S+/.exec(Data)?.[0],
    answer({ Customer_Code, cartDetail, shippingCode }, { company, user }) {
      const customer = customerOf(company, user, Customer_Code)
      refuseClosedCustomer(customer)
      // The lines are checked while this argument is being built, before placeSalesOrder runs, so
      // a refused product leaves no order behind.
      const { code } = placeSalesOrder(company, salesOrdersOf(company), {
        requester: user,
        customer,
        day: company.today,
        lines: checkedLines(company, customer, cartDetail),
        shippingCode,
      })
      return ok(`Sales Order ${code} has been submitted for approval.`)
    },
  },

  'SalesOrder/EditApproveSalesOrder': {
    actor: 'employeeCode',
    answer(review, context) {
      const { company, user } = context
      const order = orderOf(context, review.requestCode)
      stepToDecide(user, order.approval)
      // Any other mode, or a rejection whose category is not a known one, ends in the refusal
      // below, so followDecision is reached only after a recorded decision.
      if (review.mode === 'approve') approve(user, order.approval, company.today)
      else if (review.mode === 'reject' && 'category' in review && categories.includes(review.category)) {
        reject(user, order.approval, company.today, review.reason, {
          category: review.category,
          isReasonOptional: true,
        })
      } else refuse('Please approve the order, or reject it with a category.')
      // Gets no word of the decision itself, only the order, so the approval must have been
      // changed before this call.
      followDecision(company, order)
      return ok(null)
    },
  },

  'SalesOrder/SplitSalesOrder': {
    actor: 'employeeCode',
    nested: { cartDetail: [{ discountData: [{}] }], splitDetail: [{}] },
    created: ({ Data }) => `Sales Order ${Data.orderNo}`,
    answer(request, context) {
      const order = orderOf(context, request.requestCode)
      // Stands before the branch because it guards both ways on, splitting and closing short.
      if (categoryOf(order) !== 'Processing') refuse(`Order ${order.code} has nothing to split or to close.`)
      // The presence of isShortClose chooses between the two; its value is not read. A split
      // replies with the new order's code, a closing with the order's own.
      if (!('isShortClose' in request)) return ok({ orderNo: split(context.company, order, request).code })
      closeShort(order)
      return ok({ orderNo: order.code })
    },
  },

  'SalesOrder/GetCollectionForm': {
    actor: null,
    answer({ Customer_Code }, context) {
      const { company } = context
      const Schedule_Data = schedulesOf(company).get(followedCustomer(context, Customer_Code).code) ?? []
      return ok({
        ...planBoundsOf(company),
        Schedule_Data,
        CP_Amount: calculateCollectionAmount(Schedule_Data),
      })
    },
  },

  'SalesOrder/SubmitCollectionPlan': {
    actor: 'employeeCode',
    nested: { Schedule_Data: [{}] },
    answer({ Customer_Code, Schedule_Data = [] }, context) {
      const { company } = context
      const customer = followedCustomer(context, Customer_Code)
      // The status is set here, whatever the request says. A missing date becomes blank and a
      // missing amount NaN, and both go to planProblem as they are.
      const rows = Schedule_Data.map(({ Collection_Date = '', Collection_Amount }) => ({
        Collection_Date,
        Collection_Amount: Number(Collection_Amount),
        Status: '1',
      }))
      const schedules = schedulesOf(company)
      const stored = schedules.get(customer.code) ?? []
      // Must come before the set below: planProblem also receives the earlier plan, and a refused
      // plan must not replace it.
      refuseIf(planProblem({ ...planBoundsOf(company), Schedule_Data: rows }, stored))
      // Replaces the customer's whole plan, so earlier rows that the request leaves out are gone.
      schedules.set(customer.code, rows)
      return ok(null)
    },
  },

  'SalesOrder/GetDepotData': {
    actor: 'employeeCode',
    answer: ({ Request_Code }, context) =>
      ok(depotsFor(context.company, orderOf(context, Request_Code).customer).map(depotItemOf)),
  },

  'SalesOrder/GetDepotWiseStock': {
    actor: null,
    nested: { material: [{}] },
    answer({ depotCode, material = [] }, context) {
      const open = depotsServing(context)
      // One depot outside those serving this user forbids the whole request, not just its share of
      // the stock.
      const depots = codesIn(depotCode).map((code) => open.find(({ id }) => id === code) ?? forbid())
      // Stock stands beside the fields of ok, not inside its data. Each product gets one figure
      // for all the named depots together.
      return {
        ...ok(null),
        Stock: material.map(({ materialCode }) => ({
          materialCode,
          currentStock: stockOf(depots, materialCode),
        })),
      }
    },
  },

  'SalesOrder/GetEnforcer': {
    actor: 'employeeCode',
    // Having no notice is an ordinary answer too, with status 0 and blank texts.
    answer: (_request, { user }) => ok(forcedNoticeOf(user) ?? { Status: 0, Msg_Type: '', Msg: '' }),
  },
}
