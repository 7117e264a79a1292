import { expect, test } from 'vitest'
import { approvalPlaces } from './approvalPlaces'

test('statuses count by their value, and an unknown one has no place', () => {
  const rows = [2, '3', 5, '1', ''].map((Status, index) => ({
    Approver_Name: `A${index}`,
    Approver_Level: index,
    Approver_Role: '',
    Status,
    Status_Desc: '',
    Approved_Date: '',
  }))
  expect(approvalPlaces(rows).map(({ Approver_Name, tone }) => `${Approver_Name} ${tone}`)).toEqual([
    'A0 green',
    'A1 red',
    'A3 amber',
    'A4 neutral',
  ])
})
