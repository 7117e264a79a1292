import { rupeesIfGiven, toNumber, ungrouped, type Figure } from '@/core/money'
import { userData } from '@/core/user'
import { notBelow, numbersOnly, rule } from '@/ui/fields/numberRule'
import type { Field, Section } from '@/ui/forms/description'
import type { Limits, RequestDetails } from '../contract'

const LABELS: Record<keyof Limits, string> = {
  Projected_Annual_Turnover: 'Projected Annual Turnover',
  Proposed_Max_Credit_Limit: 'Proposed Credit Limit',
  Exposure_Max_CrLimit: 'Exposure Credit Limit',
}

const NAMES = Object.keys(LABELS) as (keyof Limits)[]

/** The service gives 0 for a limit that nobody has set. */
const textOf = (figure: Figure | null | undefined) => (toNumber(figure) ? ungrouped(String(figure)) : '')

export const limitsOf = (request?: RequestDetails): Limits => ({
  Projected_Annual_Turnover: textOf(request?.Projected_Annual_Turnover),
  Proposed_Max_Credit_Limit: textOf(request?.Proposed_Max_Credit_Limit),
  Exposure_Max_CrLimit: textOf(request?.Exposure_Max_CrLimit),
})

/** As the user has left them. A limit that nobody has set goes back as the service gave it. */
export const limitsToSend = (entered: Limits, request: RequestDetails) =>
  Object.fromEntries(
    NAMES.map((name) => [
      name,
      entered[name] || (toNumber(request[name]) ? '' : String(request[name] ?? '')),
    ]),
  ) as Record<keyof Limits, string>

export const limitFacts = (limits: Limits) =>
  Object.fromEntries(NAMES.map((name) => [LABELS[name], rupeesIfGiven(limits[name])]))

const limit = (path: keyof Limits, required: string | false, disabled = false): Field<Limits> => ({
  kind: 'number',
  path,
  label: LABELS[path],
  required,
  disabled,
  isInRupees: true,
  number: rule(notBelow(0, 'Value must be Positive '), numbersOnly('Value must be Number ')),
})

/** What the present approver may change. The exposure limit is for the credit team to set; others see it once it is. */
export function limitSections(limits: Limits): Section<Limits>[] {
  const setsExposure = ['CVT', 'CVT_RS'].includes(userData.value.Role)
  const fields = [limit('Projected_Annual_Turnover', false), limit('Proposed_Max_Credit_Limit', false)]
  if (setsExposure || limits.Exposure_Max_CrLimit)
    fields.push(limit('Exposure_Max_CrLimit', 'Exposure Credit Limit is not Valid.', !setsExposure))
  return [{ title: 'Limits', fields }]
}
