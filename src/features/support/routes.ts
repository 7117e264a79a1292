import { defineRoute } from '@/core/route'
import type { UserRecord } from '@/core/userRecord'

const isSupport = ({ Role }: UserRecord) => Role === 'Support'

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
