/*
 * Tests the approval pages through the running service, with accounts at several levels of the
 * hierarchy. The first group compares a location's figures wherever they are shown, the second
 * sends requests that must be refused, and the last tests look at the task lists. The tests share
 * one service and its seeded state, so a case that changed a plan would affect those after it.
 */
import { afterAll, describe, expect, test } from 'vitest'
import { sumOf } from '@/core/lists'
import type { ApprovalRequest } from '@/features/forecast/approval/contract'
import { FIRST_VIEW } from '@/features/forecast/approval/menus'
import { SKU_VIEW } from '@/features/forecast/grid/view'
import { skuRows, sumOfAmounts } from '@/features/forecast/grid/rows'
import { startService } from '../../testing/testService'
import { fetchWorkbook } from '../../testing/testWorkbooks'
import { monthFields, nextMonthOf } from './ladder'

const AT = 'ForecastPLanning_atProductLevel'
const service = await startService()
afterAll(service.close)

const [ti, rsm, zm, roles] = [
  await service.signIn('ti'),
  await service.signIn('rsm'),
  await service.signIn('zm'),
  await service.signIn('roles'),
]
type Account = typeof ti
/**
 * The shared accounts work on the month after the present one; the last test shows an account for
 * which another month is open.
 */
const month = monthFields(nextMonthOf(service.company))
const [TERRITORY, NEIGHBOUR, REGION, ZONE] = ['1001', '1002', '201', '11']

const acting = ({ user }: Account) => ({ Employee_Code: user.Employee_Code, Employee_Role: user.Role })

/**
 * Opens a location with its own code as the filter, which gives rows for its children. Whatever is
 * passed in "more" is spread last and so replaces the defaults, the filter included.
 */
const requestFor = (code: string, more?: Partial<ApprovalRequest>): ApprovalRequest => ({
  ...FIRST_VIEW,
  Employee_Role: 'RSM',
  Location_Type: 'Region',
  Location_Code: code,
  Employee_Parent_Location_Code: code,
  Current_Month: month.Month,
  Current_Year: month.Year,
  ...more,
})

const detailOf = async ({ post }: Account, ...request: Parameters<typeof requestFor>) =>
  (await post(`${AT}/RequestSummary_Details`, requestFor(...request))).Data

/**
 * The account that sends the request and the employee it asks about are separate, so a test can
 * let one person ask for another's tasks.
 */
const summaryOf = ({ post }: Account, who: ReturnType<typeof acting>, Location_Type = 'Territory') =>
  post(`${AT}/RequestSummary`, { ...who, Location_Type })

describe('the figures', () => {
  test("of a territory are the same on its plan, in its row, in the row's SKUs and in the file", async () => {
    const plan = await rsm.post(`${AT}/GetPlannedMaterial`, {
      Territory_Code: NEIGHBOUR,
      ...month,
      ...acting(rsm),
      ...SKU_VIEW,
    })
    // Values a list of SKU lines with the front end's own functions, so the plan's lines and a
    // row's SKUs are compared by the same arithmetic.
    const valueOf = (lines: typeof plan.Data.Material_Detail) =>
      sumOfAmounts(skuRows(lines, [], SKU_VIEW)).value!
    const { Material_Detail } = await detailOf(rsm, REGION, { View_Type: 'DEFAULT' })
    const row = Material_Detail.find(({ Location_Code }) => Location_Code === NEIGHBOUR)!
    const file = await rsm.post(`${AT}/RequestSummary_Details_Excel`, {
      ...requestFor(REGION),
      Employee_Email: rsm.user.Employee_Email,
    })
    const { Forecast } = await fetchWorkbook(service, rsm, file.Data.URL)
    // The file has the location's name and no code, so the name is taken from the row that was
    // found by code.
    const ownLines = Forecast!.filter(({ Location }) => Location === row.Location_Name)
    const inFile = sumOf(ownLines, (line) => Number(line[`${month.Month} Forecast Value (₹)`]))

    const planned = valueOf(plan.Data.Material_Detail)
    expect(planned).toBeGreaterThan(0)
    for (const value of [Number(row.NForecast_Value), valueOf(row.Location_Wise_Materials), inFile]) {
      // The ratio is compared because values are rounded in different places. Four digits allow a
      // relative difference of 0.00005, which is 500 on a value of 10,000,000.
      expect(value / planned).toBeCloseTo(1, 4)
    }
  })

  test("of a region's row are the sum of its territories", async () => {
    const region = (await detailOf(zm, ZONE)).Material_Detail.find(
      ({ Location_Code }) => Location_Code === REGION,
    )!
    const { Material_Detail } = await detailOf(zm, REGION)
    // Covers both months, the budget and last year's sales, because each of them is summed and
    // rounded on its own.
    for (const figure of ['NForecast_Value', 'NNForecast_Value', 'NAOPB_Value', 'NLY_Sales_Value'] as const) {
      // Each row is rounded to whole rupees before it gets here, while the region is rounded after
      // summing. Three rows can be off by 1.5 in all, hence a margin and not equality.
      expect(
        Math.abs(sumOf(Material_Detail, (row) => Number(row[figure])) - Number(region[figure])),
      ).toBeLessThan(5)
    }
  })

  test('follow a filter by product, under which decisions are still taken; one by territory only shows', async () => {
    // Only a view other than DEFAULT fills Overall_Materials, from which a product that surely
    // exists is taken.
    const [line] = (await detailOf(rsm, REGION, { View_Type: 'SUMMARY' })).Overall_Materials
    const ofProduct = await detailOf(rsm, REGION, {
      View_Type: 'SUMMARY',
      Location_Code: 'NA',
      Product: line!.Product_Code,
    })
    // "NA" stands for the opened region, so the scope remains whole under a product filter and the
    // decision stays open.
    expect(new Set(ofProduct.Overall_Materials.map(({ Product_Code }) => Product_Code)).size).toBe(1)
    expect(ofProduct.Allow_Approval).toBe(1)
    // Naming a single territory narrows the scope to less than the opened region, so the answer is
    // 2, which means no decision, although the same manager may decide on the full page.
    expect(await detailOf(rsm, REGION, { Location_Code: NEIGHBOUR })).toMatchObject({
      Allow_Approval: 2,
      Material_Detail: [{ Location_Code: NEIGHBOUR }],
    })
  })
})

