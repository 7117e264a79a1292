import type { Page } from '@playwright/test'
import type { RequestHandler } from 'express'
import type { UserRecord } from '@/core/userRecord'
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

/** On the line of `GetLoggedInUserInfo`: the user record as another service may fill it. */
export const describingUser =
  (change: (user: UserRecord) => Partial<UserRecord>): RequestHandler =>
  (_request, response, next) => {
    const send = response.json.bind(response)
    response.json = (reply) => send({ ...reply, Data: { ...reply.Data, ...change(reply.Data) } })
    next()
  }

export async function choosePassword(page: Page, old: string, question: string) {
  await page.getByLabel('Enter Old Password').fill(old)
  await page.getByLabel('Enter New Password', { exact: true }).fill(` ${NEW_PASSWORD} `)
  await page.getByLabel('Renter New Password').fill(NEW_PASSWORD)
  await page.getByLabel('Enter Security Question').fill(question)
  await page.getByLabel('Enter Answer').fill('Onion')
  await button(page, 'Submit').click()
}
