import { serviceClient } from '@/core/service'
import type { CollectionService, NoticeRequest } from './contract'

const { read } = serviceClient<CollectionService>()

export async function GetNotificationAlert(request: NoticeRequest) {
  return (await read('CollectionPlan/GetNotificationAlert', request, 'any', { background: 'line' })).Data
}
