// Steps on a collection plan, in either version.
import type { Page } from '@playwright/test'
import type { TestService } from '../../service/testing/testService'
import { demoPlaceOf } from '../../service/server/places'
import { openFirstTask } from './planningSteps'
import { button, expect, expectScreen, openMenu } from './tova'

export const SAVED = 'Your Collection Plan has been saved successfully.'
export const SUBMITTED = 'You have successfully submited the Collection Plan.'

export async function openCollection(page: Page, list: string, group = 'Workflows') {
  await openMenu(page, group, 'Collection Planning')
  await expectScreen(page, 'Collection Planning')
  await openFirstTask(page, list)
}

export async function openFirstVersion(page: Page) {
  await button(page, 'Collection Summary').click()
  await button(page, 'Open Plans').click()
  await button(page, 'Ok').click()
  await expectScreen(page, 'Collection Plans')
}

export const customerTicks = (page: Page) =>
  page.getByRole('list', { name: 'Customers' }).getByRole('checkbox')

/** Ticks or unticks the customers at these places of a slab's list, and confirms. Gives the sum that the list showed. */
export async function toggleCustomers(page: Page, slab: string, places: number[]) {
  await button(page, `Customers of ${slab} days`).click()
  await expect(customerTicks(page).first()).toBeVisible()
  for (const place of places) await customerTicks(page).nth(place).click()
  const sum = parseFloat(await page.locator('#idSlabCollection').innerText())
  await button(page, 'OK').click()
  await expect(customerTicks(page)).toHaveCount(0)
  return sum
}

export const totalPlan = (page: Page) => page.locator('#idtotalCommitedSum')

/** Saves or submits a territory's plan from another device, with the `amounts` given by slab. */
export async function plannerOf(service: TestService, account: string) {
  const { post, user } = await service.signIn(account)
  return async (
    areaCode: string,
    type: 'SAVE' | 'SUBMIT' = 'SUBMIT',
    amounts: Record<string, number> = {},
  ) => {
    const area = { empCode: user.Employee_Code, empRole: user.Role, areaCode }
    const request = { ...area, viewType: 'add', LOB: '', Month: '', Year: '' }
    const { Data } = await post('CollectionPlan/GetCollectionPlanData', request)
    const record = Data.TerritoryDetailsById
    for (const slab of record.overDueInformation)
      slab.collectionPlan = amounts[slab.overdueAging] ?? slab.collectionPlan
    const change = { ...record, ...area, requestID: 'NA', LOBText: 'All', lobArray: [] }
    await post('CollectionPlan/SubmitTerritoryCollectionPlan', { ...change, type })
  }
}

/** What the regional manager of ti@ does with the submitted plan of his territory. */
export async function sendPlanBack(service: TestService, Reject_Reason: string) {
  const { post, user } = await service.signIn('rsm')
  const territory = demoPlaceOf(service.company)
  await post('CollectionPlan/SaveApprovalStatus', {
    Save_Type: 'SAVE',
    Month: '',
    Year: '',
    DEVICE_UID: '',
    Location_Code: territory.parent!.code,
    Employee_Code: user.Employee_Code,
    Employee_Role: user.Role,
    Location_Information: [
      { Location_Code: territory.code, Location_Status: '3', Action: 'REJECT', Reject_Reason },
    ],
  })
}
