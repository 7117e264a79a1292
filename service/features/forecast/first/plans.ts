// The first version's forecasts: plans and a ladder of their own, held against the current version's figures.
import { toNumber, withoutNoise } from '@/core/money'
import type { PlanKey, SkuRecord } from '@/features/forecast/contract'
import type { FirstRecords, SkuDetail, Standing } from '@/features/forecast/first/contract'
import { OUTLOOKS, caseSizeOf, percentOrFull } from '@/features/forecast/first/figures'
import { withEntries, withPercentages } from '@/features/forecast/first/records'
import { FLAG } from '@/features/forecast/first/rights'
import type { MadeFrom } from '@/planning/savings'
import { addMonths, createRandom, type Month } from '../../../company'
import { featureState, type Asker } from '../../../server/handler'
import { FIELD_MANAGERS, defineLadder, type Ladder, type Stage } from '../../../server/ladder'
import type { Place } from '../../../server/places'
import { planSavings } from '../../../server/savings'
import { forecastLadderOf, monthFields, monthName, nextMonthOf, seedForecasts } from '../ladder'
import { planNamed, planRecordOf, requestCodeOf } from '../planRecords'
import { materialDetailOf } from '../planReplies'
import { blankLine, planLinesOf, type PlanLine } from '../plans'

/**
 * What is kept of a plan; the rest of a reply is worked out anew for each request. Quantities are
 * in cases, and a SKU that is missing from the map isn't planned.
 */
interface FirstPlan {
  /** By code. */
  skus: Map<string, { cases: number; outlook: number }>
  /**
   * Percent of the planned month's forecast that is expected in the month after it; 110 means a
   * tenth more.
   */
  N_PCT: number
  NN_PCT: number
}

/**
 * Separate from the ladders of the current version, so a decision in one doesn't move the other.
 * Both start from the same seeded standings.
 */
export const firstLaddersOf = defineLadder(
  { deciders: FIELD_MANAGERS, needsReason: true, mayTakeBack: true },
  seedForecasts,
)

/**
 * The detour through the other version's ladder is there for its check, which refuses a month that
 * has no forecasts.
 */
export const firstLadderOf = (asker: Asker, month: Month) =>
  firstLaddersOf(asker).of(forecastLadderOf(asker, month).month)

const storedOf = featureState(() => new Map<string, FirstPlan>())
/**
 * The business is part of the key because a territory can have a plan in each. The key also seeds
 * the sample figures, so another format would change them and lose sight of stored plans.
 */
const keyOf = ({ business, month }: Ladder, territory: Place) => `${business} ${territory.code} ${month}`

/** A territory whose staff have begun, but whose plan nobody has entered here, has planned somewhere near its budget. */
function planOf({ company }: Asker, ladder: Ladder, territory: Place, linesOf: () => PlanLine[]): FirstPlan {
  // An entered plan goes before everything else, even if it is empty; otherwise sample figures
  // would come back after a user cleared his plan.
  const stored = storedOf(company).get(keyOf(ladder, territory))
  if (stored) return stored
  if (ladder.stageOf(territory) === 'new') return { skus: new Map(), N_PCT: 0, NN_PCT: 0 }

  const plan: FirstPlan = { skus: new Map(), N_PCT: 110, NN_PCT: 90 }
  // The lines are asked for only when a sample has to be made.
  for (const { material, N } of linesOf()) {
    // Seeded by plan and SKU, so the sample comes out the same at each request although it is
    // never stored.
    const random = createRandom(`first forecast ${keyOf(ladder, territory)} ${material.code}`)
    // A budget of 600, a draw of 80 and cases of 12 give 600 * 80 / 100 / 12 = 40 cases.
    const cases = Math.round(
      (N.aopb.quantity * random.int(40, 130)) / 100 / caseSizeOf(material.conversionFactor),
    )
    // A budget too small for half a case rounds to zero, and the SKU stays unplanned.
    if (cases) plan.skus.set(material.code, { cases, outlook: random.pick(OUTLOOKS).value })
  }
  return plan
}

