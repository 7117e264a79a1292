import { Config } from '@/core/Config'
import { Handled, stopWith } from '@/core/failures'
import { askBeforeLoss, showAlert, showDone } from '@/core/feedback'
import { ArrayToCommaSep } from '@/core/lists'
import { formatAmount } from '@/core/money'
import { goBack } from '@/core/navigation'
import { ServiceFailure, UNASKED, serviceClient, type ReadOptions } from '@/core/service'
import { userData } from '@/core/user'
import { weigh, type ServicePlan } from '@/planning/whichPlan'
import type {
  AreaRequest,
  CollectionApprovalService,
  CollectionPlanService,
  CollectionService,
  CountRequest,
  DecisionsRequest,
  DetailsRequest,
  IncentiveRequest,
  ListRequest,
  NoticeRequest,
  PlanChange,
  PlanRequest,
  SlabRequest,
  SubmitRequest,
  TypedPlan,
} from './contract'
import { monthYearOf } from './months'
import { checkOfflineData, plansOnDevice, storeChange, storeDownload, type ShownPlan } from './onDevice'
import { narrowedTo, totalsOf, unitOf } from './slabs'

export { getCurrentMonth } from './months'
export { checkOfflineData, getDevicePlans } from './onDevice'

const { read, write } = serviceClient<CollectionService & CollectionPlanService & CollectionApprovalService>()

const TICKED = { isSelected: 'flag' } as const

export async function GetNotificationAlert(request: NoticeRequest) {
  return (await read('CollectionPlan/GetNotificationAlert', request, 'any', { background: 'line' })).Data
}

export const GetCollectionSummaryCount = async (request: CountRequest) =>
  (await read('CollectionPlan/GetStatusCount', request, { StatusCount: {} })).Data.StatusCount

export const GetCollectionSummaryDetails = async (request: DetailsRequest) =>
  (await read('CollectionPlan/GetStatusDetails', request, { Status_Details: 'rows' })).Data

export const GetTerritoryList = async (areaCode: string) =>
  (await read('CollectionPlan/GetTerritoryList', { areaCode }, { Territory_List: 'rows' })).Data
    .Territory_List

/** Nothing calls it at present. */
export const UserInformation = async (empCode: string) =>
  (await read('CollectionPlan/UserInfo', { empCode }, {})).Data

export const ViewPlanList = async (request: ListRequest) =>
  (await read('CollectionPlan/ViewPlanList', request, { ViewPlan: 'rows', Location_Info: 'rows?' })).Data

export async function GetCustomerList(request: SlabRequest) {
  const shape = { ViewCustomers: ['rows', TICKED] } as const
  return (await read('CollectionPlan/GetCustomerList', request, shape)).Data.ViewCustomers
}

export const GetIncentiveCollection = (request: IncentiveRequest, options?: ReadOptions) =>
  read('Incentive/GetIncentiveCollection', request, 'any', options)

export const CalculateIncentive = GetIncentiveCollection

export const SaveCollectionPlan = (request: DecisionsRequest) =>
  write('CollectionPlan/SaveApprovalStatus', request)

/** Nothing calls it at present. */
export const SubmitApprovalStatus = (request: DecisionsRequest) =>
  write('CollectionPlan/SubmitApprovalStatus', request)

export async function SubmitCollectionPlan(request: SubmitRequest) {
  const { Data } = await write('CollectionPlan/SubmitCollectionPlan', request)
  if (Data === 'Fail')
    stopWith('The Collection Plan was not submitted. Please try again, or contact support.')
}

export const UpdateCollectionPlan = (request: TypedPlan) =>
  write('CollectionPlan/UpdateCollectionPlanData', request)

const PLAN_SHAPE = {
  TerritoryDetailsById: {
    overDueInformation: ['rows', { custInfo: ['rows?', TICKED] }],
    lobArr: 'rows?',
  },
} as const

