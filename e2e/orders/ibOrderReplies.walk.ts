// The demonstration back end sends all that the screens can use. The company's own sends only this much.
import type { Page } from '@playwright/test'
import { encodeForm } from '../../src/device/form'
import { confirmQuantity } from '../steps/newOrderSteps'
import { answerBox, button, expect, expectAccessible, listRows, signIn, test } from '../steps/tova'

const entry = (Mat_UID: number, Depot_Name: string, Item_Qty: number, Item_Value: number) => ({
  Item_Qty,
  Item_Value,
  Dispatch_Date: 'Immediate',
  Depot_Name,
  Sap_Info: '',
  IsSplited: '1',
  IsOpportunity: '0',
  Mat_UID,
  Is_Detail: 1,
  Is_SendToSap: 0,
  Overall_Status: '0',
  Sap_SO: '',
  Immediate_Date: '',
})

const line = (Material_Code: string, Qty: number, Total_Order_Price: number) => ({
  Request_Code: 'IB7',
  Material_Code,
  Material_Name: `Drum ${Material_Code}`,
  Qty,
  Delivery_Request_Date: '',
  Requestor_Remarks: '',
  DispatchScheduleDetail: null,
  Dispatch_Type: 'Immediate',
  IsOpportunity: '0',
  Total_Order_Price,
  PriceVsApprovedNRV: 98.5,
  Balance_Qty: Qty,
  Is_Short_Closed: '0',
  Overall_Status: '1',
  DepotList: ['Nashik', 'Akola'].map((Depot_Name) => ({ Depot_Name, Depot_Stock: 900 })),
})

const edited = { ...line('A', 500, 6250), Order_Detail_List: [entry(33, 'Nashik', 500, 6250)] }
const deleted = { ...line('B', 10, 100), Order_Detail_List: [entry(34, 'Akola', 10, 100)] }
const scheduled = {
  ...line('C', 600, 1200),
  Dispatch_Type: 'Opportunity',
  IsOpportunity: '1',
  DispatchScheduleDetail: [{ Dispatch_Date: '01-01-2040', Qty: 600 }],
  Balance_Qty: 150,
  Order_Status: 'Open',
  Submitted_Records: [{ Sap_SO: '4200077', Dispatch_Location: 'Akola', Item_Qty: '450', Item_Value: '900' }],
}

const orderAt = (Status: number) => ({
  REQUEST_CODE: 'IB7',
  Customer_Code: '200001',
  Order_Reference_No: 'PO7',
  PO_Date: '05-04-2024',
  SO_Request_Date: '06-04-2024',
  Expected_Delivery_Date: '06-05-2024',
  Freight: 'Prepaid',
  Payment_Terms: 'Advance',
  Shipping_Code: 'S1',
  TermsShipment: 'FOB',
  Currency_Type: 'USD ($)',
  Available_CL: '500000',
  Total_Order_Price: 7550,
  AttachmentArr: [{ Attachment: 'https://files.example/ib/order-7.png', Extension: '.png' }],
  Cart: [edited, deleted, scheduled],
  Overall_Status: '1',
  CheckApprover: Status === 1 ? '1' : '0',
  Approval_Heirarchy: [{ Approver_Name: 'Asha Rao', Approver_Level: 1, Approver_Role: 'RSM_IBEX', Status }],
})

async function open(page: Page, order: object) {
  await signIn(page, 'rsm_ibex')
  await page.route('**/GetOrderDetails_New', (route) => route.fulfill({ json: { Code: 200, Data: order } }))
  await page.goto('app.html#/IBSalesOrder/IBOrderSummary/RQ/IB7')
  await expect(page.getByText('Request IB7')).toBeVisible()
}

/** Accepts the next request to the path without a word, and gives its fields. */
const accepted = (page: Page, path: string) =>
  new Promise<Record<string, string>>((resolve) => {
    void page.route(`**/${path}`, async (route) => {
      resolve(Object.fromEntries(new URLSearchParams(route.request().postData()!)))
      await route.fulfill({ json: { Code: 200, Data: 'Done' } })
    })
  })

