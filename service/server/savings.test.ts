import { expect, test } from 'vitest'
import { createCompany, employeeByEmail } from '../company'
import { planSavings } from './savings'

const EARLIER = '1000_TEMP'
const LATER = '2000_TEMP'

test.each([
  ['a page', undefined, 'the manager', 'rsm', undefined, / has saved another plan since/],
  ['a page', undefined, 'the user on another page', 'ti', undefined, /^You have saved another plan since/],
  ['a page', undefined, "the user's phone", 'ti', EARLIER, /^You have saved another plan since/],
  ['a copy', LATER, 'the manager', 'rsm', undefined, / has saved another plan since/],
  ['a copy', LATER, 'the same phone, before', 'ti', EARLIER, undefined],
])('%s (%s) sent after a saving by %s', (_what, TEMP_REQUEST_CODE, _who, account, sentAs, refusal) => {
  const company = createCompany()
  const savingsOf = (name: string) =>
    planSavings({ company, user: employeeByEmail(company, `${name}@tova.example`)! }, 'PLAN')
  savingsOf('ti').note({})
  const { Saving_Code } = savingsOf('ti').fieldsFor({})

  savingsOf(account).note({ TEMP_REQUEST_CODE: sentAs })
  const send = () => savingsOf('ti').check({ Saving_Code, TEMP_REQUEST_CODE })
  if (refusal) expect(send).toThrow(refusal)
  else expect(send).not.toThrow()
})
