/*
 * Calls the running service as support, as other roles and without a sign-in, and checks what user
 * creation and assignment let through. All tests share one service, so what one of them creates or
 * assigns is still there for the next. The refused assignments are therefore compared with the
 * state found just before, not with fixed values.
 */
import { afterAll, describe, expect, test } from 'vitest'
import type { LobAssignment } from '@/features/support/contract'
import { PASSWORD, startService } from '../../testing/testService'

/**
 * Awaited while the file loads, not in a hook, because the table of describe.each below already
 * needs support.user.
 */
const service = await startService()
afterAll(service.close)
const support = await service.signIn('support')

async function created(account: string) {
  const Email = `${account}@tova.example`
  await support.post('Login/UserCreation', { Email, Pwd: 'eight ch' })
  // Sent without a session, as the old password is proof enough.
  await service.client()('Login/ChangePassword', { Email, Old_Pwd: 'eight ch', New_Pwd: PASSWORD })
  return service.signIn(account)
}

const assignment = (Employee_Code: string, rest?: Partial<LobAssignment>): LobAssignment => ({
  Employee_Code,
  Employee_Role: 'TI',
  Role_Type: 'Marketing',
  LOB: '02,05',
  Region: '201',
  Territory: '1002',
  ...rest,
})

test('a new user sees nothing until it is assigned, and then only that', async () => {
  const { user, post } = await created('Asha.Rao')
  const territoriesSeen = async () => {
    const { Data } = await post('Filters/GetFilters', { Email: user.Employee_Email })
    return [...new Set(Data.Location.map(({ T_Id }) => T_Id))]
  }
  expect(user).toMatchObject({ Employee_Name: 'Asha Rao', Role: 'TI', LOB: [], Territory: [] })
  expect(await territoriesSeen()).toEqual([])

  await support.post('Support/AssignLOB', assignment(user.Employee_Code))
  expect(await territoriesSeen()).toEqual(['1002'])

  // A Sales assignment replaces the lines only: 02 and 05 give way to 01, while territory 1002
  // stays although the request sends none.
  const linesOnly = { Role_Type: 'Sales', LOB: '01', Region: '', Territory: '' } as const
  await support.post('Support/AssignLOB', assignment(user.Employee_Code, linesOnly))
  expect((await service.signIn('asha.rao')).user).toMatchObject({
    LOB: [{ Id: '01' }],
    Territory: [{ Id: '1002' }],
  })
})

// "eight ch" above passes with 8 characters, "seven c" fails with 7. The first row shows that an
// address already in use is recognised in capitals too.
test.each([
  ['TI@tova.example', 'long enough'],
  ['nobody', 'long enough'],
  ['short@tova.example', 'seven c'],
  ['blank@tova.example', 'long enough '],
])('no user is created as %s with "%s"', async (Email, Pwd) => {
  expect((await support.post('Login/UserCreation', { Email, Pwd })).Code).toBe(300)
  await expect(service.signIn(Email, Pwd)).rejects.toThrow()
})

// One bad key spoils the whole list: 01 is a known line, yet 01,09 is refused.
test.each([{ LOB: '' }, { LOB: '01,09' }, { Territory: 'NA' }, { Territory: '1002,1200' }])(
  'an assignment with %o changes nothing',
  async (wrong) => {
    const { user } = await service.signIn('bd')
    expect((await support.post('Support/AssignLOB', assignment(user.Employee_Code, wrong))).Code).toBe(300)
    expect((await service.signIn('bd')).user).toMatchObject({ LOB: user.LOB, Territory: user.Territory })
  },
)

describe.each([
  ['Login/UserCreation', { Email: 'intruder@tova.example', Pwd: 'long enough' }],
  ['Support/GetEmployee', { Employee: 'ti@tova.example' }],
  ['Support/AssignLOB', assignment(support.user.Employee_Code)],
])('%s', (path, request) => {
  test('is refused to every other role, and without a sign-in', async () => {
    for (const account of ['ti', 'md', 'cio']) {
      expect((await (await service.signIn(account)).post(path, request)).Code).toBe(403)
    }
    expect((await service.client()(path, request)).Code).toBe(401)
  })
})
