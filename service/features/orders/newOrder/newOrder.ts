/*
 * Answers the calls about domestic orders: product lists, placing, summaries, details, decisions
 * and a change of the supplying depot. Calls that name an order fetch it through `orderOf`, and
 * those that decide or move it pass it through `orderToDecide` as well, before anything is
 * changed. The handlers alter the stored order in place, while rows and details are built from it
 * anew for the reply. User and day come from the context, not from the request.
 */
import type { OrderListRow } from '@/features/orders/contract'
import type { NewOrderProductRow, NewOrderService, OrderDetails } from '@/features/orders/newOrder/contract'
import { totalsOf } from '@/features/orders/newOrder/rules'
import {
  approvalRowsOf,
  approve,
  followed,
  listsFor,
  outcomeOf,
  reject,
  reroute,
  statusTextOf,
} from '../../../server/approvals'
import { dateText, standingOf, type Customer, type Material } from '../../../company'
import { featureState, ok, refuse, type Context, type Handlers } from '../../../server/handler'
import { priceRow, productRow, shippingDetails, stockRow } from '../../sync/masterRows'
import { customerOf, materialMatcher, orderToDecide, refuseAddedProducts, requestHeadOf } from '../common'
import { offeredDepots, supplierCode, suppliersFor } from '../depots'
import { chainFor, checkedLines, execute, placeOrder, rangeOf, stockFor, type Order } from './records'
import { sampleOrders } from './samples'

export const ordersOf = featureState(sampleOrders)

/**
 * An unknown code finds nothing, and `followed` gets that undefined together with the user to
 * judge.
 */
const orderOf = ({ company, user }: Context, code = '') => followed(user, ordersOf(company).get(code))

/**
 * A depot may have no price or stock row for a material. The product is still listed then, with a
 * price of 0.000, zero stocks and null for expiry and virtual depot.
 */
function listedProduct({ depot }: Customer, material: Material, Available_CL: string): NewOrderProductRow {
  const stock = stockRow(depot, material)
  return {
    ...productRow(material),
    Price: priceRow(depot, material)?.Price ?? '0.000',
    Current_Stock: stock?.Current_Stock ?? 0,
    Transit_Stock: stock?.Transit_Stock ?? 0,
    InProgress: stock?.Pending_OS ?? 0,
    Near_Expiry: stock?.Near_Expiry ?? null,
    Virtual_Depot_Code: stock?.Virtual_Depot_Code ?? null,
    Virtual_Depot_Stock: stock?.Virtual_Depot_Stock ?? 0,
    Available_CL,
  }
}

const STATUS_CODES = { pending: '1', approved: '2', rejected: '3' } as const

function listRowOf({ code, customer, day, lines, availableCredit, approval }: Order) {
  // One line with status 6 outranks the approval, in both the code and the text below.
  const hasErpError = lines.some(({ Overall_Status }) => Overall_Status === '6')
  return {
    Request_Code: code,
    Customer_Code: customer.code,
    Customer_Name: customer.name,
    Request_Date: dateText(day),
    Total_Order_Price: totalsOf(lines, availableCredit).Total_Order_Price,
    Overall_Status: hasErpError ? '6' : STATUS_CODES[outcomeOf(approval)],
    Order_Status: hasErpError ? 'Error in SAP' : statusTextOf(approval),
  } satisfies Required<OrderListRow>
}

/**
 * Stock is read at the time of asking and spread after the stored line, so it wins over figures of
 * the same name kept there. Until an ERP order exists, its number, invoice and date are empty
 * texts.
 */
function detailsOf(order: Order, context: Context): OrderDetails {
  const { customer, supplier, erp } = order
  return {
    ...listRowOf(order),
    ...requestHeadOf(order, context),
    Scheme_Code: 'NA',
    Ordering_Depot: customer.depot.id,
    Ordering_Depot_Name: customer.depot.title,
    Supplying_Depot: supplierCode(supplier),
    Supplying_Depot_Name: supplier.depot.title,
    Cart: order.lines.map((line) => ({
      ...line,
      ...stockFor(customer, context.company.materials.get(line.Material_Code)!),
    })),
    TOVA_Remarks: '',
    Sales_So_Number: erp?.number ?? '',
    Bill_Doc_No: erp?.invoice?.number ?? '',
    Auto_Complete_Date: erp ? dateText(erp.day) : '',
  }
}

