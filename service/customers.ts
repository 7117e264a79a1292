/*
 * Answers one request with the fixed module names, each flagged 'Y', beside four facts about the
 * user.
 */
import type { CustomerService } from '@/customers/contract'
import { ok, type Handlers } from './handler'

/** Named after the menu entries that they hide. */
const MODULES = ['customerportfolio_menu', 'GstINVerficationID', 'workflows_menu', 'workflowsib_menu']

export const customers: Handlers<CustomerService> = {
  'SalesReturn/EmployeeHierarchyStatus': {
    actor: 'Employee_Code',
    isForInactive: true,
    // Configuration carries bare values, so only their order tells code, name, role and active
    // flag apart.
    answer: (_request, { user }) => ({
      ...ok(MODULES.map((ModuleName) => ({ ModuleName, Flag: 'Y' }))),
      Configuration: [user.code, user.name, user.role, user.active ? 'Y' : 'N'].map((Value) => ({ Value })),
    }),
  },
}