describe('the back end refuses', () => {
  // The location type is always "Region", even where a territory's code is sent, so that case
  // tests the path and the account, not a well-formed territory request.
  const submit = (account: Account, code: string) =>
    account.post(`${AT}/ApproveForecast`, {
      ...acting(account),
      ...month,
      Location_Type: 'Region',
      Employee_Parent_Location_Code: code,
    })

  // Sends the role RSM for the seller too. The handler doesn't use that field, so the refusal has
  // to come from who is signed in.
  const approve = ({ post, user }: Account, Location_Code: string) =>
    post(`${AT}/SaveApproval`, {
      Save_Type: 'SAVE',
      Employee_Code: user.Employee_Code,
      Role: 'RSM',
      Location_Code: REGION,
      Location_Type: 'Region',
      ...month,
      Location_Detail: [{ Location_Code, Overall_Status: 2, Reject_Reason: '' }],
    })

  // The requests are wrapped in functions so that each is sent when its own case runs, not while
  // the table is built. Code 403 is expected where the person has no right to ask, 300 where he
  // has it but the forecasts aren't in the right state.
  test.each<[string, () => Promise<{ Code: unknown }>, number]>([
    ['a decision by a seller', () => approve(ti, NEIGHBOUR), 403],
    ['the approval of a plan that was not submitted', () => approve(rsm, TERRITORY), 300],
    ['a submit with a child pending', () => submit(rsm, REGION), 300],
    ["a territory's submit by the managers' path", () => submit(ti, TERRITORY), 403],
    [
      "a region's figures to a seller",
      () => ti.post(`${AT}/RequestSummary_Details`, requestFor(REGION)),
      403,
    ],
    [
      'a filter by a foreign region',
      () => rsm.post(`${AT}/RequestSummary_Details`, requestFor(REGION, { Location_Code: '202' })),
      403,
    ],
    ["a seller's tasks to another region's manager", () => summaryOf(roles, acting(ti)), 403],
    ["a manager's tasks to his seller", () => summaryOf(ti, acting(rsm)), 403],
  ])('%s', async (_name, send, code) => expect((await send()).Code).toBe(code))
})

test("a regional manager gets his seller's lists, in which he finds what the seller finds", async () => {
  const { Data } = await summaryOf(ti, acting(ti))
  // One task waits for the seller, none is in progress, one is completed and one stands under
  // errors.
  expect([Data.MyPending, Data.InProgress, Data.Completed, Data.Error].map(({ length }) => length)).toEqual([
    1, 0, 1, 1,
  ])
  // The manager's session asks with the seller's code and role, and must get precisely the
  // seller's answer.
  expect((await summaryOf(rsm, acting(ti))).Data).toEqual(Data)
  expect((await summaryOf(rsm, acting(rsm))).Data.MyPending).toEqual(Data.MyPending)
})

test('the reopened month is the working month of the user with two roles', async () => {
  const { Data } = await summaryOf(roles, acting(roles), 'Region')
  expect(Data).toMatchObject({ Reopen_Flag: '1', Reopen_Month: Data.Working_Month })
  expect(Data.Working_Month).not.toBe(month.Month)
  // Both pending tasks have to be of the reopened month; one of the usual next month would mean
  // that the two were mixed.
  expect(Data.MyPending.map(({ Month }) => Month)).toEqual([Data.Working_Month, Data.Working_Month])
})
