import { isSupport } from '@/core/roles'
import { defineRoute } from '@/core/route'

export const CreateUser = defineRoute(
  'CreateUser',
  '/Support/CreateUser',
  () => import('./CreateUser.vue'),
  isSupport,
)
export const AssignLob = defineRoute(
  'AssignLob',
  '/Support/AssignLOB',
  () => import('./AssignLob.vue'),
  isSupport,
)
export const SalesReturnCorrection = defineRoute(
  'SalesReturnCorrection',
  '/Support/SalesReturnCorrection',
  () => import('./SalesReturnCorrection.vue'),
  isSupport,
)
