import { navTo } from '@/core/navigation'
import { IBEnhanceCreditLimitRequest, IBUnblockCustomer, UnblockCustomer } from '@/features/credit/routes'
import { formOfSavedUnblock } from '@/features/credit/UnblockCustomerDao'
import { OrderSummary } from '@/features/orders/routes'
import { sendingStateOf } from '@/device/sync/sendingState'
import type { OfflineRequest, RequestType } from './contract'

/** Once sent, it is opened as from its own list, and no more as the customer's next request. */
function creditForm(request: OfflineRequest) {
  const state = sendingStateOf(request)
  const sentAs = state.stage === 'sent' && state.requestCode
  return sentAs ? { fType: 'view', id: sentAs } : { fType: 'add', id: request.Customer_Code }
}

/** How a request is opened again in its feature's screen. A kind without an entry is only listed. */
export const reopenings: { [Type in RequestType]?: (request: OfflineRequest) => unknown } = {
  ECL: (request) => navTo(IBEnhanceCreditLimitRequest, creditForm(request)),
  async UBL(request) {
    const isIB = (await formOfSavedUnblock(request.TEMP_REQUEST_CODE)) === 'IBUnblockCustomer'
    await navTo(isIB ? IBUnblockCustomer : UnblockCustomer, creditForm(request))
  },
  PAD: async ({ TEMP_REQUEST_CODE }) =>
    (await import('@/features/pad/pieces')).reopenRecord(TEMP_REQUEST_CODE),
  NO: ({ TEMP_REQUEST_CODE }) => navTo(OrderSummary, { type: 'TEMP_RQ', id: TEMP_REQUEST_CODE }),
}
