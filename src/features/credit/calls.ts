// What the four Daos have in common.
import { UNFILTERED, type SummaryType } from '@/core/categories'
import { alsoTelling } from '@/core/failures'
import { showAlert, whileBusy } from '@/core/feedback'
import { errorMessage, serviceClient, type ServiceReply } from '@/core/service'
import { userData } from '@/core/user'
import type { LimitRecord, LimitService, LoadedLimit, SummaryRequest, UnblockService } from './contract'

export const { read, write, create } = serviceClient<LimitService & UnblockService>()

export const actor = () => ({ Employee_Code: userData.value.Employee_Code })

export const summaryRequest = (Type: SummaryType): SummaryRequest => ({ ...actor(), Type, ...UNFILTERED })

export const CATEGORY_ROWS = ['rows', { CategoryDetail: 'rows?' }] as const

export const LIST_ROWS = {
  MyPending: 'rows',
  Processing: 'rows',
  Completed: 'rows',
  Unprocessed: 'rows',
} as const

export const LIMIT_FORM = { Approval_Heirarchy: 'rows?', Attachments: 'rows?' } as const

export const UNBLOCK_FORM = { Approval_Heirarchy: 'rows?', AttachmentArr: 'rows?' } as const

const PROCESS_FAIL = 'Process Fail'

export const processFail = () => void showAlert(PROCESS_FAIL)

export const processFailWith = (_status: string, advice: string) => showAlert(`${PROCESS_FAIL}\n\n${advice}`)

/** A refusal gives its own reason first, or an approver can't know that he has nothing left to decide. */
export const ANY_FAILURE_IS_PROCESS_FAIL = {
  onRefusal({ Code, Data }: ServiceReply) {
    errorMessage(Code, Data)
    processFail()
  },
  onNoAnswer: processFailWith,
}

const BLANK_FORM: LimitRecord = {
  Customer_Code: '',
  Customer_Name: '',
  Customer_AOPB: '',
  Current_Limit: '',
  Current_Limit_Pct: '',
  Customer_Enhance_CL_Justification: '',
  Customer_Current_Enhance_Till_Date: '',
  Customer_Proposed_CL_Enhance_Till: '',
  Customer_New_AOP: '',
  Customer_Proposed_CL_Amt: '',
  Increase_AOPB_Amt: '',
  Increase_AOPB_Pct: '',
  Customer_Proposed_CL_Pct: '',
  Increase_CL_Amt: '',
  Increase_CL_Pct: '',
  Request_Code: null,
}

/** A reply that names no customer is about the one who was asked for. */
export const asRequestForm = ({ Data }: ServiceReply<LoadedLimit>, asked: string) => ({
  record: { ...BLANK_FORM, ...Data, Customer_Code: Data.Customer_Code || asked },
})

export const asCompletedForm = ({ Data }: ServiceReply<LoadedLimit>): LoadedLimit => ({
  ...BLANK_FORM,
  Baseline_CL: null,
  ...Data,
  FlagToShowBaselineCL: Data.FlagToShowBaselineCL ?? 0,
})

/** True for everybody: only `CheckApprover` says who may decide. */
export const withAuth = ({ Data }: ServiceReply<LoadedLimit>) => ({
  ...Data,
  ApproveAuth: true,
  SubmitAuth: true,
})

/** Gives no reply: the request waits on the device. */
export async function saveOnDevice(save: () => Promise<unknown>) {
  await whileBusy(save).catch(alsoTelling(PROCESS_FAIL))
}
