import { navTo } from '@/core/navigation'
import { IBEnhanceCreditLimitRequest, IBUnblockCustomer, UnblockCustomer } from '@/features/credit/routes'
import { formOfSavedUnblock } from '@/features/credit/UnblockCustomerDao'
import { OrderSummary } from '@/features/orders/routes'
import type { OfflineRequest, RequestType } from './contract'

/** How a request is opened again in its feature's screen. A kind without an entry is only listed. */
export const reopenings: { [Type in RequestType]?: (request: OfflineRequest) => unknown } = {
  ECL: ({ Customer_Code }) => navTo(IBEnhanceCreditLimitRequest, { fType: 'add', id: Customer_Code }),
  async UBL({ TEMP_REQUEST_CODE, Customer_Code }) {
    const isIB = (await formOfSavedUnblock(TEMP_REQUEST_CODE)) === 'IBUnblockCustomer'
    await navTo(isIB ? IBUnblockCustomer : UnblockCustomer, { fType: 'add', id: Customer_Code })
  },
  PAD: async ({ TEMP_REQUEST_CODE }) =>
    (await import('@/features/pad/pieces')).reopenRecord(TEMP_REQUEST_CODE),
  NO: ({ TEMP_REQUEST_CODE }) => navTo(OrderSummary, { type: 'TEMP_RQ', id: TEMP_REQUEST_CODE }),
}
