import { navTo } from '@/core/navigation'
import type { Route } from '@/core/route'
import { sendingStateOf } from '@/device/sync/sendingState'
import * as credit from '@/features/credit/routes'
import { formOfSavedUnblock } from '@/features/credit/UnblockCustomerDao'
import { OrderSummary } from '@/features/orders/routes'
import type { OfflineRequest, RequestType } from './contract'

type FormRoute = Route<{ fType?: string; id?: string }>

/** Once sent, it is opened as from its own list, and no more as the customer's next request. */
function openCredit(request: OfflineRequest, form: FormRoute, list: Route) {
  const state = sendingStateOf(request)
  if (state.stage !== 'sent') return navTo(form, { fType: 'add', id: request.Customer_Code })
  // The service need not say under which code it has taken the request.
  return state.requestCode ? navTo(form, { fType: 'view', id: state.requestCode }) : navTo(list)
}

/** How a request is opened again in its feature's screen. A kind without an entry is only listed. */
export const reopenings: { [Type in RequestType]?: (request: OfflineRequest) => unknown } = {
  ECL: (request) =>
    openCredit(request, credit.IBEnhanceCreditLimitRequest, credit.IBEnhanceCreditLimitSummary),
  async UBL(request) {
    const isIB = (await formOfSavedUnblock(request.TEMP_REQUEST_CODE)) === 'IBUnblockCustomer'
    await (isIB
      ? openCredit(request, credit.IBUnblockCustomer, credit.IBUnblockCustomerSummary)
      : openCredit(request, credit.UnblockCustomer, credit.UnblockCustomerSummary))
  },
  PAD: async ({ TEMP_REQUEST_CODE }) =>
    (await import('@/features/pad/pieces')).reopenRecord(TEMP_REQUEST_CODE),
  NO: ({ TEMP_REQUEST_CODE }) => navTo(OrderSummary, { type: 'TEMP_RQ', id: TEMP_REQUEST_CODE }),
}