const readPlan = async (request: PlanRequest, options?: ReadOptions) =>
  (await read('CollectionPlan/GetCollectionPlanData', request, PLAN_SHAPE, options)).Data

/** The first version's read: the working month, and never the device. */
export const TerritoryDetailsById = (request: AreaRequest) =>
  readPlan({ ...request, viewType: '', LOB: '', Month: '', Year: '' })

/** The `LOB` of a whole plan. */
export const allLobs = () => ArrayToCommaSep(userData.value.LOB, 'Id', 'NA')

const storedFor = async ({ empRole, viewType, areaCode, Month, Year }: PlanRequest) =>
  plansOnDevice(empRole) && viewType !== 'edit'
    ? checkOfflineData(areaCode, monthYearOf(Month, Year))
    : undefined

function ofLine(LOB: string, plan: ShownPlan): ShownPlan {
  const record = plan.TerritoryDetailsById
  if (LOB === allLobs()) return plan
  const overDueInformation = record.overDueInformation.map((slab) => narrowedTo(LOB, slab))
  return { ...plan, TerritoryDetailsById: { ...record, overDueInformation } }
}

const PATIENCE = 15_000

export async function GetCollectionData(request: PlanRequest): Promise<ShownPlan> {
  const stored = await storedFor(request)
  if (stored && weigh(stored.copy).isShown) return ofLine(request.LOB, stored)
  if (stored) {
    return readPlan(request, { timeLimit: PATIENCE }).catch((error: unknown) => {
      // A signal that carries nothing is no connection.
      if (error instanceof ServiceFailure && !error.reply) return ofLine(request.LOB, stored)
      throw error
    })
  }
  if (Config.isInternetAvailable()) return readPlan(request)
  goBack()
  throw new Handled('No connection')
}

/** What the service has, while a copy is on show. */
export async function getServicePlan(request: PlanRequest): Promise<ServicePlan> {
  const { TerritoryDetailsById: record, OverallStatus } = await readPlan(request, UNASKED)
  return {
    ...record,
    isOpen: Number(OverallStatus) < 2 && record.mayPlan !== false,
    total: formatAmount(totalsOf(record.overDueInformation).plan) + unitOf(record),
  }
}

export const staysOnDevice = (role: string, type: PlanChange['type']) =>
  plansOnDevice(role) && type !== 'UPDATE'

/** Before a plan goes to the service: as it stands there now. */
export async function getPresentPlan(request: PlanRequest) {
  if (!Config.isInternetAvailable()) throw new Handled('No connection')
  return readPlan(request)
}

export async function SaveSubmitCollectionPlan(change: PlanChange) {
  if (staysOnDevice(change.empRole, change.type)) return storeChange(change)
  if (!Config.isInternetAvailable()) throw new Handled('No connection')
  await write('CollectionPlan/SubmitTerritoryCollectionPlan', change)
}

/** Stores the service's whole plan, whichever line is on show, in the place of whatever the device has of it. */
export async function storeServicePlan(request: PlanRequest) {
  const { areaCode, Month, Year } = request
  const whole = { ...request, LOB: allLobs(), collectionMonth: Month, collectionYear: Year }
  await storeDownload(areaCode, await readPlan(whole))
}

/** Resolves with false when the device's own plan stays. */
export async function downloadOfflineData(request: PlanRequest) {
  const { areaCode, Month, Year } = request
  const stored = await checkOfflineData(areaCode, monthYearOf(Month, Year))
  if (stored && !weigh(stored.copy).mayChange) {
    void showAlert('This plan was sent, with no answer yet. Send your requests again to settle it.')
    return false
  }
  const question = 'The plan saved on this device has not been sent. Replace it by the plan of the service?'
  if (stored && stored.copy.stage !== 'downloaded' && !(await askBeforeLoss(question))) return false
  await storeServicePlan(request)
  void showDone('Data Refreshed Successfully')
  return true
}
