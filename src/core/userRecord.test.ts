import { expect, test } from 'vitest'
import { parseUserRecord } from './userRecord'

test('codes that a service writes as numbers are texts, lists that it leaves out are empty, and an entry without a code is no place', () => {
  const written = {
    Employee_Code: 50020,
    Employee_Email: 'a@b.example',
    Role: 'BD',
    Zone: [{ Id: 11 }],
    MktTerritory: [{ Id: '' }, { Id: 7001 }],
  }
  expect(parseUserRecord(JSON.stringify(written))).toMatchObject({
    Employee_Code: '50020',
    Zone: [{ Id: '11' }],
    Territory: [],
    MktTerritory: [{ Id: '7001' }],
  })
})
