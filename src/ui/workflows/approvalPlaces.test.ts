import { beforeEach, expect, test } from 'vitest'
import { userData } from '@/core/user'
import type { UserRecord } from '@/core/userRecord'
import { approvalPlaces, linePlaces } from './approvalPlaces'

beforeEach(() => {
  userData.value = { Employee_Name: 'A3' } as UserRecord
})

const rowsWith = (...statuses: (string | number)[]) =>
  statuses.map((Status, index) => ({
    Approver_Name: `A${index}`,
    Approver_Level: index,
    Approver_Role: '',
    Status,
    Status_Desc: '',
    Approved_Date: '',
  }))

test('statuses count by their value, and an unknown one has no place', () => {
  const places = approvalPlaces(rowsWith(2, '3', 5, '1', '', 4))
  expect(places.map(({ Approver_Name, tone }) => `${Approver_Name} ${tone}`)).toEqual([
    'A0 green',
    'A1 red',
    'A3 amber',
    'A4 neutral',
  ])
})

test('whose turn it is stands out for everybody, and waits for the user on his own only', () => {
  const turns = approvalPlaces(rowsWith(1, 1, 1, 1)).map(({ tone, text }) => `${text} ${tone}`)
  expect(turns.slice(2)).toEqual(['Pending amber', 'Waits for you amber'])
})

test('a row without its level says nothing of it', () => {
  const [row] = rowsWith(1)
  const levels = ['2', 0, '', null].map((level) => ({ ...row!, Approver_Level: level! }))
  expect(linePlaces(levels).map(({ level }) => level)).toEqual(['Level 2', 'Level 0', '', ''])
})

test("on a line's strip 4 looks like 2, and an unknown status keeps a place without icon", () => {
  const [two, four, seven] = linePlaces(rowsWith(2, '4', 7))
  expect(four).toMatchObject({ icon: two!.icon, tone: 'green', text: 'Approved' })
  expect(seven).toMatchObject({ Approver_Name: 'A2', tone: 'neutral' })
  expect(seven!.icon).toBeUndefined()
})
