import { mdiBellOutline, mdiFileTreeOutline, mdiInformationOutline } from '@quasar/extras/mdi-v7'
import type { NotificationDetail, NotificationItem } from './NotificationDao'

/** Until there are notifications, the counters are empty and list nothing. */
export function countersOf(detail: NotificationDetail | undefined) {
  const { InformationCount, AlertCount, WorkflowCount, Information, Alert, Workflow } = detail ?? {}
  const requests = (list: 'Information' | 'Alert', items: typeof Information = []): NotificationItem[] =>
    items.map(({ WF_Type, REQUEST_CODE }) => ({ list, type: WF_Type, code: REQUEST_CODE }))
  return [
    {
      label: 'Information',
      icon: mdiInformationOutline,
      count: InformationCount,
      items: requests('Information', Information),
    },
    { label: 'Alerts', icon: mdiBellOutline, count: AlertCount, items: requests('Alert', Alert) },
    {
      label: 'Workflow Items',
      icon: mdiFileTreeOutline,
      count: WorkflowCount,
      items: (Workflow ?? []).map(({ WorkflowType }): NotificationItem => ({
        list: 'Workflow',
        type: WorkflowType,
      })),
    },
  ]
}
