import type { ServiceReply } from '@/core/service'
import type { ModuleSwitch } from '@/core/user'

export interface ActiveUserRequest {
  Employee_Code: string
  Employee_Role: string
}

export interface CustomerService {
  'SalesReturn/EmployeeHierarchyStatus': {
    request: ActiveUserRequest
    /** The fourth entry of `Configuration` is "N" for a user who is no longer active. */
    reply: ServiceReply<ModuleSwitch[] | null> & { Configuration?: { Value: string }[] }
  }
}
