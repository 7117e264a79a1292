/*
 * Answers the tracking screen and produces its two downloadable workbooks. Every handler first
 * turns the request into a selection, which awaits the depots' preparation; the calculations after
 * that are synchronous. Trips become truck entries in trucksOf, while overallOf compares what was
 * dispatched with the plan and the pendency. The screen and the dispatch file both use these two
 * functions, so their numbers agree. Quantities are kept in cases by trips and plan rows, and are
 * converted with the selection's perCase on the way out.
 */
import { sumOf } from '@/core/lists'
import type { FileRequest, OverallRow, TrackingService, Truck } from '@/features/dispatch/contract'
import { ALL_TRUCKS, hasFigures } from '@/features/dispatch/tracking/rules'
import { WEEKS } from '@/filters/weeks'
import { percentageOf } from '@/ui/heatmap/percentages'
import { dateText, daysBetween, type Company, type Material } from '../../company'
import { ok, type Context, type Handlers, type Received } from '../../server/handler'
import { dateOf, sheetOf, storeWorkbook, type Sheet } from '../../server/workbooks'
import { utilizationOf } from './capacity'
import { tripsIn } from './figures'
import { askedOf } from './plans'
import { PLANT_DEPOT } from './scope'
import {
  figuresByMaterial,
  informationByMaterial,
  materialsIn,
  planRowsIn,
  selectionOf,
  type Selection,
} from './selection'
import type { Trip } from './trucks'

/**
 * Blank trip fields for the entry that sums up all trucks, since it has no dates, week, depot or
 * document of its own.
 */
const NO_TRIP = {
  Transit_Start_Date: '',
  ETA: '',
  Delivery_Date: '',
  Week_Title: '',
  Week_Days_Title: '',
  Source_Depot_Code: '',
  Destination_Depot_Code: '',
  Planned_Lead_Time: '',
  Actual_Lead_Time: '',
  Transit_Doc_Number: '',
}

/**
 * A trip on the road has no delivery day, so its delivery date and actual lead time are empty
 * strings rather than 0, which would read as a delivery on the day of departure.
 */
const factsOf = (company: Company, { title, start, eta, delivered, week, depot, document }: Trip) => ({
  Truck_Title: title,
  Transit_Start_Date: dateText(start),
  ETA: dateText(eta),
  Delivery_Date: delivered ? dateText(delivered) : '',
  Week_Title: week.title,
  Week_Days_Title: week.days,
  Source_Depot_Code: PLANT_DEPOT,
  Source_Depot_Name: company.depots.get(PLANT_DEPOT)?.title,
  Destination_Depot_Code: depot.id,
  Destination_Depot_Name: depot.title,
  Planned_Lead_Time: daysBetween(start, eta),
  Actual_Lead_Time: delivered ? daysBetween(start, delivered) : '',
  Transit_Doc_Number: document,
})

/** "ALL", then the trucks that are delivered, or those that are not. */
function trucksOf(company: Company, selection: Selection, isDelivered: boolean): [Truck, ...Truck[]] {
  // `delivered` is a day or absent, so it is made a boolean before the comparison. The two values
  // of isDelivered split the trips without overlap.
  const trips = tripsIn(company, selection).filter(({ delivered }) => !!delivered === isDelivered)
  const range = materialsIn(company, selection)
  const carrying = (material: Material) => trips.filter(({ load }) => load.has(material))
  // Loads are held in cases, so perCase alone converts them: 10 cases with a factor of 12 are 10
  // or 120.
  const quantityOn = ({ load }: Trip, material: Material) =>
    (load.get(material) ?? 0) * selection.perCase(material)
  // Goes through the selected materials rather than the loads. This leaves out cargo outside the
  // selection, keeps the order by product name and drops materials with a quantity of 0.
  const materialsOn = (some: Trip[]) =>
    range
      .map((material) => ({
        Material_Code: material.code,
        Material_Name: material.name,
        Quantity: sumOf(some, (trip) => quantityOn(trip, material)),
      }))
      .filter(({ Quantity }) => Quantity)
  const breakUpOf = (material: Material) =>
    carrying(material).map((trip) => ({
      Truck_Title: trip.title,
      Depot_Name: trip.depot.title,
      Quantity: quantityOn(trip, material),
    }))

  // Pairs of material code and rows, ready for Object.fromEntries. Materials that no truck carries
  // are filtered out below.
  const breakUps = range.map((material) => [material.code, breakUpOf(material)] as const)
  // The summary entry comes first even when there are no trips, in which case its materials are
  // empty. truckSheets relies on this position.
  return [
    {
      ...NO_TRIP,
      Truck_Title: ALL_TRUCKS,
      Materials: materialsOn(trips),
      DepotMaterailBreakUp: Object.fromEntries(breakUps.filter(([, rows]) => rows.length)),
    },
    ...trips.map((trip) => ({ ...factsOf(company, trip), Materials: materialsOn([trip]) })),
  ]
}

