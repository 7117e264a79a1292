import { expect, test } from 'vitest'
import { namedApart } from './entries'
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
