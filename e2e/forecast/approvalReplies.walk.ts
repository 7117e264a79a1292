// The demonstration back end sends all that the screens can use. The company's own sends only this much.
import type { Page } from '@playwright/test'
import { applyFilter } from '../steps/choices'
import { openFirstTask, tasksUnder, verdictButton } from '../steps/planningSteps'
import {
  answerBox,
  button,
  expect,
  expectAccessible,
  expectScreen,
  goHome,
  listRows,
  openMenu,
  signIn,
  test,
} from '../steps/tova'

/**
 * Puts the tasks given under My Pending and leaves the other lists empty. Flags and numbers are
 * strings, as in the rest of these replies.
 */
const summary = (...tasks: object[]) => ({
  MyPending: tasks,
  InProgress: [],
  Completed: [],
  Error: [],
  Reopen_Flag: '0',
  Reopen_Month: '',
  Reopen_Year: '',
})

/**
 * The pattern has to match the whole address, so a reply for RequestSummary doesn't catch
 * RequestSummary_Details or RequestSummaryAdhoc. It must be set up before the screen that reads it
 * is opened.
 */
const reply = (page: Page, path: string, Data: unknown) =>
  page.route(`**/${path}`, (route) => route.fulfill({ json: { Code: 200, Data } }))

/** Gives the fields of each request to the path, which is accepted without a word. */
async function received(page: Page, path: string) {
  // The caller gets this array while it is still empty, and it fills as requests come in. An
  // assertion on it belongs after the answer on screen, when the request has been recorded.
  const requests: Record<string, string>[] = []
  await page.route(`**/${path}`, (route) => {
    // Bodies are form-encoded, so nested values appear under flat keys such as
    // Location_Detail[1][Reject_Reason]. If a key came twice, the last value would stay.
    requests.push(Object.fromEntries(new URLSearchParams(route.request().postData()!)))
    return route.fulfill({ json: { Code: 200, Data: 'Done' } })
  })
  return requests
}

// The rows carry the status codes 1, 3 and 1, with a reason on the second. The test follows that
// second row: whatever its button says below the opened location, the save must return the code
// and reason that were received.
test('an ad hoc forecast is saved below the opened location as the service has it', async ({ page }) => {
  const row = (
    Location_Code: string,
    NOverall_Status_Adhoc: string,
    Reject_Reason: string | null = null,
  ) => ({
    Location_Code,
    Location_Name: `Place ${Location_Code}`,
    NOverall_Status_Adhoc,
    Reject_Reason,
    NForecast_Value: '120000',
  })
  await signIn(page, 'zm')
  await reply(
    page,
    'RequestSummaryAdhoc',
    summary({ Loc_Code: '11', Loc_Type: 'Zone', Month: 'DEC', Year: '2026', Forecast_Month: 'DEC' }),
  )
  await reply(page, 'RequestSummaryAdhoc_Details', {
    Material_Detail: [row('201', '1'), row('202', '3', 'No stock'), row('203', '1')],
    Allow_Approval: '1',
    Allow_Approval_Adhoc: '1',
    Overall_Status: '1',
  })
  const saves = await received(page, 'SaveApprovalAdhoc')
  const submits = await received(page, 'ApproveForecastAdhoc')

  await goHome(page)
  await button(page, 'Adhoc FC Planning').click()
  await openFirstTask(page, 'My Pending')
  await expect(verdictButton(page, 'Place 202', 'Sent back')).toBeVisible()
  // The canned reply is the same for each read, so the level below shows the same three places.
  // There Place 202 reads Approved although its row holds 3, and the save still sends 1, 3, 1.
  await button(page, 'Place 201').click()
  await expect(verdictButton(page, 'Place 202', 'Approved')).toBeVisible()
  await button(page, 'Save').click()
  await answerBox(page, 'Done')
  expect(saves).toHaveLength(1)
  expect([0, 1, 2].map((place) => saves[0]![`Location_Detail[${place}][Overall_Status]`])).toEqual([
    '1',
    '3',
    '1',
  ])
  expect(saves[0]!['Location_Detail[1][Reject_Reason]']).toBe('No stock')

  // The refusal happens on the screen: the recorded list stays empty, so no submit request went
  // out.
  await button(page, 'Submit').click()
  await answerBox(page, 'You have to Approve all locations before Submit.')
  expect(submits).toEqual([])
})

