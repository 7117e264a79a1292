import { serviceClient } from '@/core/service'
import type { CollectionService, NoticeRequest } from './contract'

const call = serviceClient<CollectionService>()

export async function GetNotificationAlert(request: NoticeRequest) {
  return (await call('CollectionPlan/GetNotificationAlert', request, { background: 'line' })).Data
}
