/*
 * Takes a credit request through its approvals and checks that the granted limit and plan turn up
 * in the screens, orders, reports and device tables read here. A run starts a device for one
 * seller, reads the figures of a customer and of the whole territory, submits the request and lets
 * the approvers decide in turn. The customer's figures must hold still until the last approval;
 * then the device downloads again and both sets are read a second time.
 */
import { afterEach, expect, test } from 'vitest'
import { TodayDate } from '@/core/dates'
import { sumOf } from '@/core/lists'
import { exec } from '@/device/plugin'
import { GetProductList } from '@/features/orders/newOrder/onDevice'
import { customersOf, employeeByEmail, monthsToDate, standingOf, type Customer } from '../../company'
import { planShare } from '../../company/salesBook'
import { USER_KEY, startDevice, type TestDevice } from '../../testing/testDevice'
import { limitsOf } from './limits'

let device: TestDevice
afterEach(() => device.close())

const LAKH = 100_000
const YEAR = { LOB: 'NA', TerritoryCode: 'NA', Divider: '1', FromMonth: 4, ToMonth: 3, Employee_Role: '' }

/** What each screen and the device give as the customer's limit, his plan, and what is left of the limit. */
async function shownOf({ code, lob }: Customer, controller: 'EnhanceCL' | 'EnhanceCLNew') {
  const { post, user, db } = device
  const { Employee_Code, Role: Employee_Role } = user
  const own = { Customer_Code: code }
  const portfolio = (await post('Customer/GetCustomer', { CustomerUID: code, Employee_Role })).Data.Customer
    .Customer
  const form = (await post(`${controller}/GetRequestForm`, { CustomerUID: code, Employee_Code })).Data
  const trend = (await post('CustomerTrendReport/GetPerformance', { ...YEAR, CustomerCode: code })).Data
  // This comes from the device's own table, so it follows a download, not an approval.
  const row = db.selectObject('SELECT * FROM CustomerMaster WHERE Customer_Code = ?', [code])!
  const products = { ...own, LOB_Code: lob, PG_Code: 'NA', PC_Code: 'NA' }
  // One order path gives a single figure; the other is read twice, from the service and on the
  // device.
  const firstOrder =
    controller === 'EnhanceCL'
      ? [(await post('IBOrder/GetMasters', own)).Data]
      : [(await post('NewOrder/GetProductList', products)).Data[0]!, (await GetProductList(code, 'NA'))[0]!]
  return {
    limit: [portfolio.Customer_Total_CL, form.Current_Limit, row.Customer_Total_CL, row.Current_Limit],
    plan: [portfolio.Customer_AOPB, form.Customer_AOPB, trend.AOPB_Total, row.Customer_AOPB],
    available: [
      (await post('SalesOrder/GetOrderFormData', own)).Data[0]!.balanceCreditLimit,
      ...firstOrder.map(({ Available_CL }) => Available_CL),
    ],
  }
}

/** The plan of all the seller's customers, in rupees: for the year, and up to this month. */
async function plansOfTerritory() {
  // The dashboard counts in lakhs, so its 12.50 becomes 1,250,000 rupees here.
  const { post, user } = device
  const everywhere = { LOB: 'NA', Zone: 'NA', State: 'NA', Region: 'NA', Territory: 'NA' }
  const dashboard = (await post('Dashboard/GetDashboard', { ...everywhere, Employee_Role: user.Role })).Data
  const products = (await post('ProductPerformance/GetPerformance', { ...YEAR, ProductCategory: 'NA' })).Data
  return {
    sales: Number((await post('SalesPerformance/GetPerformance', YEAR)).Data.AOPB_Total),
    products: sumOf(products.AOPB_Value, ({ Value }) => Number(Value)),
    dashboard: Number(dashboard.YTD!.Main!.Main_Sales_AOPB_Amt) * LAKH,
  }
}

test.each([
  { seller: 'ti', controller: 'EnhanceCLNew', approvers: ['rsm', 'zm', 'cfo'] },
  { seller: 'ti_ibex', controller: 'EnhanceCL', approvers: ['rsm_ibex', 'zm_ibex', 'ds_ibex'] },
] as const)(
  'a limit and a plan approved on $controller show in the portfolio, the orders, the reports and the daily download',
  async ({ seller, controller, approvers }) => {
    device = await startDevice(seller)
    const { company, signIn } = device.service
    const requests = limitsOf(company)
    const usedBy = (own: Customer) => standingOf(company, own).usedCredit
    // The new limit will be the exposure limit, so the credit in use must lie below it for
    // something to be left.
    const customer = customersOf(company, employeeByEmail(company, `${seller}@tova.example`)!).find(
      (own) =>
        own.active &&
        usedBy(own) < own.exposureLimit &&
        [...requests.values()].every((request) => request.customer !== own),
    )!
    const [limit, plan] = [customer.exposureLimit, customer.annualPlan * 2]
    const raise = plan - customer.annualPlan
    const [before, plansBefore] = [await shownOf(customer, controller), await plansOfTerritory()]

    await device.post<string>(`${controller}/SubmitRequestForm`, {
      Employee_Code: device.user.Employee_Code,
      Customer_Code: customer.code,
      Customer_Proposed_CL_Amt: limit,
      Customer_New_AOP: plan,
      Customer_Proposed_CL_Enhance_Till: TodayDate(),
      Customer_Enhance_CL_Justification: 'Season',
    })
    // A Map keeps the order of insertion, so after the submission the last key is the new request.
    const RequestArray = [{ RequestCode: [...requests.keys()].at(-1)!, Date: 'NA' }]
    for (const approver of approvers) {
      // This runs before the last approval too, so a change made at an earlier step fails here.
      expect(await shownOf(customer, controller)).toEqual(before)
      const { post, user } = await signIn(approver)
      await post(`${controller}/SubmitApprovalForm`, { RequestArray, UserUID: user.Employee_Code })
    }
    // Without this download the device's row would still hold the old figures.
    await exec('Hello', 'syncCall', USER_KEY)

    const shown = await shownOf(customer, controller)
    const granted = { limit, plan, available: limit - usedBy(customer) }
    for (const name of ['limit', 'plan', 'available'] as const) {
      // If the old figures already matched the granted ones, the next check would prove nothing.
      expect(shown[name]).not.toEqual(before[name])
      // Some places may give text, hence Number; a precision of 1 allows a difference below 0.05.
      expect(shown[name].map(Number), name).toEqual(shown[name].map(() => expect.closeTo(granted[name], 1)))
    }
    const shareToDate = sumOf(monthsToDate(company), (month) => planShare(company, month))
    // The yearly reports rise by the whole raise, the dashboard by the share of the months to
    // date: at a share of 0.25, a raise of 400,000 adds 100,000. A precision of -4 allows nearly
    // 5,000 rupees, which covers two figures rounded to 1,000.
    expect(await plansOfTerritory()).toEqual({
      sales: expect.closeTo(plansBefore.sales + raise, 0),
      products: expect.closeTo(plansBefore.products + raise, 0),
      // It has two decimals of a lakh.
      dashboard: expect.closeTo(plansBefore.dashboard + raise * shareToDate, -4),
    })
  },
)
