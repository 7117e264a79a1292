/*
 * Drives the dispatch planning requests through a started service under a fixed date, then checks
 * the sample company's figures directly. The tests share one service and one signed-in manager, so
 * a submitted plan stays stored for the tests after it. Requests are built with the client's own
 * helpers, and expectations compare a reading before a change with one after it, or totals of the
 * same dispatches from different answers. The transit test builds its own company for each date
 * and so does not depend on those changes.
 */
import { afterAll, beforeAll, describe, expect, test, vi } from 'vitest'
import { sumOf } from '@/core/lists'
import { signInAs } from '@/core/testing'
import type { DispatchRequest, PlanRequest } from '@/features/dispatch/contract'
import { deletionOf, planRequestOf, submissionOf } from '@/features/dispatch/plan/requests'
import { firstRequest } from '@/features/dispatch/request'
import { WEEKS } from '@/filters/weeks'
import { createCompany } from '../../company'
import { startService, type TestService } from '../../testing/testService'
import { fetchWorkbook } from '../../testing/testWorkbooks'
import { utilizationOf } from './capacity'
import { isLate, tripsOf } from './trucks'

let service: TestService
let manager: Awaited<ReturnType<TestService['signIn']>>
let calendar: DispatchRequest
/** The second week of January, which holds today. */
let request: PlanRequest

beforeAll(async () => {
  // Months count from 0, so this is 10 January 2027. Only Date is faked: timers keep running, or
  // awaited work that relies on them would hang.
  vi.useFakeTimers({ now: new Date(2027, 0, 10), toFake: ['Date'] })
  service = await startService()
  manager = await service.signIn('zm')
  signInAs(manager.user)
  calendar = { ...firstRequest(), Conversion: 'CASES' }
  request = planRequestOf({ ...calendar, From: 1, To: 1, Week: WEEKS[1].days })
})
afterAll(async () => {
  vi.useRealTimers()
  await service.close()
})

const planOf = async (changes: Partial<PlanRequest> = {}) =>
  (await manager.post('DispatchPlanning/GetPlannedMaterial', { ...request, ...changes })).Data

const weeksOf = async (Material_Code: string) =>
  (await manager.post('DispatchPlanning/GetMaterialInformation', { ...request, Material_Code })).Data

/**
 * Gives the first month's planned totals as numbers, one per week, so that a change can be pinned
 * to its week by index.
 */
async function plannedInCalendar() {
  const { Data } = await manager.post('DispatchPlanning/DispatchPlanningSummary', request)
  return Data.Month_Wise_data[0]!.Week_Wise_data.map(({ week_planning }) => Number(week_planning))
}

describe('a plan', { timeout: 60_000 }, () => {
  test('takes only the open weeks of a submit, in cases, and a delete takes one week out again', async () => {
    const { MATERIAL_CODE: code } = (await planOf()).Planned_Material[0]!
    const products = await weeksOf(code)
    // Copied before the loop below overwrites the same objects, because this week is over and must
    // come back as it was.
    const pastWeek = { ...products.Material_List_Info[0]!.Week_Data[0]! }
    const before = await plannedInCalendar()
    for (const week of products.Material_List_Info[0]!.Week_Data)
      Object.assign(week, { Zone_Week_Ask: 9000, Week_Additional_Priority: 7, Planned_To_Dispatch: 1 })
    await manager.post(
      'DispatchPlanning/SubmitDispatchPlanning',
      submissionOf({ ...request, Conversion: 'KGLTR' }, products),
    )

    // With today in the second week, the first is over and three are open. Their dispatched figure
    // stays an empty text until they end.
    const [past, ...open] = (await weeksOf(code)).Material_List_Info[0]!.Week_Data
    expect(past).toEqual(pastWeek)
    expect(open.map((week) => [week.Zone_Week_Ask, week.Dispatched_This_Week])).toEqual(
      Array(3).fill(['9000', '']),
    )
    const plan = await planOf({ Conversion: 'KGLTR', Product_Category: '' })
    // The ask was entered as 9000 cases although the submit named KGLTR. Reading it in KGLTR
    // multiplies it by the conversion factor, which shows that entries are not converted when they
    // are stored.
    expect(plan.Planned_Material[0]!.ZM_WEEK_ASK).toBe(9000 * Number(products.Conversion_Factor))
    expect(plan.Capacity_Flag).toBe(2)
    const asked = await plannedInCalendar()
    // The past week's total must not move, while the three open weeks must grow.
    expect(asked.map((planned, n) => planned > before[n]!)).toEqual([false, true, true, true])

    const deletion = deletionOf({ ...request, Product_Category: 'other' }, [plan.Planned_Material[0]!])
    await manager.post('DispatchPlanning/DeleteDispatchPlanningDetail', deletion)
    // One week loses the ask of 9000 and the priority of 7, hence 9007; the other weeks keep
    // theirs. The differing category in the deletion does not matter, as the handler goes by
    // material code.
    expect(await plannedInCalendar()).toEqual(asked.with(1, asked[1]! - 9007))
    expect((await planOf()).Capacity_Flag).toBe(1)
  })

  test.each<[string, Partial<PlanRequest>, number]>([
    ['rsm', {}, 403],
    ['zm', { Depot_Code: 'PB01' }, 403],
    ['zm', { Depot_Code: 'MH01,MH02' }, 403],
    ['support', { Depot_Code: 'PM01' }, 403],
    ['zm', { Week: WEEKS[0].days }, 300],
    ['zm', { Year: 2026 }, 300],
    ['cio', { Depot_Code: 'WZ05' }, 300],
  ])('refuses a change by %s with %o', async (account, changes, code) => {
    // The material rows come from the manager's own view, so each account sends real codes and is
    // refused for its role, depot, week, year or material. Role and depot are checked first, which
    // is why those cases give 403 whatever the week.
    const { post, user } = await service.signIn(account)
    const rows = (await planOf()).Planned_Material.slice(0, 1)
    const products = await weeksOf(rows[0]!.MATERIAL_CODE)
    const own = { ...request, ...changes, Employee_Code: user.Employee_Code }
    const submit = await post('DispatchPlanning/SubmitDispatchPlanning', submissionOf(own, products))
    const deletion = await post('DispatchPlanning/DeleteDispatchPlanningDetail', deletionOf(own, rows))
    expect([submit.Code, deletion.Code]).toEqual([code, code])
  })

  test.each<[Partial<PlanRequest>, boolean, boolean]>([
    [{}, true, true],
    [{ Week: WEEKS[0].days }, false, true],
    [{ Depot_Code: 'MH01,MH02' }, false, false],
    [{ Depot_Code: 'NA' }, false, false],
  ])('with %o is open: %s, and has a capacity state: %s', async (changes, isOpen, hasState) => {
    // A past week is closed but still has a capacity state. A list of two depots matches no single
    // depot code and gets flag -1, so it has neither.
    const { IS_SUBMITED, Capacity_Flag } = await planOf(changes)
    expect([IS_SUBMITED, Capacity_Flag !== -1]).toEqual([isOpen, hasState])
  })
})

