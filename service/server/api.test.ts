/*
 * Starts one service, signs in one account and posts raw form bodies to it, so that parsing,
 * sign-in and error handling run as they would for a phone. All the tests share that service and
 * its cookie. Most read the Code in the JSON envelope, since the HTTP status does not carry the
 * refusal.
 */
import { afterAll, expect, test } from 'vitest'
import { startService } from '../testing/testService'

const service = await startService()
const { cookie, user } = await service.signIn('ti')
afterAll(service.close)

const FORM = 'application/x-www-form-urlencoded'
/**
 * Well above the 100 kB that the Express form parser takes by default, so only the parser with the
 * raised limit can read it.
 */
const LARGE = `Email=${'x'.repeat(500_000)}`

async function codeOf(path: string, body: string, headers: Record<string, string>) {
  const response = await fetch(`${service.url}api/${path}`, {
    method: 'POST',
    body,
    headers: { 'content-type': FORM, ...headers },
  })
  return (await response.json()).Code
}

// Each row pairs a path with a body whose bracket syntax gives a field the wrong shape, or with
// input the parser or router itself rejects.
test.each([
  ['a record for a text', 'Customer/GetCustomer', 'CustomerUID[a]=1'],
  ['a list for a text', 'Login/GetLoggedInUserInfo', 'Email=a&Email=b'],
  ['a record for a text of a row', 'NewOrder/SubmitOrder', 'Cart[0][Requestor_Remarks][a]=1'],
  ['a record under an inherited name', 'NewOrder/SubmitOrder', 'Cart[0][constructor][a]=1'],
  ['a text for a list', 'NewOrder/SubmitOrder', 'Cart=1'],
  ['a text for a row', 'NewOrder/SubmitOrder', 'Cart[]=1'],
  ['nesting beyond the parser', 'NewOrder/SubmitOrder', `Cart${'[a]'.repeat(50)}=1`],
  ['a path that cannot be decoded', '%E0', ''],
])('%s gets an envelope with code 400', async (_name, path, body) => {
  expect(await codeOf(path, body, { cookie })).toBe(400)
})

test('a large body is read only for somebody who is signed in', async () => {
  expect(await codeOf('Offline/PingTest', LARGE, { cookie })).toBe(200)
  // Without a session the small parser fails on the size, and that failure is reported as 401.
  expect(await codeOf('Offline/PingTest', LARGE, {})).toBe(401)
  expect(await codeOf('NewCustomer/CreateNewCustomer', LARGE, {})).toBe(401)
})

test('a long reply is compressed, for phones on a weak line', async () => {
  const { headers } = await fetch(`${service.url}api/Offline/GetMasters`, {
    method: 'POST',
    body: new URLSearchParams({ Employee_Code: user.Employee_Code }),
    headers: { cookie },
  })
  expect(headers.get('content-encoding')).toMatch(/gzip|br/)
})
