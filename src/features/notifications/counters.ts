/*
 * Turns the service's notification detail into the three counters to draw, each with its label,
 * icon, count and items. Items of all three lists get one common shape, so that whatever opens
 * them needs only `list`, `type` and `code`.
 */
import { mdiBellOutline, mdiFileTreeOutline, mdiInformationOutline } from '@quasar/extras/mdi-v7'
import type { NotificationDetail, NotificationItem } from './NotificationDao'

/** Until anybody has asked for notifications, the counters are empty and their lists unknown. */
export function countersOf(detail: NotificationDetail | undefined) {
  // The empty object lets this work before the first reply: counts and items are then undefined,
  // which differs from 0 and an empty list.
  const { InformationCount, AlertCount, WorkflowCount, Workflow } = detail ?? {}
  const requests = (list: 'Information' | 'Alert') =>
    detail?.[list].map(({ WF_Type, REQUEST_CODE }): NotificationItem => ({
      list,
      type: WF_Type,
      code: REQUEST_CODE,
    }))
  return [
    {
      label: 'Information',
      icon: mdiInformationOutline,
      count: InformationCount,
      items: requests('Information'),
    },
    { label: 'Alerts', icon: mdiBellOutline, count: AlertCount, items: requests('Alert') },
    {
      label: 'Workflow Items',
      icon: mdiFileTreeOutline,
      count: WorkflowCount,
      items: Workflow?.map(({ WorkflowType }): NotificationItem => ({
        list: 'Workflow',
        type: WorkflowType,
      })),
    },
  ]
}
