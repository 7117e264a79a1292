import { Config } from '@/core/Config'
import { whileBusy } from '@/core/feedback'
import type { Draft } from '@/core/service'
import { userData } from '@/core/user'
import {
  ANY_FAILURE_IS_PROCESS_FAIL,
  LIMIT_FORM,
  LIST_ROWS,
  asCompletedForm,
  asRequestForm,
  create,
  read,
  saveOnDevice,
  withAuth,
  write,
} from './calls'
import type {
  BulkDecision,
  ByCustomer,
  ByRequest,
  LimitSubmission,
  LimitUpdate,
  LoadedLimit,
  OpenedForm,
} from './contract'
import { EnhanceCL } from './onDevice'

const readSummary = async (area?: { AreaCode: string }) =>
  (await read('EnhanceCL/RequesterSummary', { UserUID: userData.value.Employee_Code, ...area }, LIST_ROWS))
    .Data

export const GetRequesterSummary = () => readSummary()

export const getCreditLimitApprovalSummary = async () => ({
  ...(await readSummary({ AreaCode: 'T00004' })),
  approval1Auth: true,
  approval2Auth: true,
})

export const getRequesterForm = async (request: ByCustomer): Promise<OpenedForm<LoadedLimit>> =>
  Config.worksFromDevice()
    ? whileBusy(() => EnhanceCL.GetRequestForm(request.CustomerUID))
    : asRequestForm(await read('EnhanceCL/GetRequestForm', request, LIMIT_FORM), request.CustomerUID)

export const getRequesterFormView = async (request: ByRequest) =>
  asCompletedForm(await read('EnhanceCL/GetRequestFormCompleted', request, LIMIT_FORM))

export const getRequesterRequest = async (request: ByRequest) =>
  withAuth(await read('EnhanceCL/GetRequestDetails', request, LIMIT_FORM))

/** For those who work from the device it waits there for the outbound run, also with a connection. */
export const RequesterSubmitForm = (form: LimitSubmission, draft: Draft) =>
  Config.worksFromDevice()
    ? saveOnDevice(() => EnhanceCL.SubmitRequestForm(form))
    : create('EnhanceCL/SubmitRequestForm', form, draft)

export const updateECLRequest = async (update: LimitUpdate) =>
  (await write('EnhanceCL/UpdateRequestForm', update)).Data?.Customer

export const RequesterSubmitApproval = (decision: BulkDecision) =>
  write('EnhanceCL/SubmitApprovalForm', decision, ANY_FAILURE_IS_PROCESS_FAIL)

export const RequesterSubmitReject = (decision: BulkDecision) =>
  write('EnhanceCL/SubmitRejectionForm', decision)
