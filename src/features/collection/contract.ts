import type { ServiceReply } from '@/core/service'

export interface EnforcerReply {
  /** 1 when there is something to tell. */
  Status: number | string
  /** 3 forces an action, 2 alerts, anything else informs. */
  Msg_Type: number | string
  Msg: string
}

export type EnforcedModule = 'Forecast' | 'Collection' | 'LiqTracking'

export interface NoticeRequest {
  empCode: string
  empRole: string
}

export interface CollectionService {
  'CollectionPlan/GetNotificationAlert': {
    kind: 'read'
    request: NoticeRequest
    reply: ServiceReply<Partial<Record<EnforcedModule, EnforcerReply>> | null>
  }
}
