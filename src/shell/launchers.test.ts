import { expect, test } from 'vitest'
import { userData } from '@/core/user'
import type { UserRecord } from '@/core/userRecord'
import { namedApart, withoutThoseOff } from './entries'
import { launchers } from './launchers'
import { menu } from './menu'

test('the home screen has every function of the side menu, and no two of one caption', () => {
  const entries = namedApart(launchers).flatMap(({ entries }) => entries)
  const captions = entries.map(({ caption }) => caption)
  expect(captions.filter((caption, index) => captions.indexOf(caption) !== index)).toEqual([])

  const opened = new Set(entries.map(({ route }) => route?.name))
  const ofMenu = menu.flatMap((item) => ('entries' in item ? item.entries : item))
  expect(
    ofMenu.filter(({ route }) => route && !opened.has(route.name)).map(({ caption }) => caption),
  ).toEqual(['Dashboard'])
})

test.each([
  ['01', ['workflows_menu'], false],
  ['01', ['workflowsib_menu'], true],
  ['01 03', ['workflows_menu'], true],
  ['01 03', ['workflows_menu', 'workflowsib_menu'], false],
])('for the lines %s and without %j the home screen offers Collection Planning: %s', (lines, off, isLeft) => {
  const LOB = lines.split(' ').map((Id) => ({ Id, Title: Id }))
  userData.value = { LOB, ...Object.fromEntries(off.map((id) => [id, 'N'])) } as unknown as UserRecord
  const left = withoutThoseOff(launchers, menu).flatMap(({ entries }) =>
    entries.map(({ caption }) => caption),
  )
  expect(left.includes('Collection Planning')).toBe(isLeft)
  expect(left).toContain('Place New Order')
})
