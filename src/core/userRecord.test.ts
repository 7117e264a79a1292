import { expect, test } from 'vitest'
import { parseUserRecord } from './userRecord'

test('codes that a service writes as numbers are texts, and lists that it leaves out are empty', () => {
  const written = { Employee_Code: 50020, Employee_Email: 'a@b.example', Role: 'BD', Zone: [{ Id: 11 }] }
  expect(parseUserRecord(JSON.stringify(written))).toMatchObject({
    Employee_Code: '50020',
    Zone: [{ Id: '11' }],
    Territory: [],
  })
})
