/*
 * Checks that the shops' photos stay out of the customer download, by comparing the length of the
 * reply before and after.
 */
import { afterEach, expect, test } from 'vitest'
import { customersOf, employeeByEmail } from '../../company'
import { startService, type TestService } from '../../testing/testService'
import { customerFilesOf } from './masterRows'

let service: TestService
afterEach(() => service.close())

test('photographed shops make the daily download no longer', async () => {
  service = await startService()
  const { company } = service
  const { post, user } = await service.signIn('ti')
  const download = async () =>
    JSON.stringify(await post('Offline/GetCustomers', { Employee_Code: user.Employee_Code, After: '' }))

  const { length } = await download()
  // Every customer of the user gets a photo of 1000 characters, so even one that slipped into the
  // rows would show in the length.
  for (const { code } of customersOf(company, employeeByEmail(company, user.Employee_Email)!))
    customerFilesOf(company).photos.set(code, 'A'.repeat(1000))
  expect((await download()).length).toBe(length)
})
