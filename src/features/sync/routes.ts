import { Config } from '@/core/Config'
import { defineRoute } from '@/core/route'

const hasDevice = () => Config.isApp

export const SyncList = defineRoute(
  'SyncList',
  '/Sync/list',
  () => import('./SyncCustomerList.vue'),
  hasDevice,
)
export const LocalTest = defineRoute(
  'LocalTest',
  '/Test/LocalTest',
  () => import('./LocalTest.vue'),
  hasDevice,
)
