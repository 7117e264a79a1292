// For the dashboards.
export { default as NotificationBar } from './NotificationBar.vue'
export { isOpenable } from './opening'
export type { NotificationItem } from './NotificationDao'
