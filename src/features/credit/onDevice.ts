// What the device answers in the service's place.
import { TodayDate } from '@/core/dates'
import { callLocalDB, saveOutbound, type Statement } from '@/core/localDB'
import { leadingNumber } from '@/core/money'
import { sendingStateOf, type SendingColumns } from '@/device/sync/sendingState'
import type {
  CreditRequest,
  LimitRecord,
  LimitSubmission,
  LoadedLimit,
  LoadedUnblock,
  OpenedForm,
  UnblockFormName,
  UnblockRequest,
  UnblockSubmission,
} from './contract'
import * as Queries from './queries'

/** A customer who isn't on the device gives a record without members. */
async function readForm<Form extends CreditRequest>(statement: Statement) {
  const { Data } = await callLocalDB<Form & Partial<SendingColumns>>(statement)
  const { Is_Unanswered = 0, TOVA_Remarks = '', ...row } = Data[0] ?? ({} as (typeof Data)[0])
  const { Request_Code, Overall_Status = '' } = row
  return {
    row: { ...row, Request_Code: Request_Code || null, Overall_Status: Overall_Status || null },
    sending: Request_Code
      ? sendingStateOf({ Overall_Status, Is_Unanswered, TOVA_Remarks, REQUEST_CODE: '' })
      : undefined,
  }
}

function wholeNumber(value: unknown) {
  const whole = Math.trunc(leadingNumber(value))
  return Number.isNaN(whole) ? null : whole
}

// Both saves take the place of the row that the form was read from, or the two would be sent.

export const EnhanceCL = {
  async GetRequestForm(customerCode: string): Promise<OpenedForm<LoadedLimit>> {
    const { row, sending } = await readForm<LimitRecord>(Queries.getECLByCustomerId(customerCode))
    const record = {
      ...row,
      Customer_Enhance_CL_Justification: row.Customer_Enhance_CL_Justification || null,
      Customer_Current_Enhance_Till_Date: row.Customer_Current_Enhance_Till_Date || null,
      Customer_Proposed_CL_Enhance_Till: row.Customer_Proposed_CL_Enhance_Till || null,
      Customer_AOPB: wholeNumber(row.Customer_AOPB),
      Current_Limit: wholeNumber(row.Current_Limit),
      Current_Limit_Pct: wholeNumber(row.Current_Limit_Pct),
      Customer_New_AOP: wholeNumber(row.Customer_New_AOP),
      Customer_Proposed_CL_Amt: wholeNumber(row.Customer_Proposed_CL_Amt),
    }
    return { record, sending }
  },

  SubmitRequestForm: (form: LimitSubmission) =>
    saveOutbound(
      'ECLMaster',
      () => ({
        Customer_Code: form.Customer_Code,
        Requestor_Code: form.Employee_Code,
        Request_Date: TodayDate(),
        Current_Limit: wholeNumber(form.Current_Limit),
        ECL_Pct: form.Current_Limit_Pct,
        Current_AOPB_Value: wholeNumber(form.Customer_AOPB),
        Customer_New_AOP: form.Customer_New_AOP,
        Customer_Proposed_CL_Amt: form.Customer_Proposed_CL_Amt,
        Customer_Proposed_CL_Enhance_Till: form.Customer_Proposed_CL_Enhance_Till,
        Customer_Enhance_CL_Justification: form.Customer_Enhance_CL_Justification,
        Baseline_CL: form.Baseline_CL,
        FlagToShowBaselineCL: form.FlagToShowBaselineCL,
        Exposure_Max_CrLimit: form.Exposure_Max_CrLimit,
      }),
      form.Request_Code ?? undefined,
    ),
}

export const UnblockCustomer = {
  async GetRequestForm(customerCode: string): Promise<OpenedForm<LoadedUnblock>> {
    const { row, sending } = await readForm<UnblockRequest & { AttachmentArr?: string }>(
      Queries.getUBLByCustomerId(customerCode),
    )
    const record = {
      ...row,
      Customer_Unblock_Justification: row.Customer_Unblock_Justification || null,
      Unblock_Till: row.Unblock_Till || null,
      CheckApprover: 0,
      AttachmentArr: JSON.parse(row.AttachmentArr || '[]'),
    }
    return { record, sending }
  },

  SubmitRequestForm: (form: UnblockSubmission, Form_Name: UnblockFormName) =>
    saveOutbound(
      'UBLMaster',
      () => ({
        CUSTOMER_CODE: form.Customer_Code,
        JUSTIFICATION: form.Customer_Unblock_Justification,
        TILL_DATE: form.Unblock_Till,
        Form_Name,
        AttachmentArr: form.AttachmentArr,
      }),
      form.Request_Code ?? undefined,
    ),
}

export const formOfSavedUnblock = async (code: string) =>
  (await callLocalDB<{ Form_Name: UnblockFormName }>(Queries.getUBLFormName(code))).Data[0]?.Form_Name
