import type { ServiceReply } from '@/core/service'
import type {
  Acting,
  Flag,
  MaterialDetail,
  MaterialDetailRequest,
  PlanKey,
  PlannedSkuLine,
  Scheme,
  Unit,
} from '../../contract'

/** A line that came through the picker also has its schemes. */
export type AdhocLine = PlannedSkuLine & { NScheme?: Scheme[]; NNScheme?: Scheme[] | null }

/** The lines are all that have an ad hoc quantity: they take the place of those saved before. */
interface AdhocChange extends PlanKey {
  Request_Code: string
  Reopen_Flag: Flag
  Material_Details: AdhocLine[]
}

export interface AdhocSave extends AdhocChange {
  Save_Type: 'SAVE' | 'UPDATE'
  /** The unit of each `NAdhoc_Qty`. */
  Conversion_Type: Unit
  DEVICE_UID: string
  Requester: string
}

/** It names no unit: its quantities are kilograms or litres. */
export interface AdhocSubmission extends AdhocChange, Acting {
  Save_Type: 'SUBMIT'
}

export interface AdhocEntryService {
  'ForecastPLanning_atProductLevel/GetMaterialDetailAdhoc': {
    kind: 'read'
    request: MaterialDetailRequest
    reply: ServiceReply<MaterialDetail>
  }
  'ForecastPLanning_atProductLevel/SaveMaterialDetailAdhoc': {
    kind: 'write'
    request: AdhocSave
    reply: ServiceReply
  }
  'ForecastPLanning_atProductLevel/SubmitForecastAdhoc': {
    kind: 'write'
    request: AdhocSubmission
    reply: ServiceReply
  }
}
