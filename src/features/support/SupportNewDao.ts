import { serviceClient, type CallOptions } from '@/core/service'
import type { LobAssignment, SupportService } from './contract'

const { read, write } = serviceClient<SupportService>()

export async function submitCreateUser(Email: string, Pwd: string, options?: CallOptions) {
  await write('Login/UserCreation', { Email, Pwd }, options)
}

export async function getEmployee(Employee: string) {
  const { Data } = await read('Support/GetEmployee', { Employee }, { LOB: 'rows?', Territory: 'rows?' })
  return Data
}

export async function assignLOB(assignment: LobAssignment) {
  await write('Support/AssignLOB', assignment)
}
