import type { ServiceReply } from '@/core/service'
import type { UserRecord } from '@/core/userRecord'

export type RoleType = 'Sales' | 'Marketing'

export type EmployeeDetails = Pick<
  UserRecord,
  'Employee_Code' | 'Employee_Name' | 'Employee_Email' | 'Role' | 'LOB' | 'Territory'
>

/** The lists are comma-joined keys. Only the role type "Marketing" has regions and territories. */
export interface LobAssignment {
  Employee_Code: string
  Employee_Role: string
  Role_Type: RoleType
  LOB: string
  Region: string
  Territory: string
}

/** For the role Support alone. */
export interface SupportService {
  'Login/UserCreation': { kind: 'write'; request: { Email: string; Pwd: string }; reply: ServiceReply }
  /** `Employee` is an e-mail address or an employee code. */
  'Support/GetEmployee': { kind: 'read'; request: { Employee: string }; reply: ServiceReply<EmployeeDetails> }
  'Support/AssignLOB': { kind: 'write'; request: LobAssignment; reply: ServiceReply }
}

interface Correction<Subject> {
  kind: 'write'
  request: Subject & { Employee_Code: string }
  reply: ServiceReply
}

/** For the role Support alone. */
export interface ReturnCorrectionService {
  'Support/InvoiceClear': Correction<{ Invoice_Number: string }>
  'Support/SendToSAP': Correction<{ Request_Code: string }>
  'Support/WorkflowCorrection': Correction<{ Request_Code: string }>
}
