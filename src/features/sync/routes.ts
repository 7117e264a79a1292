import { defineRoute } from '@/core/route'

export const SyncList = defineRoute('SyncList', '/Sync/list', () => import('./SyncCustomerList.vue'))
export const LocalTest = defineRoute('LocalTest', '/Test/LocalTest', () => import('./LocalTest.vue'))