/**
 * Replaces the territory's whole plan, so a SKU that is absent from the records is dropped. The
 * quantities must be in cases by now, since planOf hands them back as such.
 */
export function storePlan(
  { company }: Asker,
  ladder: Ladder,
  territory: Place,
  { PlannedMaterial }: FirstRecords,
) {
  const skus = PlannedMaterial.Planned_Material_Data.map(
    (row) =>
      [row.Product_Code, { cases: Number(row.Forecast_Qty), outlook: Number(row.Sales_Outlook) }] as const,
  )
  const [N_PCT, NN_PCT] = [toNumber(PlannedMaterial.N_PCT), toNumber(PlannedMaterial.NN_PCT)]
  storedOf(company).set(keyOf(ladder, territory), { skus: new Map(skus), N_PCT, NN_PCT })
}

/** For a manager: the lines of every territory of the location, with this version's forecasts. */
export function firstLinesOf(asker: Asker, place: Place, ladder: Ladder): PlanLine[] {
  // Walks down to the territories and joins their lines without adding them up, so a SKU can come
  // once for each territory.
  if (place.level !== 'Territory')
    return place.children.flatMap((child) => firstLinesOf(asker, child, ladder))
  const lines = planLinesOf(asker, place, ladder.month)
  const { skus, N_PCT } = planOf(asker, ladder, place, () => lines)
  const known = new Set(lines.map(({ material }) => material.code))
  // A planned SKU that has no line of its own gets a blank one; otherwise its forecast would be
  // missing from the manager's figures.
  const others = [...skus.keys()]
    .filter((code) => !known.has(code))
    .map((code) => blankLine(place.territories[0]!, asker.company.materials.get(code)!))

  return [...lines, ...others].map((line) => {
    const cases = skus.get(line.material.code)?.cases ?? 0
    // Back from cases to the unit of the lines: 40 cases of 12 are 480, and with 110 percent the
    // next month gets 528. The second part stays 0, as this version plans a month in one figure.
    // An unplanned SKU has no forecast at all rather than one of zero.
    const first = withoutNoise(cases * caseSizeOf(line.material.conversionFactor))
    return {
      ...line,
      forecast: cases ? { first, second: 0, next: (first * percentOrFull(N_PCT)) / 100 } : undefined,
    }
  })
}

/**
 * The flag is coarser than the text: new and saved share one, and so do approved and completed.
 */
const STATUSES: Record<Stage, [flag: number, text: string]> = {
  new: [FLAG.open, 'New'],
  saved: [FLAG.open, 'Saved'],
  submitted: [FLAG.submitted, 'Submitted'],
  approved: [FLAG.approved, 'Approved'],
  completed: [FLAG.approved, 'Completed'],
  rejected: [FLAG.rejected, 'Rejected'],
}

/**
 * One above the highest index that the search in standingOf can find, used when none of its three
 * places is open.
 */
const WITH_COUNTRY = 3

function standingOf({ company }: Asker, ladder: Ladder, territory: Place): Standing {
  const stage = ladder.stageOf(territory)
  // A past month was completed once, so what is open in it was reopened, and keeps the level that it had reached.
  const isReopened = ladder.month < nextMonthOf(company) && stage === 'saved'
  // Counts upwards to the first open place: 0 for the territory, 1 for its parent, 2 for the one
  // above, -1 if none is open. The method is passed on its own, so isOpen must work without its
  // ladder as "this".
  const open = [territory, territory.parent!, territory.parent!.parent!].findIndex(ladder.isOpen)
  return {
    Overall_Status_Flag: STATUSES[stage][0],
    Approver_Level: isReopened || open < 0 ? WITH_COUNTRY : open,
    Reopen_Flag: Number(isReopened),
  }
}

