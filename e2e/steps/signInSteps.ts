import type { Page } from '@playwright/test'
import { PASSWORD } from '../../service/testing/testService'
import { answerBox, button, expect, openMenu } from './tova'

export const NEW_PASSWORD = 'Kharif#77'

export async function logOff(page: Page) {
  await openMenu(page, 'Log Off')
  await answerBox(page, 'Log off?')
  await expect(button(page, 'Login')).toBeVisible()
}

/** Over the screen on which the sign-in has ended. */
export async function signInAgain(page: Page, password = PASSWORD) {
  await page.getByLabel('Password', { exact: true }).fill(password)
  await button(page, 'Sign In').click()
  await expect(page.getByRole('dialog', { name: 'Signed Out' })).toBeHidden()
}

export async function choosePassword(page: Page, old: string, question: string) {
  await page.getByLabel('Enter Old Password').fill(old)
  await page.getByLabel('Enter New Password', { exact: true }).fill(` ${NEW_PASSWORD} `)
  await page.getByLabel('Renter New Password').fill(NEW_PASSWORD)
  await page.getByLabel('Enter Security Question').fill(question)
  await page.getByLabel('Enter Answer').fill('Onion')
  await button(page, 'Submit').click()
}
