import { goOn } from '@/core/failures'
import { serviceClient } from '@/core/service'
import { nameMaterials } from '@/filters/productNames'
import { hasAdhoc, inKilograms, saysAdhoc, withAccepted, withAdhoc } from './adhoc/entry/adhocLines'
import type { AdhocEntryService, AdhocLine, AdhocSave, AdhocSubmission } from './adhoc/entry/contract'
import type { AdhocApprovalService, ApprovalRequest, ApprovalSave, ApprovalSubmit } from './approval/contract'
import type { MaterialDetailRequest, PlanKey, PlannedSkuRequest, PlannedSkus } from './contract'
import { getOfflineMaterialDetails } from './copy/records'
import * as ForecastDaoNew from './ForecastDaoNew'
import { STATUS } from './status'
import type { AdhocSummaryService, CreatorRequest, SummaryRequest } from './summary/contract'

export { checkOfflineData, getForecastSummary } from './ForecastDaoNew'

const { read, write } = serviceClient<AdhocEntryService & AdhocSummaryService & AdhocApprovalService>()

const AT = 'ForecastPLanning_atProductLevel'

/** An ad hoc forecast is never enforced. */
export const getEnforcer = async (request: Parameters<typeof ForecastDaoNew.getEnforcer>[0]) => ({
  ...(await ForecastDaoNew.getEnforcer(request)),
  Status: 0,
})

export const getAdhocForecastSummary = async (request: SummaryRequest) =>
  (await read(`${AT}/RequestSummaryAdhoc`, request, ForecastDaoNew.SUMMARY_SHAPE)).Data

export const getTerritoryEmloyee = async (request: CreatorRequest) =>
  (await read(`${AT}/GetForecastCreator`, request, 'rows')).Data

export const getAdhocApprovalData = async (request: ApprovalRequest) =>
  ForecastDaoNew.withSkuNames(
    (await read(`${AT}/RequestSummaryAdhoc_Details`, request, ForecastDaoNew.APPROVAL_SHAPE)).Data,
  )

export const getApprovalSave = (request: ApprovalSave) => write(`${AT}/SaveApprovalAdhoc`, request)

export const getApprovalSubmit = (request: ApprovalSubmit) => write(`${AT}/ApproveForecastAdhoc`, request)

export async function GetMaterialDetailAdhoc(request: MaterialDetailRequest) {
  const copy = ForecastDaoNew.copyOf(request)
  const detail = copy
    ? getOfflineMaterialDetails(copy.records, request.Material.split(','))
    : (await read(`${AT}/GetMaterialDetailAdhoc`, request, ForecastDaoNew.SHAPES.MaterialDetail)).Data
  await nameMaterials(detail.Material_Details)
  return detail
}

/** By plan, the lines that had an ad hoc quantity when it was last found or sent. Not every service tells it again. */
const lastLines = new Map<string, AdhocLine[]>()

function withLastLines(key: PlanKey, plan: PlannedSkus) {
  if (!saysAdhoc(plan)) return withAdhoc(plan, lastLines.get(ForecastDaoNew.keyOf(key)) ?? [])
  lastLines.set(ForecastDaoNew.keyOf(key), structuredClone(plan.Material_Detail.filter(hasAdhoc)))
  return plan
}

export const getPlannedSKUData = async (request: PlannedSkuRequest) =>
  withLastLines(request, await ForecastDaoNew.getPlannedSKUData(request))

/** As the service has it. A copy learns of it too: an ad hoc forecast never waits on the device. */
export async function getPresentPlan(request: PlannedSkuRequest) {
  const present = withLastLines(request, await ForecastDaoNew.getPresentPlan(request))
  await ForecastDaoNew.amendCopy(request, (plan) => ({
    ...withAccepted(plan, present.Material_Detail),
    Overall_Status_Adhoc: present.Overall_Status_Adhoc ?? plan.Overall_Status_Adhoc,
    Reject_Reason_Adhoc: present.Reject_Reason_Adhoc,
  })).catch(goOn)
  return present
}

/** It has succeeded even if the copy can't be written. */
async function noteAccepted(key: PlanKey, lines: AdhocLine[], statusOf: (plan: PlannedSkus) => number) {
  lastLines.set(ForecastDaoNew.keyOf(key), lines)
  await ForecastDaoNew.amendCopy(key, (plan) => ({
    ...withAccepted(plan, lines),
    Overall_Status_Adhoc: statusOf(plan),
  })).catch(goOn)
}

// Both go to the service whether or not there is a copy.

export async function saveAdhocMaterialDetail(request: AdhocSave) {
  await write(`${AT}/SaveMaterialDetailAdhoc`, request)
  await noteAccepted(
    request,
    inKilograms(request.Material_Details, request.Conversion_Type),
    ({ Overall_Status_Adhoc }) => Number(Overall_Status_Adhoc) || STATUS.saved,
  )
}

export async function submitAdhocForecast(request: AdhocSubmission) {
  await write(`${AT}/SubmitForecastAdhoc`, request)
  await noteAccepted(request, inKilograms(request.Material_Details, 'KGLTR'), () => STATUS.submitted)
}