function detailOf({ company }: Asker, sku: SkuRecord): SkuDetail {
  const { Material_Code, Material_Name, Conversion_Factor } = sku
  const { product } = company.materials.get(Material_Code)!
  const size = caseSizeOf(Conversion_Factor)
  // The records count in KGLTR and this version in cases, so 480 becomes 40 at a case size of 12.
  // The price goes the other way and is multiplied by the size.
  const cases = (name: `${'N' | 'C' | 'YTD_'}${'AOPB' | 'Sales'}_Qty`) => toNumber(sku[name]) / size
  // The names are shifted by a month: Current_Month is filled from the N fields, the month being
  // planned, and Previous_Month from the C fields. Forecast and outlook start as null and are
  // filled in by withEntries.
  return {
    Material_Code,
    Material_Info: {
      Material_Code,
      Material_Name,
      Product_Code: product.code,
      Conversion_Factor,
      Forecast_Qty: null,
      Sales_Outlook: null,
      Value_on_NRV: null,
      Business_Outlook: null,
      RPR_MATERIAL_FLAG: Number(!!sku.NIs_RPR),
    },
    YTD: { AOPB_Qty: cases('YTD_AOPB_Qty'), Sales_Qty: cases('YTD_Sales_Qty') },
    Previous_Month: { AOPB_Qty: cases('CAOPB_Qty'), Sales_Qty: cases('CSales_Qty'), Month: sku.CMonth },
    Current_Month: { Target_AOPB_Achievement_Percent: '', AOPB_QTY: cases('NAOPB_Qty'), Month: sku.NMonth },
    Current_Month_Prev_Year: { Sales_Qty: cases('NSales_Qty') },
    Overall_Status_Flag: FLAG.open,
    Material_Scheme_Info: sku.NScheme,
    Price: withoutNoise(toNumber(sku.NPrice) * size),
    RPR_Color_Code: sku.NRPR_Color_Code,
    Product_Name: product.name,
    Category: product.category.name,
  }
}

/** The territory and month that a request names, with their records, made by the rules by which a device changes its copy. */
export function firstPlanNamed(asker: Asker, named: PlanKey & MadeFrom) {
  const { territory, month } = planNamed(asker, named)
  const ladder = firstLadderOf(asker, month)
  const record = planRecordOf(asker, named)
  const plan = planOf(asker, ladder, territory, () => record.skus)
  const Material_Data = materialDetailOf(record).Material_Details.map((sku) => detailOf(asker, sku))
  const { stage, reason } = ladder.standingOf(territory)
  // Gives this version's savings a code of their own, apart from those of the current version.
  // Only the first FC is replaced, which is the prefix, so a territory code that contains the same
  // letters stays whole.
  const Request_Code = requestCodeOf(territory, month).replace('FC', 'FP')
  const savings = planSavings(asker, Request_Code)

  // An empty plan with zero totals, on which the last line builds the real one.
  const blank: FirstRecords = {
    UnplannedProductList: { Current_Month: monthName(month), Products: [] },
    MaterialDetail: { Material_Data },
    PlannedMaterial: {
      Request_Code,
      ...savings.fieldsFor(named),
      Territory_Code: territory.code,
      ...monthFields(month),
      ...standingOf(asker, ladder, territory),
      N_Month: monthName(addMonths(month, 1)),
      N_PCT: 0,
      N_Total_Forecast_NRV: 0,
      N_Total_AOPB_NRV: 0,
      NN_Month: monthName(addMonths(month, 2)),
      NN_PCT: 0,
      NN_Total_Forecast_NRV: 0,
      NN_Total_AOPB_NRV: 0,
      C_Total_Forecast_NRV: 0,
      Location_Info: [
        { Location_Name: territory.name, Location_Status: STATUSES[stage][1], Location_Comment: reason },
      ],
      Planned_Material_Data: [],
    },
  }
  // Each SKU of the range gets an entry, with nulls where nothing is planned. They are in cases,
  // as stored, hence the fixed unit below.
  const entries = Material_Data.map(({ Material_Code }) => {
    const { cases = null, outlook = null } = plan.skus.get(Material_Code) ?? {}
    return { Material_Code, Forecast_Qty: cases, Sales_Outlook: outlook }
  })
  return { territory, ladder, savings, records: withPercentages(withEntries(blank, entries, 'CASES'), plan) }
}
