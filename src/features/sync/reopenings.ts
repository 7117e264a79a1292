import { navTo } from '@/core/navigation'
import { OrderSummary } from '@/features/orders/routes'
import type { OfflineRequest, RequestType } from './contract'

/** How a request is opened again in its feature's screen. A kind without an entry is only listed. */
export const reopenings: { [Type in RequestType]?: (request: OfflineRequest) => unknown } = {
  NO: ({ TEMP_REQUEST_CODE }) => navTo(OrderSummary, { type: 'TEMP_RQ', id: TEMP_REQUEST_CODE }),
}
