// A copy knows where its plan stood on the day of the download. Without what the summary has heard since,
// a plan or an ad hoc forecast that was sent back would open as submitted, and could not be corrected.
import type { PlannedSkus } from '../contract'
import type { SummaryRow } from '../summary/contract'
import { amendCopy, checkOfflineData, copyOf, type ForecastOfflineCopy } from './onDevice'

type Standing = { Overall_Status: number; Reject_Reason: string }

const noting =
  (
    amend: (plan: PlannedSkus, standing: Standing) => PlannedSkus,
    isFor: (copy: ForecastOfflineCopy) => boolean,
  ) =>
  async ({ Loc_Code: Territory_Code, Month, Year, Overall_Status, Remark }: SummaryRow) => {
    if (Overall_Status == null) return
    const key = { Territory_Code, Month, Year }
    await checkOfflineData(key)
    const copy = copyOf(key)
    if (!copy || !isFor(copy)) return
    await amendCopy(key, (plan) =>
      amend(plan, { Overall_Status: Number(Overall_Status), Reject_Reason: Remark ?? '' }),
    )
  }

/** A copy with changes is ahead of the service, and keeps its own status. */
export const notePlanStanding = noting(
  (plan, standing) => ({
    ...plan,
    Overall_Status: standing.Overall_Status,
    Location_Info: plan.Location_Info.map((info) => ({ ...info, ...standing })),
  }),
  (copy) => copy.stage === 'downloaded',
)

/** An ad hoc forecast never waits on the device, so the service is always ahead. */
export const noteAdhocStanding = noting(
  (plan, { Overall_Status, Reject_Reason }) => ({
    ...plan,
    Overall_Status_Adhoc: Overall_Status,
    Reject_Reason_Adhoc: Reject_Reason,
  }),
  () => true,
)
