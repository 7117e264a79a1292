// For the dashboards.
export { default as NotificationBar } from './NotificationBar.vue'
export { openNotification } from './opening'
export type { NotificationItem } from './NotificationDao'
