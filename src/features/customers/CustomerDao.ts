import { Config } from '@/core/Config'
import { Handled } from '@/core/failures'
import { showAlert, showToast, whileBusy } from '@/core/feedback'
import { callLocalDB, type Row } from '@/core/localDB'
import { Log } from '@/core/log'
import { ServiceFailure, errorMessage, hasLists, serviceClient, type CallOptions } from '@/core/service'
import { userData, type LocationScope } from '@/core/user'
import { isRecord } from '@/device/http'
import type {
  ActiveUserRequest,
  CustomerListSource,
  CustomerService,
  DuplicateSearch,
  GstinUpdate,
  NewCustomerDecision,
  NewCustomerRequest,
  NewCustomerService,
  ProfilePhoto,
  StatementRequest,
} from './contract'
import * as onDevice from './onDevice'
import * as Queries from './queries'

const call = serviceClient<CustomerService & NewCustomerService>()

export const CheckValidUser = (request: ActiveUserRequest) =>
  call('SalesReturn/EmployeeHierarchyStatus', request, {
    background: 'line',
    isSound: ({ Data }) => Data === null || Array.isArray(Data),
  })

const GENERAL_LIST: CustomerListSource = { path: 'Customer/GetCustomerList', Type: '' }

async function readList<Path extends CustomerListSource['path']>(
  path: Path,
  request: CustomerService[Path]['request'],
  options?: CallOptions,
) {
  const reply = await call(path, request, {
    ...options,
    isSound: ({ Data }) => Array.isArray(Data?.CustomerCollection ?? []),
  })
  return reply.Data?.CustomerCollection ?? []
}

export const findAll = (scope: LocationScope) => readList(GENERAL_LIST.path, scope)

export const findAllCustomer2 = (
  scope: LocationScope,
  { path, Type } = GENERAL_LIST,
  options?: CallOptions,
) => readList(path, { ...scope, Type }, options)

/** A weak signal keeps a request open for minutes, while the seller stands in the shop. */
const PATIENCE = 8000

/** Like `findAllCustomer2`, but a user who works from the device gets its list when the service is out of reach. */
export async function findAllEvenOffline(scope: LocationScope, source = GENERAL_LIST) {
  if (!Config.worksFromDevice()) return findAllCustomer2(scope, source)
  const fromDevice = () => whileBusy(() => onDevice.findAllCustomer(scope))
  if (!Config.isOnline()) return fromDevice()
  try {
    return await findAllCustomer2(scope, source, { timeLimit: PATIENCE, onNoAnswer: Log.d })
  } catch (error) {
    if (!(error instanceof ServiceFailure) || error.reply) throw error
    showToast('The service could not be reached. This is the list on your device.')
    return fromDevice()
  }
}

/** Nothing when the customer isn't on the device. */
export const getCustomerDetailsByCustomer = async (customerCode: string) =>
  (await callLocalDB<Row<'CustomerMaster'>>(Queries.getCustomerDetailsByCustomer(customerCode))).Data[0]

export async function findById(CustomerUID: string) {
  const reply = await call(
    'Customer/GetCustomer',
    { CustomerUID, Employee_Role: userData.value.Role },
    {
      onNoAnswer: showAlert,
      isSound: ({ Data }) =>
        hasLists(Data?.Customer, 'Overdue', 'Payments', 'Orders', 'AccountSummary') &&
        isRecord(Data.Customer.Customer),
    },
  )
  return reply.Data.Customer
}

/** Without an answer nobody knows whether a write arrived, so the user is sent to look. */
const unconfirmed = (what: string) => (statusText: string) =>
  showAlert(`${statusText}\n\n${what} may not have been saved. Please check, and try again.`)

/** Inside the app the photo waits on the device, whatever the user's role. */
export async function UpdateCustomerProfile(photo: ProfilePhoto) {
  const { Code } = Config.isApp
    ? await whileBusy(() => onDevice.UpdateCustomerProfile(photo))
    : await call('Customer/InsertAndUpdateCustomerPortfolio', photo, { onNoAnswer: unconfirmed('The photo') })
  if (Code !== 200) throw new Handled('The photo was not saved')
}

export async function GetCustomerProfileImage(Customer_Code: string) {
  const reply = await call(
    'Customer/GetCustomerProfileImage',
    { Customer_Code },
    { isSound: ({ Data }) => typeof Data?.Image === 'string' },
  )
  return reply.Data.Image
}

export async function GstImagePress(Customer_Code: string) {
  const reply = await call(
    'Customer/GetCustomerGSTImage',
    { Customer_Code },
    { isSound: ({ Data }) => isRecord(Data) },
  )
  return reply.Data
}

/** Resolves once the service has answered, with whether it accepted. A refusal has been shown. */
export async function GstSubmitPress(update: GstinUpdate) {
  const { Code, Data } = await call('Customer/InsertCustomerGSTDetail', update, {
    accept: 'any',
    onNoAnswer: unconfirmed('The change'),
  })
  if (Code !== 200) errorMessage(Code, Data)
  return Code === 200
}

export async function AccountSummaryRequest(request: StatementRequest) {
  const reply = await call('CustomerStatement/SubmitCustomerStatement', request, {
    isSound: ({ Data }) => isRecord(Data),
    onNoAnswer: unconfirmed('The request'),
    onRefusal({ Code, Data }) {
      errorMessage(Code, Data)
      void showAlert('Problem in Submiting ..')
    },
  })
  return reply.Data
}

/** Inside the app the device answers, whatever the user's role. */
export async function searchCustomer(search: DuplicateSearch) {
  const reply = Config.isApp
    ? await whileBusy(() => onDevice.searchCustomer(search))
    : await call('Filters/GetCheckedCustomer', search, {
        accept: [301],
        isSound: ({ Data }) => hasLists(Data, 'Customer'),
      })
  return reply.Data
}

export async function getSummary() {
  const reply = await call(
    'NewCustomer/RequesterSummary',
    { UserUID: userData.value.Employee_Code },
    {
      isSound: ({ Data }) =>
        hasLists(Data, 'MyPending', 'InProgress', 'UnActioned', 'Actioned', 'Completed', 'Rejected'),
    },
  )
  return reply.Data
}

export async function getRequestDetails(request: { UserUID: string; RequestCode: string }) {
  const reply = await call('NewCustomer/GetRequestDetails', request, {
    isSound: ({ Data }) => hasLists(Data, 'imageList', 'Approval_Heirarchy') && isRecord(Data.Request),
  })
  return reply.Data
}

/** Looking in the lists would cost the user his form. */
const notSaved = (statusText: string) =>
  showAlert(`${statusText}\n\nThe request may not have been saved. Your entries are kept: please save again.`)

export const createCustomer = (request: NewCustomerRequest) =>
  call('NewCustomer/CreateNewCustomer', request, { onNoAnswer: notSaved })

export const UpdateCustomer = (request: NewCustomerRequest) =>
  call('NewCustomer/UpdateNewCustomer', request, { onNoAnswer: notSaved })

export const submitApprove = (decision: NewCustomerDecision) =>
  call('NewCustomer/SubmitApprovalForm', decision, { onNoAnswer: unconfirmed('Your decision') })

export const GetCustomerDocument = async (request: { Request_Code: string; Document_Type: string }) =>
  (await call('NewCustomer/GetCustomerDocument', request)).Data
