/*
 * Checks signing in, changing a password and recovering it through calls to a started service. The
 * accounts are shared by the whole run, and the changes to `first` and `cfo` stay, so a later test
 * can't sign in to them with the usual password.
 */
import { afterAll, expect, test } from 'vitest'
import { roleMapping } from '@/core/roles'
import { SAMPLE_QUESTION } from '../../server/accounts'
import { PASSWORD, addressOf, startService } from '../../testing/testService'

const service = await startService()
afterAll(service.close)

const STATUS = 'SalesReturn/EmployeeHierarchyStatus'
/**
 * Any call that needs a sign-in would do as a probe. Passing another user as `named` sends that
 * user's code and role with the caller's own cookie.
 */
const statusOf = async ({ post, user }: Awaited<ReturnType<typeof service.signIn>>, named = user) =>
  (await post(STATUS, { Employee_Code: named.Employee_Code, Employee_Role: named.Role })).Code

/**
 * By default a new client without a cookie makes the change, so the old password alone has to
 * vouch for it.
 */
const change = (
  account: string,
  Old_Pwd: string,
  New_Pwd: string,
  Que = '',
  Ans = '',
  by = service.client(),
) => by('Login/ChangePassword', { Email: addressOf(account), Old_Pwd, New_Pwd, Que, Ans })

const recover = async (account: string, Ans: string) =>
  (await service.client()('Login/CheckPwd', { Email: addressOf(account), Ans })).Code

test('every role has its account', async () => {
  for (const role of Object.keys(roleMapping)) {
    const { user } = await service.signIn(role.toLowerCase().replace(' ', '_'))
    expect(user).toMatchObject({ Role: role, First_Login: '0' })
  }
})

test('a request counts only with a living cookie, and only in its owner’s name', async () => {
  const [ti, zm] = [await service.signIn('ti'), await service.signIn('zm')]
  expect(await statusOf(ti)).toBe(200)
  expect(await statusOf(ti, zm.user)).toBe(403)
  // The name is right but the cookie is missing, which gives 401, whereas a wrong name with a
  // living cookie gives 403.
  expect(await statusOf({ ...ti, post: service.client() })).toBe(401)

  await ti.post('Login/LogOff', {})
  expect(await statusOf(ti)).toBe(401)
})

test('a password that must be changed opens nothing until it is, and the new one ends the other sign-ins', async () => {
  const [first, elsewhere] = [await service.signIn('first'), await service.signIn('first')]
  // The sign-in itself succeeds, yet its cookie is not accepted until the password is changed.
  expect([first.user.First_Login, await statusOf(first)]).toEqual(['1', 401])
  expect(await recover('first', '')).toBe(501)

  // The change is made through the first sign-in, which therefore lives on while the other one
  // ends.
  await change('first', PASSWORD, 'Kharif#77', 'First crop?', 'Onion', first.post)
  expect([await statusOf(first), await statusOf(elsewhere)]).toEqual([200, 401])
  await expect(service.signIn('first')).rejects.toThrow()
})

test('a change without a whole question and answer leaves the stored ones', async () => {
  // The answer is blank, so the new question isn't taken over either. Otherwise the account would
  // have a question that nobody can answer.
  await change('cfo', PASSWORD, 'Kharif#77', 'Another question?', ' ')
  expect(await service.client()('Login/GetSecurityQue', { Email: addressOf('cfo') })).toMatchObject({
    Ques: SAMPLE_QUESTION,
  })
  expect([await recover('cfo', ' '), await recover('cfo', 'Nashik')]).toEqual([501, 200])

  // The successful recovery just above has replaced the changed password by a one-time one, which
  // is the last mail in the box and must itself be changed.
  await expect(service.signIn('cfo', 'Kharif#77')).rejects.toThrow()
  const { user } = await service.signIn('cfo', service.accounts.mailbox.at(-1)!.oneTimePassword)
  expect(user.First_Login).toBe('1')
})
