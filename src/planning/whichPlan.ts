// Which plan counts: the copy on this device, or the service's.
import { Config } from '@/core/Config'
import { isSameMonth, type NamedMonth } from '@/core/dates'
import { IS_SUPERSEDED } from '@/device/database/schema'
import { sendingStateOf, type SendingColumns } from '@/device/sync/sendingState'
import type { RequestLine } from '@/ui/workflows/requestLists'
import { deviceStatus } from '@/ui/workflows/status'
import type { PlanSaving } from './savings'

/** A territory's plan as a row of the device holds it: downloaded and unchanged, or with changes to send. */
export interface DeviceCopy {
  stage: 'downloaded' | 'waiting' | 'refused' | 'unanswered'
  /** What the service said against it. */
  reason: string
  /** Refused for the sake of a newer plan: it waits for the user's choice. */
  isSuperseded?: boolean
  /** When it was downloaded or last changed, in milliseconds; absent when that isn't known. */
  madeAt?: number
}

/** What the service told of its own plan, asked with the copy's `Saving_Code`. */
export interface ServicePlan extends PlanSaving {
  /** It still takes changes from this user. */
  isOpen: boolean
  /** What it comes to, for whoever must choose: "30.00L". */
  total: string
}

/** Not for a row that was sent: from then on only the service knows what was decided on the plan. */
export const deviceCopyOf = (
  row: SendingColumns & { TEMP_REQUEST_CODE: string; Is_Superseded: number },
): DeviceCopy => ({
  stage: sendingStateOf(row).stage as DeviceCopy['stage'],
  reason: row.TOVA_Remarks,
  isSuperseded: row.Is_Superseded === IS_SUPERSEDED,
  madeAt: parseInt(row.TEMP_REQUEST_CODE),
})

/** `staysInUse` is for copies that the user himself puts aside when he goes online. */
export function weigh(
  copy: DeviceCopy,
  { staysInUse = false, service }: { staysInUse?: boolean; service?: ServicePlan } = {},
) {
  const isChanged = copy.stage !== 'downloaded'
  const isSettled = copy.stage !== 'unanswered'
  const isOutdated = isSettled && !!service && (!!copy.isSuperseded || !!service.Saved_Since)
  return {
    /** The copy, in the place of the service's plan. */
    isShown: isChanged || staysInUse || !Config.isOnline(),
    /** In a plan that is closed at the service, changes would be in vain. */
    mayChange: isSettled && service?.isOpen !== false,
    /** The next sending can still bring it to the service. */
    goesOut: isChanged && !isOutdated && !copy.isSuperseded,
    /** Somebody has saved another plan since. */
    isOutdated,
    mayKeep: isChanged && isOutdated && !!service?.isOpen,
    mayGiveUp: isOutdated || (copy.stage === 'refused' && service?.isOpen === false),
  }
}

export interface PlanOnDevice {
  Territory_Code: string
  Territory_Name?: string
  Month: string
  Year: string
  copy: DeviceCopy
}

/** A summary's line has the device's word on a plan with unsent changes, in the place of the service's. */
export function withDeviceWord(
  line: RequestLine,
  month: NamedMonth,
  onDevice: readonly PlanOnDevice[],
): RequestLine {
  const changed = onDevice.find(
    (plan) =>
      plan.Territory_Code === String(line.code) &&
      isSameMonth(plan, month) &&
      plan.copy.stage !== 'downloaded',
  )
  return changed ? { ...line, status: deviceStatus(changed.copy) } : line
}