const ORDER = { Cart: [{ product: {} }] } as const

export const domesticOrders: Handlers<NewOrderService> = {
  'NewOrder/GetProductList': {
    actor: null,
    answer(request, { company, user }) {
      const customer = customerOf(company, user, request.Customer_Code)
      // Worked out once, as it is the same for all rows.
      const credit = standingOf(company, customer).availableCredit.toFixed(2)
      return ok(
        rangeOf(company, customer)
          .filter(materialMatcher(request))
          .map((material) => listedProduct(customer, material, credit)),
      )
    },
  },

  'NewOrder/GetShippingDetails': {
    actor: null,
    answer: ({ Customer_Code }, { company, user }) =>
      ok({ ShippingDetails: shippingDetails(customerOf(company, user, Customer_Code)) }),
  },

  'NewOrder/SubmitOrder': {
    actor: 'Requestor_Code',
    nested: ORDER,
    created: ({ Data }) => `Order ${Data.REQUEST_CODE}`,
    answer({ Customer_Code, CUSTOMER_CODE, Cart, Shipping_Code }, { company, user }) {
      // `CUSTOMER_CODE` steps in only when `Customer_Code` is absent or null, not when it is an
      // empty text.
      const order = placeOrder(company, ordersOf(company), {
        requester: user,
        customer: customerOf(company, user, Customer_Code ?? CUSTOMER_CODE),
        day: company.today,
        cart: Cart,
        shippingCode: Shipping_Code,
      })
      return ok({ REQUEST_CODE: order.code })
    },
  },

  'NewOrder/RequestSummary': {
    actor: 'Employee_Code',
    answer: (_request, { company, user }) => ok(listsFor(user, ordersOf(company).values(), listRowOf)),
  },

  'NewOrder/GetOrderDetails': {
    actor: 'Employee_Code',
    answer: ({ Request_Code }, context) => ok(detailsOf(orderOf(context, Request_Code), context)),
  },

  'NewOrder/ApproveOrder': {
    actor: 'ApproverCode',
    nested: { ...ORDER, Approval_Heirarchy: [{}] },
    answer({ REQUEST_CODE, Cart }, context) {
      const { company, user } = context
      const order = orderToDecide(context, orderOf(context, REQUEST_CODE))
      // The new lines are checked in full, then compared with the old ones, and only then stored,
      // so a refusal leaves the order as it was.
      const lines = checkedLines(company, order.customer, Cart)
      refuseAddedProducts(order.lines, lines)
      order.lines = lines
      // The ERP gets the order once `approve` reports it as approved, and with the lines this
      // approver has just settled.
      if (approve(user, order.approval, company.today) === 'approved') execute(company, order, company.today)
      return ok(null)
    },
  },

  'NewOrder/RejectOrder': {
    actor: null,
    answer({ Request_Code, Comment }, context) {
      const { approval } = orderToDecide(context, orderOf(context, Request_Code))
      reject(context.user, approval, context.company.today, Comment)
      return ok(null)
    },
  },

  'NewOrder/ChangeDepot': {
    actor: null,
    async answer({ REQUEST_CODE }, context) {
      // Looking at the other depots already needs the right to decide the order.
      const order = orderToDecide(context, orderOf(context, REQUEST_CODE))
      return ok({
        Depot_Code: supplierCode(order.supplier),
        depotArr: await offeredDepots(context, order),
      })
    },
  },

  'NewOrder/UpdateDepotAndHerarichy': {
    actor: null,
    answer({ REQUEST_CODE, New_Depot_Code }, context) {
      const { company } = context
      const order = orderToDecide(context, orderOf(context, REQUEST_CODE))
      const { approval, customer } = order
      // `refuse` is reached before the assignment, so an unknown depot leaves the present supplier
      // in place.
      order.supplier =
        suppliersFor(company, order).find((supplier) => supplierCode(supplier) === New_Depot_Code) ??
        refuse(`Depot ${New_Depot_Code} doesn't supply this customer.`)
      // The chain of approvers depends on the supplier, so it is built after the new one is set;
      // the requester stays the same.
      reroute(approval, chainFor(company, approval.requester, customer, order.supplier))
      return ok({ Approval_Heirarchy: approvalRowsOf(approval) })
    },
  },
}