/**
 * Where percentageOf has no result, the cell is left blank.
 */
const percentOf = (part: number, whole: number) => percentageOf(part, whole) ?? ''

/** The month pendency is what the months' RFC still lacked when the first selected week began. */
function overallOf(company: Company, selection: Selection): OverallRow[] {
  // Only weeks that begin before every selected one. Choosing the second and fourth leaves just
  // the first, and choosing the first leaves none.
  const earlierWeeks = WEEKS.filter(({ firstDay }) =>
    selection.weeks.every((week) => firstDay < week.firstDay),
  )
  // The three lookups differ in their weeks: `earlier` covers those before the selection,
  // `figuresOf` the selected ones and `informationOf` whole months. All are built before the loop,
  // so nothing is summed again for each material.
  const earlier = figuresByMaterial(company, { ...selection, weeks: earlierWeeks })
  const figuresOf = figuresByMaterial(company, selection)
  const informationOf = informationByMaterial(company, selection)
  const plan = planRowsIn(company, selection)

  return materialsIn(company, selection).map((material) => {
    const rows = plan.get(material) ?? []
    const Information = informationOf(material)
    const { Dispatched } = figuresOf(material)
    const WDP_ZWA = sumOf(rows, askedOf) * selection.perCase(material)
    const WDP_Addin_priority = sumOf(rows, ({ priority }) => priority) * selection.perCase(material)
    // Information.RFC covers whole months, whatever weeks are selected. With an RFC of 100 and 30
    // dispatched earlier, 70 is pending; 120 dispatched earlier gives 0, not -20.
    const Month_Pendency = Math.max(0, Information.RFC - earlier(material).Dispatched)
    // What is dispatched serves the plan first, and what neither has asked for serves none of them.
    const forPriority = Math.min(Math.max(0, Dispatched - WDP_ZWA), WDP_Addin_priority)
    // With 120 dispatched, a WDP_ZWA of 100 and a priority of 30, forPriority is 20, so the plan
    // is at 120 of 100 and the priority at 20 of 30. Dispatching 90 would leave forPriority at 0.
    return {
      Material_Code: material.code,
      Material_Name: material.name,
      Information,
      Dispatched,
      WDP_ZWA,
      WDP_Addin_priority,
      Month_Pendency,
      WDP_ZWA_Pct: percentOf(Dispatched, WDP_ZWA),
      WDP_Addin_priority_Pct: percentOf(forPriority, WDP_Addin_priority),
      // Where nothing was pending, all is served.
      Month_Pendency_Pct: Month_Pendency ? percentOf(Dispatched, Month_Pendency) : 100,
    }
  })
}

/**
 * At least one sheet, which lets fileReply look at the first without a check.
 */
type Sheets = [Sheet, ...Sheet[]]

/**
 * Rows that fail hasFigures are left out, so the sheet can be empty, and fileReply then stores no
 * file.
 */
const overallSheet = (rows: OverallRow[], unit: string) =>
  sheetOf('Overall', rows.filter(hasFigures), {
    'Material Code': (row) => row.Material_Code,
    Material: (row) => row.Material_Name,
    [`Dispatched (${unit})`]: (row) => row.Dispatched,
    [`WDP / ZWA (${unit})`]: (row) => row.WDP_ZWA,
    '% of WDP / ZWA': (row) => row.WDP_ZWA_Pct,
    [`Additional Priority (${unit})`]: (row) => row.WDP_Addin_priority,
    '% of Additional Priority': (row) => row.WDP_Addin_priority_Pct,
    [`Month Pendency (${unit})`]: (row) => row.Month_Pendency,
    '% of Month Pendency': (row) => row.Month_Pendency_Pct,
  })

