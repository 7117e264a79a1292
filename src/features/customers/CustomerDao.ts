import { REQUEST_LIST_ROWS } from '@/core/approval'
import { Config } from '@/core/Config'
import { goOn, Handled } from '@/core/failures'
import { showAlert, showToast, whileBusy } from '@/core/feedback'
import { callLocalDB, type Row } from '@/core/localDB'
import { Log } from '@/core/log'
import { fillNames } from '@/core/missingNames'
import { toNumber } from '@/core/money'
import { bringIntoShape } from '@/core/replyShape'
import { ServiceFailure, errorMessage, serviceClient, type Draft, type ReadOptions } from '@/core/service'
import { userData, type LocationScope } from '@/core/user'
import { UNREADABLE } from '@/device/http'
import type {
  ActiveUserRequest,
  CustomerListItem,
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
import { pickedCustomer } from './handovers'
import { lobOf } from './listing'
import * as onDevice from './onDevice'
import * as Queries from './queries'

const { read, write, create } = serviceClient<CustomerService & NewCustomerService>()

export const CheckValidUser = (request: ActiveUserRequest) =>
  read('SalesReturn/EmployeeHierarchyStatus', request, 'rows?', { background: 'line' })

const GENERAL_LIST: CustomerListSource = { path: 'Customer/GetCustomerList', Type: '' }

const CUSTOMERS = { CustomerCollection: ['rows', { Blocked: 'flag' }] } as const

const readList = async (
  path: CustomerListSource['path'],
  request: LocationScope & { Type?: string },
  options?: ReadOptions,
) => (await read(path, request, CUSTOMERS, options)).Data.CustomerCollection

export const findAll = (scope: LocationScope) => readList(GENERAL_LIST.path, scope)

export const findAllCustomer2 = (
  scope: LocationScope,
  { path, Type } = GENERAL_LIST,
  options?: ReadOptions,
) => readList(path, { ...scope, Type }, options)

export async function findAllAdvBiling(scope: LocationScope) {
  const { Data } = await read(
    'Customer/GetCustomerListModuleWiseAdvBiling',
    { ...scope, Type: 'SO_AdvBill', Employee_Code: userData.value.Employee_Code },
    CUSTOMERS,
  )
  return Data.CustomerCollection
}

const listsOfDevice = new WeakSet<CustomerListItem[]>()

/** Whether the device has given this list, whose blocks are then as old as its other data. */
export const isFromDevice = (customers: CustomerListItem[]) => listsOfDevice.has(customers)

async function findAllOnDevice(scope: LocationScope) {
  const customers = await whileBusy(() => onDevice.findAllCustomer(scope))
  listsOfDevice.add(customers)
  return customers
}

/** A weak signal keeps a request open for minutes, while the seller stands in the shop. */
const PATIENCE = 8000

/** Like `findAllCustomer2`, but a user who works from the device gets its list when the service is out of reach. */
export async function findAllEvenOffline(scope: LocationScope, source = GENERAL_LIST) {
  if (!Config.worksFromDevice()) return findAllCustomer2(scope, source)
  if (!Config.isOnline()) return findAllOnDevice(scope)
  try {
    return await findAllCustomer2(scope, source, { timeLimit: PATIENCE, onNoAnswer: Log.d })
  } catch (error) {
    if (!(error instanceof ServiceFailure) || error.reply) throw error
    showToast('The service gave no answer. This is the list on your device.')
    return findAllOnDevice(scope)
  }
}

/** Nothing when the customer isn't on the device. */
export const getCustomerDetailsByCustomer = async (customerCode: string) =>
  (await callLocalDB<Row<'CustomerMaster'>>(Queries.getCustomerDetailsByCustomer(customerCode))).Data[0]

interface CustomerRow {
  Customer_Code?: string | null
  Customer_Name?: string | null
}

export const nameCustomers = (rows: readonly CustomerRow[]) =>
  fillNames(rows, ['Customer_Code', 'Customer_Name'], Queries.getCustomerNames)

const storedCustomer = async (code: string) =>
  Config.isApp ? getCustomerDetailsByCustomer(code) : (await findById(code)).Customer

/** What the picker has told of a customer, or else the device, or the service where there is none. */
export async function knownCustomer(code: string) {
  const known = pickedCustomer(code) ?? (await storedCustomer(code))
  return {
    name: known?.Customer_Name ?? `Customer ${code}`,
    overdue: toNumber(known?.Customer_OD),
    lob: known && 'Customer_LOB' in known ? known.Customer_LOB : lobOf(known ?? {}),
  }
}

/** Where the device stands in, a box would only hold up the decision. */
const QUIETLY: ReadOptions = { timeLimit: PATIENCE, onNoAnswer: Log.d, onRefusal: () => {} }

/** Whoever decides on a request has a connection, and the figure on his device may be a day old. */
export async function overdueOf(code: string, mayDecide: boolean) {
  if (!mayDecide) return (await knownCustomer(code)).overdue
  const present = await findById(code, Config.isApp ? QUIETLY : undefined).catch(goOn)
  if (present) return toNumber(present.Customer.Customer_OD)
  const stored = Config.isApp ? await getCustomerDetailsByCustomer(code) : undefined
  if (!stored) return undefined
  const overdue = toNumber(stored.Customer_OD)
  const finding =
    overdue > 0 ? 'This is the overdue amount on your device.' : 'On your device nothing is overdue.'
  showToast(`The service gave no figure. ${finding}`)
  return overdue
}

export async function findById(CustomerUID: string, options: ReadOptions = { onNoAnswer: showAlert }) {
  const reply = await read(
    'Customer/GetCustomer',
    { CustomerUID, Employee_Role: userData.value.Role },
    {
      Customer: {
        Customer: { Customer_Blocked_Status: 'flag' },
        Overdue: 'rows?',
        Payments: 'rows?',
        Orders: ['rows?', { details: 'rows?' }],
        AccountSummary: 'rows?',
      },
    },
    options,
  )
  return reply.Data.Customer
}

/** Inside the app the photo waits on the device, whatever the user's role. */
export const UpdateCustomerProfile = (photo: ProfilePhoto): Promise<unknown> =>
  Config.isApp
    ? whileBusy(() => onDevice.UpdateCustomerProfile(photo))
    : write('Customer/InsertAndUpdateCustomerPortfolio', photo)

export const GetCustomerProfileImage = async (Customer_Code: string) =>
  (await read('Customer/GetCustomerProfileImage', { Customer_Code }, { Image: 'text' })).Data.Image

export const GstImagePress = async (Customer_Code: string) =>
  (await read('Customer/GetCustomerGSTImage', { Customer_Code }, {})).Data

export const GstSubmitPress = (update: GstinUpdate) => write('Customer/InsertCustomerGSTDetail', update)

export async function AccountSummaryRequest(request: StatementRequest) {
  const reply = await write('CustomerStatement/SubmitCustomerStatement', request, {
    onRefusal({ Code, Data }) {
      errorMessage(Code, Data)
      void showAlert('Problem in Submiting ..')
    },
  })
  return reply.Data
}

/** Inside the app the device answers, whatever the user's role, unless it knows no customers to compare with. */
export async function searchCustomer(search: DuplicateSearch) {
  const reply =
    Config.isApp && (await onDevice.hasCustomers())
      ? await whileBusy(() => onDevice.searchCustomer(search))
      : await read('Filters/GetCheckedCustomer', search, { Customer: 'rows' }, { accept: [301] })
  // Code 301 comes with the customers that match.
  if (bringIntoShape<typeof reply.Data>(reply, { Customer: 'rows' })) return reply.Data
  void showAlert(UNREADABLE)
  throw new Handled('The matching customers could not be read')
}

export const getSummary = async () =>
  (await read('NewCustomer/RequesterSummary', { UserUID: userData.value.Employee_Code }, REQUEST_LIST_ROWS))
    .Data

export async function getRequestDetails(request: { UserUID: string; RequestCode: string }) {
  const reply = await read('NewCustomer/GetRequestDetails', request, {
    imageList: 'rows?',
    Approval_Heirarchy: 'rows?',
  })
  return reply.Data
}

export const createCustomer = (request: NewCustomerRequest, draft: Draft) =>
  create('NewCustomer/CreateNewCustomer', request, draft)

export const UpdateCustomer = (request: NewCustomerRequest) => write('NewCustomer/UpdateNewCustomer', request)

export const submitApprove = (decision: NewCustomerDecision) =>
  write('NewCustomer/SubmitApprovalForm', decision)

export const GetCustomerDocument = async (request: { Request_Code: string; Document_Type: string }) =>
  (await read('NewCustomer/GetCustomerDocument', request, 'any')).Data
