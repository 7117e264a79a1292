/*
 * Reads, saves and submits the extra quantities that a territory adds to a completed forecast.
 * Saving and submitting share one path: find the plan, turn the request into a map from SKU to
 * kilograms or litres, take the step on the ad hoc ladder, then store the map. The store comes
 * last, so a request that is refused on the way leaves the earlier quantities as they were.
 */
import { withoutNoise } from '@/core/money'
import type { AdhocEntryService, AdhocLine } from '@/features/forecast/adhoc/entry/contract'
import type { PlanKey } from '@/features/forecast/contract'
import { isEmpty } from '@/features/forecast/figures'
import { ok, refuse, type Context, type Handlers, type Received } from '../../server/handler'
import { adhocLaddersOf, setAdhocQuantities } from './adhocRecords'
import { planNamed, planRecordOf } from './planRecords'
import { materialDetailOf } from './planReplies'
import { lobsOf } from './plans'

type Change = PlanKey & { Material_Details?: Received<AdhocLine[]>; Conversion_Type?: string }

function quantitiesIn(context: Context, { Material_Details = [], Conversion_Type }: Change) {
  if (!Material_Details.length) refuse('An ad hoc forecast needs at least one quantity.')
  // A SKU that is sent twice keeps its last quantity, since a Map overwrites the earlier entry.
  return new Map(
    Material_Details.map(({ Material_Code, NAdhoc_Qty }) => {
      const material = context.company.materials.get(Material_Code)
      if (!material || !lobsOf(context).includes(material.lob))
        refuse(`The SKU ${Material_Code} is not in your range.`)
      // A blank has to be caught apart from the number check, because Number('') is 0 and would
      // pass as a quantity.
      if (isEmpty(NAdhoc_Qty) || !Number.isFinite(Number(NAdhoc_Qty)))
        refuse(`${material.name} needs a quantity.`)
      // With a factor of 5, 12 cases become 60; under another unit 12 stays 12.
      const size = Conversion_Type === 'CASES' ? material.conversionFactor : 1
      return [Material_Code, withoutNoise(Number(NAdhoc_Qty) * size)]
    }),
  )
}

function enter(step: 'save' | 'submit', request: Change, context: Context) {
  const { territory, month, ladder } = planNamed(context, request)
  if (ladder.stageOf(territory) !== 'completed') refuse('Only a completed forecast takes an ad hoc quantity.')
  const quantities = quantitiesIn(context, request)
  adhocLaddersOf(context).of(month)[step](context.user, territory)
  // Replaces the territory's whole map for the month, so a SKU left out of the request loses its
  // earlier quantity.
  setAdhocQuantities(context, territory, month, quantities)
  return ok(null)
}

const nested = { Material_Details: [{ NScheme: [{}], NNScheme: [{}] }] } as const

export const adhocEntry: Handlers<AdhocEntryService> = {
  'ForecastPLanning_atProductLevel/GetMaterialDetailAdhoc': {
    actor: 'Employee_Code',
    answer: (request, context) => ok(materialDetailOf(planRecordOf(context, request), request.Material)),
  },
  'ForecastPLanning_atProductLevel/SaveMaterialDetailAdhoc': {
    actor: 'Requester',
    nested,
    answer: (request, context) => enter('save', request, context),
  },
  'ForecastPLanning_atProductLevel/SubmitForecastAdhoc': {
    actor: 'Employee_Code',
    nested,
    // The unit stands after the spread so that it wins over one in the request: submitted
    // quantities are never multiplied by the case factor.
    answer: (request, context) => enter('submit', { ...request, Conversion_Type: 'KGLTR' }, context),
  },
}
