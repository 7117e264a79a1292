// For another dashboard's notification bar.
export { openNotification } from './notifications'
