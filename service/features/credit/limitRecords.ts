/*
 * Shapes a limit request as it is stored and turns it into the form that the screens show. A blank
 * form is made from the customer's present figures; filing a request keeps that form as a snapshot
 * beside the amounts asked for. Reading the request lays its present state over the snapshot, and
 * granting it writes the amounts to the customer.
 */
import type {
  FileCategory,
  FinanceDetails,
  LimitRecord,
  LoadedLimit,
  StoredFile,
} from '@/features/credit/contract'
import type { AmountName } from '@/features/credit/limit/arithmetic'
import { dateText, standingOf, type Company, type Customer, type Employee } from '../../company'
import { baselineFlagOf, creditRow } from '../sync/masterRows'
import { blankHeadOf, headOf, newRequest, type Asking, type Register, type Request } from './requests'

/** An amount that the request doesn't name is absent. */
export type Amounts = Partial<Record<AmountName, number>>

export interface LimitRequest extends Request {
  /** The customer's figures on the day of the request. */
  before: LimitRecord
  /**
   * Stays as submitted, since the form's defaults are read from it after the amounts were lowered.
   */
  asked: Amounts
  /** Those asked for, until the CFO lowers them. */
  amounts: Amounts
  finance?: FinanceDetails
  files: Partial<Record<FileCategory, StoredFile>>
}

/** From the row that the device downloads, so that the two forms agree. */
export function blankLimitForm(company: Company, customer: Customer): LimitRecord {
  const row = creditRow(customer, standingOf(company, customer))
  return {
    ...blankHeadOf(customer),
    Customer_AOPB: row.Customer_AOPB,
    Current_Limit: row.Current_Limit,
    Current_Limit_Pct: row.Current_Limit_Pct,
    Customer_Current_Enhance_Till_Date: row.Customer_Proposed_CL_Enhance_Till || null,
    Customer_Proposed_CL_Enhance_Till: row.Customer_Proposed_CL_Enhance_Till || null,
    Customer_Enhance_CL_Justification: null,
    Customer_New_AOP: null,
    Customer_Proposed_CL_Amt: null,
    Baseline_CL: customer.baselineCreditLimit,
    FlagToShowBaselineCL: baselineFlagOf(customer),
    Exposure_Max_CrLimit: row.Exposure_Max_CrLimit,
  }
}

/**
 * Checks nothing itself, so the caller must have done so. At first asked and amounts are the same
 * object; change amounts by replacing it, or asked would change too.
 */
export function fileLimitRequest(
  company: Company,
  register: Register<LimitRequest>,
  asking: Asking,
  asked: Amounts,
) {
  const request: LimitRequest = {
    ...newRequest(company, register, 'ECL', asking.line.approvers, asking),
    before: blankLimitForm(company, asking.customer),
    asked,
    amounts: asked,
    files: {},
  }
  register.set(request.code, request)
  return request
}

export function limitRecordOf(request: LimitRequest, user: Employee): LoadedLimit {
  const { before, asked, amounts } = request
  // The order matters, as later entries win: the snapshot first, then the present head, amounts
  // and finance details.
  return {
    ...before,
    ...headOf(request, user),
    ...amounts,
    ...request.finance,
    Customer_Proposed_CL_Enhance_Till: dateText(request.till),
    Customer_Enhance_CL_Justification: request.justification,
    Is_Increase: Number((amounts.Customer_Proposed_CL_Amt ?? Infinity) >= Number(before.Current_Limit)),
    Default_Customer_New_AOP: asked.Customer_New_AOP ?? before.Customer_AOPB,
    Default_Customer_Proposed_CL_Amt: asked.Customer_Proposed_CL_Amt ?? before.Current_Limit,
    Default_New_Exposure_Max_CrLimit: asked.New_Exposure_Max_CrLimit ?? before.Exposure_Max_CrLimit,
    Attachments: Object.entries(request.files).map(([category, file]) => ({ [category]: file })),
  }
}

/**
 * An amount that is absent leaves the customer's own figure, while a 0 is applied. This changes
 * the company's customer directly, so it belongs after the last approval.
 */
export function grant({ customer, amounts, till }: LimitRequest) {
  customer.creditLimit = amounts.Customer_Proposed_CL_Amt ?? customer.creditLimit
  customer.annualPlan = amounts.Customer_New_AOP ?? customer.annualPlan
  customer.exposureLimit = amounts.New_Exposure_Max_CrLimit ?? customer.exposureLimit
  customer.creditRaisedTill = till
}
