import { hasLists, serviceClient, type CallOptions } from '@/core/service'
import type { LobAssignment, SupportService } from './contract'

const call = serviceClient<SupportService>()

export async function submitCreateUser(Email: string, Pwd: string, options?: CallOptions) {
  await call('Login/UserCreation', { Email, Pwd }, options)
}

export async function getEmployee(Employee: string) {
  const { Data } = await call(
    'Support/GetEmployee',
    { Employee },
    { isSound: ({ Data }) => hasLists(Data, 'LOB', 'Territory') },
  )
  return Data
}

export async function assignLOB(assignment: LobAssignment) {
  await call('Support/AssignLOB', assignment)
}