test('an order with the fewest members is shown whole, and goes back as it came but for the edit', async ({
  page,
}) => {
  const order = orderAt(1)
  await open(page, order)
  await expect(page.getByText('500 × $12.50 = $6,250.00')).toBeVisible()
  await expect(button(page, 'order-7.png')).toBeVisible()
  await expect(page.getByText('released only once it is approved')).toBeVisible()
  await expect(listRows(page, 'Depot entries of Drum C')).toHaveText([/Akola.*SAP SO 4200077.*450/])
  await expect(page.getByRole('main')).not.toContainText(/undefined|NaN|credit limit/)
  await expectAccessible(page)

  await button(page, 'Edit Drum A').click()
  await confirmQuantity(page, '400')
  await expect(page.getByRole('checkbox').first()).toHaveAttribute('aria-checked', 'false')
  await button(page, 'Delete Drum B').click()
  await answerBox(page, 'delete this product')
  const sent = accepted(page, 'ApproveOrder')
  const refusal = { Code: 300, Data: 'The ERP is busy.' }
  await page.route('**/ApproveOrder', (route) => route.fulfill({ json: refusal }), { times: 1 })
  await button(page, 'Approve').click()
  await answerBox(page, refusal.Data)
  await button(page, 'Approve').click()
  await answerBox(page, 'Successfully Approved.')

  const { DEVICE_UID, ApproverCode, WRITE_KEY, ...fields } = await sent
  const expected = encodeForm({
    ...order,
    Total_Order_Price: 6200,
    AttachmentLength: '(1)',
    Deleted: ['B'],
    Cart: [
      {
        ...line('A', 400, 5000),
        DispatchScheduleDetail: [],
        Order_Detail_List: [{ ...entry(33, 'Nashik', 400, 5000), isSendToSapSelected: false }],
        PTD_Qty: 400,
        PTD_Value: 5000,
        Balance_Value: 0,
      },
      scheduled,
    ],
  })
  expect(fields).toEqual(Object.fromEntries(expected))
})

test('submitted records count against their line, and a split keeps the names of its entries', async ({
  page,
}) => {
  await open(page, orderAt(2))
  await button(page, 'Plan Dispatches').click()
  const dialog = page.getByRole('dialog')
  await expect(dialog.getByRole('listitem')).toHaveText([/Akola.*SAP SO 4200077.*450/])
  await expect(dialog.getByRole('status', { name: 'Totals' })).toContainText(/Planned 450.*Unplanned 150/)
  await dialog.getByRole('button', { name: 'Details of Akola' }).click()
  await expect(dialog.last()).toContainText(/Order Status\s*Open/)
  await dialog.last().getByRole('button', { name: 'Close' }).click()
  await expect(dialog).toHaveCount(1)

  // What is wrong in the schedule is shown there, also when it has been put out of sight.
  await button(page, 'Reset Schedule 1').click()
  await page.getByRole('radio', { name: 'Immediate' }).click()
  await button(page, 'Save for SAP').click()
  await answerBox(page, 'Please Enter Dispatch Schedule.')
  await expect(page.getByLabel('Schedule Date')).toBeFocused()
  await button(page, 'Close').click()
  await answerBox(page, "This plan isn't saved. Leave it?", 'Leave')

  await button(page, 'Split / Close').first().click()
  const sent = accepted(page, 'IBSplitOrder')
  await button(page, 'Save Split').click()
  expect(await sent).toMatchObject({
    'SplitOrder[0][Mat_UID]': '33',
    'SplitOrder[0][Is_Detail]': '1',
    'SplitOrder[0][Is_SendToSap]': '0',
    'SplitOrder[0][Item_Value]': '6250',
  })
  await expect(dialog).toBeHidden()
  await expect(page.getByRole('alertdialog')).toBeHidden()
})
