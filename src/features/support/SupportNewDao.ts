import { serviceClient, type CallOptions } from '@/core/service'
import type { LobAssignment, ReturnCorrectionService, SupportService } from './contract'

const { read, write } = serviceClient<SupportService & ReturnCorrectionService>()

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

export async function submitInvoiceClear(Employee_Code: string, Invoice_Number: string) {
  await write('Support/InvoiceClear', { Employee_Code, Invoice_Number })
}

export async function submitSendToSAP(Employee_Code: string, Request_Code: string) {
  await write('Support/SendToSAP', { Employee_Code, Request_Code })
}

export async function submitWorkflowCorrection(Employee_Code: string, Request_Code: string) {
  await write('Support/WorkflowCorrection', { Employee_Code, Request_Code })
}