/**
 * The first entry is split off because it holds the sum of the others; as a line among the trucks
 * it would count every quantity twice.
 */
function truckSheets([all, ...trucks]: [Truck, ...Truck[]], unit: string): Sheets {
  // One line per truck and material, holding the fields of both, so a truck with three materials
  // fills three lines.
  const lines = trucks.flatMap((truck) => truck.Materials.map((material) => ({ ...truck, ...material })))
  // Shared by both sheets, which works because each truck line also has the fields of a material.
  const materialColumns = {
    'Material Code': (row: Truck['Materials'][number]) => row.Material_Code,
    Material: (row: Truck['Materials'][number]) => row.Material_Name,
    [`Quantity (${unit})`]: (row: Truck['Materials'][number]) => row.Quantity,
  }
  return [
    sheetOf('Materials', all.Materials, materialColumns),
    sheetOf('Trucks', lines, {
      Truck: (line) => line.Truck_Title,
      Depot: (line) => line.Destination_Depot_Name,
      'Transit Document': (line) => line.Transit_Doc_Number,
      'Transit Start': (line) => dateOf(line.Transit_Start_Date),
      ETA: (line) => dateOf(line.ETA),
      Delivered: (line) => dateOf(line.Delivery_Date),
      ...materialColumns,
    }),
  ]
}

/**
 * Any Download_Type other than OVERALL and DELEIVERED gives the trucks that are still on the road.
 */
function dispatchSheets(company: Company, selection: Selection, request: Received<FileRequest>): Sheets {
  const unit = request.Conversion === 'CASES' ? 'Cases' : 'kg / L'
  if (request.Download_Type === 'OVERALL') return [overallSheet(overallOf(company, selection), unit)]
  return truckSheets(trucksOf(company, selection, request.Download_Type === 'DELEIVERED'), unit)
}

/**
 * Asks for the utilization of one depot at a time, whereas the screen asks once for all selected
 * depots together. Only the selection's depots matter here, not its months, weeks or packs.
 */
const utilizationSheet = (company: Company, { depots }: Selection) =>
  sheetOf(
    'Depots',
    depots.map((depot) => ({ depot, ...utilizationOf(company, [depot]) })),
    {
      Depot: (row) => row.depot.title,
      'Capacity (Cases)': (row) => row.capacity,
      'In Use (Cases)': (row) => row.used,
      '% in Use': (row) => row.percentage,
      State: (row) => row.status,
    },
  )

/**
 * Decides by the first sheet alone. Without rows nothing is stored, and the reply carries code 301
 * with an empty URL.
 */
const fileReply = async (context: Context, name: string, sheets: Sheets) =>
  sheets[0].rows.length
    ? ok({ URL: await storeWorkbook(context, name, ...sheets) })
    : { Code: 301, Data: { URL: '' } }

export const dispatchTracking: Handlers<TrackingService> = {
  'DispatchPlanning/GetTruckTrackingDetail': {
    actor: null,
    async answer(request, context) {
      const { company } = context
      const selection = await selectionOf(request, context)
      const { flag, status } = utilizationOf(company, selection.depots)
      return ok({
        Depot_Limit_Capacity_Status_Flag: String(flag),
        Depot_Limit_Capacity_Status: status,
        In_Transit: trucksOf(company, selection, false),
        Delivered: trucksOf(company, selection, true),
        Overall: overallOf(company, selection),
      })
    },
  },

  'DispatchPlanning/GetDispatchFile': {
    actor: 'Employee_Email',
    async answer(request, context) {
      const selection = await selectionOf(request, context)
      return fileReply(context, 'Dispatches', dispatchSheets(context.company, selection, request))
    },
  },

  'DispatchPlanning/GetDepotUtilizationFile': {
    actor: 'Employee_Email',
    async answer(request, context) {
      const selection = await selectionOf(request, context)
      return fileReply(context, 'Depot Utilization', [utilizationSheet(context.company, selection)])
    },
  },
}
