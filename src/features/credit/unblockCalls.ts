import { Config } from '@/core/Config'
import { whileBusy } from '@/core/feedback'
import type { Draft, ServiceReply } from '@/core/service'
import { UNBLOCK_FORM, create, processFailWith, read, saveOnDevice, write } from './calls'
import type {
  BulkDecision,
  LoadedUnblock,
  OpenedForm,
  UnblockDecision,
  UnblockFormName,
  UnblockSubmission,
} from './contract'
import { UnblockCustomer } from './onDevice'

export async function readUnblockForm(
  customerCode: string,
  fromService: () => Promise<ServiceReply<LoadedUnblock>>,
): Promise<OpenedForm<LoadedUnblock>> {
  if (Config.worksFromDevice()) return whileBusy(() => UnblockCustomer.GetRequestForm(customerCode))
  const { Data } = await fromService()
  return { record: { ...Data, Customer_Code: Data.Customer_Code || customerCode } }
}

/** The operations in which the two lines differ only by their controller. */
export const unblockCalls = (
  controller: 'UnblockCustomerNew' | 'UnblockCustomer',
  form: UnblockFormName,
) => ({
  getBlockRequestDetail: async (RequestCode: string) =>
    (await read(`${controller}/GetRequestDetails`, { RequestCode }, UNBLOCK_FORM)).Data,

  /** A bulk rejection names no customer, and never waits on the device. */
  SubmitBlockRequest: (record: UnblockSubmission | BulkDecision, draft: Draft) =>
    Config.worksFromDevice() && !('RequestArray' in record)
      ? saveOnDevice(() => UnblockCustomer.SubmitRequestForm(record, form))
      : create(`${controller}/SubmitRequestForm`, record, draft, { onNoAnswer: processFailWith }),

  UpdateBlockRequest: async (record: UnblockSubmission) =>
    (await write(`${controller}/UpdateRequestForm`, record)).Data,

  ApproveBlockRequest: (decision: UnblockDecision) => write(`${controller}/SubmitApprovalForm`, decision),

  RejectBlockRequest: (decision: UnblockDecision) => write(`${controller}/SubmitRejectionForm`, decision),
})