// Location rows arrive with codes and no names, and the names come separately without codes. 1001
// and 1002 must be shown as Nashik and Niphad, while 9999 belongs to none of the manager's places
// and keeps its code.
test('the first version is approved on codes alone, which have the names of his own places', async ({
  page,
}) => {
  await signIn(page, 'rsm')
  await reply(
    page,
    'RequestSummary',
    summary({ Loc_Code: '201', Loc_Type: 'Region', Month: 'DEC', Year: '2026', Territory_Code: '' }),
  )
  // Numbers come as text, one with a thousands comma, and must reach the grid as 1,200. The other
  // two locations have no materials at all, which is why the page is searched for undefined, NaN
  // and null later on.
  const sku = { Material_Product_Name: 'Azaguard 1 L', AOPB_Percent: '85.5', Aopb_Nrv_Qty: '1,200' }
  await reply(page, 'RequestSummary_Details', {
    Data: [
      { Location_Code: '1001', Comment: null, Overall_Status: '1', Location_Wise_Materials: [sku] },
      { Location_Code: '1002', Comment: 'Too little', Overall_Status: '3' },
      { Location_Code: '9999', Comment: null, Overall_Status: '2' },
    ],
    Location_Info: [
      { Is_Parent: '0', Location_Name: 'Nashik', Location_Status: 'Approved' },
      { Is_Parent: '0', Location_Name: 'Niphad', Location_Status: '3' },
    ],
    Current_Month: 'DEC',
    Current_Year: '2026',
    Allow_Approval: '1',
  })
  const saves = await received(page, 'SaveApproval')

  await goHome(page)
  await button(page, 'Forecast Summary').click()
  await openFirstTask(page, 'My Pending')
  await expectScreen(page, 'Forecast Approval')
  await expect(page.getByRole('navigation', { name: 'Locations' }).getByRole('button')).toHaveText([
    'Nashik',
    'Niphad',
    '9999',
  ])
  await expect(page.getByRole('list', { name: 'Forecast' }).getByRole('listitem')).toContainText(
    /Azaguard 1 L.*1,200/,
  )
  await expect(page.getByText('Nashik Region · Dec 2026')).toBeVisible()
  await expect(page.getByRole('main')).not.toContainText(/undefined|NaN|null/)
  await expectAccessible(page)
  await button(page, 'Information').click()
  // One status was sent as the word Approved and the other as the code 3. Both must end up as
  // readable words.
  await expect(page.getByRole('dialog').getByRole('listitem')).toHaveText([
    /Nashik\s*Approved/,
    /Niphad\s*Sent back/,
  ])
  await button(page, 'Close').click()
  await verdictButton(page, 'Nashik', 'Pending').click()
  await button(page, 'Save').click()
  await answerBox(page, 'Done')
  // Only the first location was pressed, so its code goes from 1 to 2. The others keep 3 and 2,
  // and the text received as Comment is sent back as RejectReason.
  expect(saves[0]).toMatchObject({
    'Locations[0][Overall_Status]': '2',
    'Locations[1][Overall_Status]': '3',
    'Locations[1][RejectReason]': 'Too little',
    'Locations[2][Overall_Status]': '2',
  })
})

test("of the completed forecasts, a zone manager can read a territory's", async ({ page }) => {
  await signIn(page, 'zm')
  // The real answer is fetched and changed on the way: the first completed zone is doubled as a
  // territory without a name. The screen therefore has to find Nashik from the code 1001.
  await page.route('**/RequestSummary', async (route) => {
    const { Code, Data } = await (await route.fetch()).json()
    const [zone] = Data.Completed
    Data.Completed = [zone, { ...zone, Loc_Type: 'Territory', Loc_Code: '1001', Loc_Name: null }]
    await route.fulfill({ json: { Code, Data } })
  })
  await button(page, 'Adhoc FC Planning').click()
  await button(page, 'Completed Forecasts').click()
  await expect(listRows(page, 'Completed')).toHaveText([/West/, /Nashik/])
  // Both rows are listed, but only the territory counts as a task that can be opened.
  await expect(await tasksUnder(page, 'Completed')).toHaveText([/Nashik/])
  await expectAccessible(page)
  await openFirstTask(page, 'Completed')
  await expectScreen(page, 'Adhoc Forecast')
  await expect(page.getByText("A territory's forecast is planned by its TI or RSM.")).toBeVisible()
  await expect(button(page, 'Save')).toBeHidden()
  await button(page, 'Back').click()
  await expectScreen(page, 'Completed Forecasts')
})

// Declares the same test once for each version. They differ in how the approval is opened and in
// which buttons rest while a filter is on: the first version also rests Save and the verdict.
for (const { version, open, resting } of [
  {
    version: 'current',
    open: (page: Page) => openMenu(page, 'Workflows', 'Forecast Planning'),
    resting: ['Submit'],
  },
  {
    version: 'first',
    open: (page: Page) => button(page, 'Forecast Summary').click(),
    resting: ['Save', 'Submit', 'Jalgaon: Approved'],
  },
])
  test(`in the ${version} version, a zone isn't submitted while a filter shows one region`, async ({
    page,
  }) => {
    await signIn(page, 'zm')
    await page.route('**/RequestSummary_Details', async (route) => {
      const { Code, Data } = await (await route.fetch()).json()
      // An undefined field is left out of the JSON, so the reply lacks Is_Read_Only altogether,
      // and Allow_Approval is 0. Submit must be enabled all the same.
      await route.fulfill({ json: { Code, Data: { ...Data, Is_Read_Only: undefined, Allow_Approval: 0 } } })
    })
    const submits = await received(page, 'ApproveForecast')
    await open(page)
    await openFirstTask(page, 'My Pending')
    await expect(button(page, 'Submit')).toBeEnabled()

    await applyFilter(page, { State: 'Maharashtra', Region: 'Jalgaon Region' })
    for (const name of resting) await expect(button(page, name)).toBeDisabled()
    // The key press gets through to a button that click() would wait for. The message explains the
    // state, and the empty list proves that nothing was sent.
    await button(page, 'Submit').press('Enter')
    await answerBox(page, 'Press "Show All" first.')
    expect(submits).toEqual([])
    await button(page, 'Show All').click()
    await button(page, 'Submit').click()
    await answerBox(page, 'Done')
    // The same array was empty under the filter, so this one request comes from the submit after
    // Show All.
    expect(submits).toHaveLength(1)
  })
