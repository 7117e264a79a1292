// What the back end does alike for the three kinds of order.
import { addressText } from '@/features/orders/address'
import {
  approvalRowsOf,
  mayDecide,
  outcomeOf,
  rejectionOf,
  stepToDecide,
  type Approvable,
} from '../../server/approvals'
import {
  matcher,
  maySee,
  standingOf,
  type Company,
  type Customer,
  type Day,
  type Depot,
  type Employee,
  type Material,
} from '../../company'
import { forbid, refuse, type Context } from '../../server/handler'
import { shippingDetails } from '../sync/masterRows'

/** More of one pack is taken for a slip of the keys. */
export const MOST_OF_A_PACK = 1_000_000

/**
 * The functions below reach an order only through these fields, so each kind can carry lines and
 * other data of its own, and orderToDecide hands it back with its full type.
 */
export interface OrderBasics extends Approvable {
  code: string
  customer: Customer
  day: Day
  shippingCode: string
  /** On which the last decision was based. */
  availableCredit: number
}

/**
 * A missing code is looked up as an empty one. A code without a customer is refused, while a
 * customer whom the user may not see is forbidden.
 */
export function customerOf(company: Company, user: Employee, code = '') {
  const customer = company.customers.get(code) ?? refuse(`There is no customer ${code}.`)
  return maySee(user, customer) ? customer : forbid()
}

/** Tests a pack against a request for the product list. */
export function materialMatcher(request: Record<'LOB_Code' | 'PG_Code' | 'PC_Code', string>) {
  // Only an empty LOB_Code is turned into 'NA'; the other two codes reach matcher as they come.
  const inLob = matcher(request.LOB_Code || 'NA')
  const inGroup = matcher(request.PG_Code)
  const inCategory = matcher(request.PC_Code)
  return ({ lob, product }: Material) =>
    inLob(lob) && inGroup(product.group.code) && inCategory(product.category.code)
}

/**
 * Counts ordinary stock only, and gives 0 for a pack that the depot does not list.
 */
export const stockAt = (depot: Depot, materialCode: string) => depot.stock.get(materialCode)?.current ?? 0

export function refuseClosedCustomer({ name, active, block }: Customer) {
  if (!active) refuse(`${name} is no longer active.`)
  // A block that still allows new orders lets the customer pass.
  if (block && !block.allowsNewOrders) refuse(`${name} is blocked: ${block.reason}.`)
}

/** The customer's first address when none is wished. */
export function checkedShippingCode({ name, shippingAddresses }: Customer, wished: string | undefined) {
  // A customer without addresses gets an empty code here, not a refusal.
  if (!wished) return shippingAddresses[0]?.code ?? ''
  return shippingAddresses.some(({ code }) => code === wished)
    ? wished
    : refuse(`${name} has no such shipping address.`)
}

export function refuseAddedProducts<Line extends { Material_Code: string }>(
  ordered: Line[],
  approved: Line[],
) {
  const codes = ordered.map(({ Material_Code }) => Material_Code)
  // Only codes are compared: when A and B were ordered, A alone passes, but A with C is refused.
  if (approved.some(({ Material_Code }) => !codes.includes(Material_Code)))
    refuse('An approver can change and remove products, but not add one.')
}

/** Refuses everybody but the present approver, and notes the credit on which he decides. */
export function orderToDecide<Order extends OrderBasics>({ company, user }: Context, order: Order) {
  // Stands before the write below, so that a refused user leaves the noted credit as it was.
  stepToDecide(user, order.approval)
  // Each decision overwrites the figure of the step before.
  order.availableCredit = standingOf(company, order.customer).availableCredit
  return order
}

export function requestHeadOf(
  { code, customer, shippingCode, availableCredit, approval }: OrderBasics,
  { company, user }: Context,
) {
  // A pending order shows the credit as it is now. Once decided, it keeps the figure that
  // orderToDecide noted, whatever happens to the customer's standing later.
  const isDecided = outcomeOf(approval) !== 'pending'
  // A code that is not among the customer's addresses gives an empty address, not an error.
  const shipping = shippingDetails(customer).find(({ Shipping_Code }) => Shipping_Code === shippingCode)
  return {
    REQUEST_CODE: code,
    Customer_Code: customer.code,
    Requestor_Code: approval.requester.code,
    Requestor_Name: approval.requester.name,
    Shipping_Code: shippingCode,
    Shipping_Address: shipping ? addressText(shipping) : '',
    Available_CL: isDecided ? availableCredit : standingOf(company, customer).availableCredit,
    Reject_Reason: rejectionOf(approval)?.reason ?? '',
    CheckApprover: mayDecide(user, approval) ? '1' : '0',
    Approval_Heirarchy: approvalRowsOf(approval),
  }
}
