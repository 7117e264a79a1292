import { serviceClient } from '@/core/service'
import type { ActiveUserRequest, CustomerService } from './contract'

const call = serviceClient<CustomerService>()

export const CheckValidUser = (request: ActiveUserRequest) =>
  call('SalesReturn/EmployeeHierarchyStatus', request, {
    background: 'line',
    isSound: ({ Data }) => Data === null || Array.isArray(Data),
  })