test('calendar, trucks and overall view count the same dispatches', { timeout: 60_000 }, async () => {
  const asked = { ...calendar, Depot_Code: 'MH01,GJ01', Conversion: 'KGLTR' } as const
  const months = (await manager.post('DispatchPlanning/DispatchPlanningSummary', asked)).Data.Month_Wise_data
  const { In_Transit, Delivered, Overall } = (
    await manager.post('DispatchPlanning/GetTruckTrackingDetail', asked)
  ).Data
  const weeks = months.flatMap(({ Week_Wise_data }) => Week_Wise_data)
  // The first entry of each list is skipped, since the trucks follow it.
  const carried = [In_Transit, Delivered].flatMap(([, ...trucks]) =>
    trucks.flatMap(({ Materials }) => Materials),
  )

  const dispatched = sumOf(weeks, ({ week_quantity }) => Number(week_quantity))
  // Without this, the equalities below would also hold if nothing had been dispatched.
  expect(dispatched).toBeGreaterThan(0)
  expect(sumOf(carried, ({ Quantity }) => Number(Quantity))).toBe(dispatched)
  expect(sumOf(Overall, ({ Dispatched }) => Number(Dispatched))).toBe(dispatched)
  const withinPlan = Overall.filter((row) => Number(row.Dispatched) <= Number(row.WDP_ZWA))
  // Rows dispatched within their plan must show no percentage above it; filter(Boolean) drops the
  // zeros, so an empty list remains.
  expect(withinPlan.map((row) => Number(row.WDP_Addin_priority_Pct)).filter(Boolean)).toEqual([])
  expect(Math.max(...Overall.map((row) => Number(row.WDP_Addin_priority_Pct)))).toBe(100)

  const file = { ...asked, Employee_Email: manager.user.Employee_Email, Download_Type: 'INTRANSIT' } as const
  const { URL } = (await manager.post('DispatchPlanning/GetDepotUtilizationFile', file)).Data
  expect((await fetchWorkbook(service, manager, URL)).Depots).toHaveLength(2)
  expect((await manager.post('DispatchPlanning/GetDispatchFile', { ...file, To: 4 })).Code).toBe(301)
})

// The first and last day of the financial year that starts in April 2026.
test.each([new Date(2026, 3, 1), new Date(2027, 2, 31)])(
  "on %s the year's trucks on the road carry the transit stock",
  { timeout: 60_000 },
  (today) => {
    const company = createCompany(today)
    const depot = company.depots.get('MH01')!
    const onTheRoad = tripsOf(company, depot).filter(
      ({ delivered, month }) => !delivered && month >= '2026-04',
    )
    for (const material of company.materials.values()) {
      const cases = sumOf(onTheRoad, ({ load }) => load.get(material) ?? 0)
      // Loads are in cases and stock is in the material's own quantity, so cases are multiplied by
      // the conversion factor. A material with no stock entry must not be on the road.
      expect(cases * material.conversionFactor).toBe(depot.stock.get(material.code)?.transit ?? 0)
    }
  },
)

test(
  'the sample has late and punctual trucks in both lists, and every capacity state',
  { timeout: 60_000 },
  () => {
    const { company } = service
    const depots = ['MH01', 'MH02', 'GJ01', 'WZ05'].map((id) => company.depots.get(id)!)
    const kinds = tripsOf(company, depots[0]!).map((trip) => `${!!trip.delivered} ${isLate(company, trip)}`)
    // Two yes-or-no facts, delivered and late, give four combinations, and each must occur.
    expect(new Set(kinds).size).toBe(4)
    expect(depots.map((depot) => utilizationOf(company, [depot]).flag)).toEqual([1, 2, 3, 4])
  },
)
