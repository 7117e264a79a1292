export { reopenRecord } from './openRecord'
