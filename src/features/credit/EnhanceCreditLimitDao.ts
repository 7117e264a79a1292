import { byCategoryName, type SummaryType } from '@/core/categories'
import type { Draft } from '@/core/service'
import {
  ANY_FAILURE_IS_PROCESS_FAIL,
  CATEGORY_ROWS,
  LIMIT_FORM,
  asCompletedForm,
  asRequestForm,
  create,
  read,
  summaryRequest,
  withAuth,
  write,
} from './calls'
import type {
  BulkDecision,
  ByCustomer,
  ByRequest,
  LimitDecision,
  LimitSubmission,
  LimitUpdate,
} from './contract'

const readSummary = async (type: SummaryType) =>
  (await read('EnhanceCLNew/RequesterSummary', summaryRequest(type), CATEGORY_ROWS)).Data

export const GetRequesterSummary = () => readSummary('')

export const getCreditLimitApprovalSummary = async (type: SummaryType) =>
  byCategoryName(await readSummary(type))

export const getRequesterForm = async (request: ByCustomer) =>
  asRequestForm(await read('EnhanceCLNew/GetRequestForm', request, LIMIT_FORM), request.CustomerUID)

export const getRequesterFormView = async (request: ByRequest) =>
  asCompletedForm(await read('EnhanceCLNew/GetRequestFormCompleted', request, LIMIT_FORM))

export const getRequesterRequest = async (request: ByRequest) =>
  withAuth(await read('EnhanceCLNew/GetRequestDetails', request, LIMIT_FORM))

export const RequesterSubmitForm = (form: LimitSubmission, draft: Draft) =>
  create('EnhanceCLNew/SubmitRequestForm', form, draft)

export const updateECLRequest = async (update: LimitUpdate) =>
  (await write('EnhanceCLNew/UpdateRequestForm', update)).Data?.Customer

export const RequesterSubmitApproval = (decision: LimitDecision | BulkDecision) =>
  write('EnhanceCLNew/SubmitApprovalForm', decision, ANY_FAILURE_IS_PROCESS_FAIL)

export const RequesterSubmitReject = (decision: LimitDecision | BulkDecision) =>
  write('EnhanceCLNew/SubmitApprovalForm', decision)
