import { shallowRef } from 'vue'
import { goOn } from '@/core/failures'
import { serviceClient, type ServiceReply } from '@/core/service'
import { userData } from '@/core/user'

export type WorkflowType = 'New_Customer' | 'ECL' | 'NO' | 'IB' | 'UBLC'

export interface NotificationDetail {
  InformationCount: number
  AlertCount: number
  WorkflowCount: number
  Information: { WF_Type: WorkflowType; REQUEST_CODE: string }[]
  Alert: { WF_Type: WorkflowType; REQUEST_CODE: string }[]
  Workflow: { WorkflowType: WorkflowType }[]
}

/** An item of any of the three lists. A workflow item stands for a kind of request, and has no code. */
export interface NotificationItem {
  list: 'Information' | 'Alert' | 'Workflow'
  type: WorkflowType
  code?: string
}

interface NotificationService {
  'Notification/GetNotificationDetail': {
    kind: 'read'
    request: { Employee_Code: string }
    reply: ServiceReply<NotificationDetail>
  }
}

const { read } = serviceClient<NotificationService>()

const IS_POLLING_ON = false
const REFRESH_INTERVAL = 60_000

/** Stays unset while polling is off. */
export const Notifications = shallowRef<NotificationDetail>()

export function StartNotification() {
  if (IS_POLLING_ON) void RefreshNotification()
}

/** Every reply arms the next refresh; a request without an answer ends the chain. */
export async function RefreshNotification() {
  const reply = await read(
    'Notification/GetNotificationDetail',
    { Employee_Code: userData.value.Employee_Code },
    { Information: 'rows?', Alert: 'rows?', Workflow: 'rows?' },
    { background: 'unseen', accept: 'any' },
  ).catch(goOn)
  if (!reply) return
  if (reply.Code === 200) Notifications.value = reply.Data
  setTimeout(RefreshNotification, REFRESH_INTERVAL)
}
