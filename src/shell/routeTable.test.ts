import { expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { routeTable } from './routeTable'

// Each feature names its routes by itself, and the router silently keeps one of two that clash.
const router = createRouter({
  history: createMemoryHistory(),
  routes: routeTable.map(({ name, pattern }) => ({ name, path: pattern, component: {} })),
})

test('no two routes have one name', () => {
  const names = routeTable.map(({ name }) => name)
  expect(names.filter((name, index) => names.indexOf(name) !== index)).toEqual([])
})

test.each([
  ['with', (pattern: string) => pattern],
  ['without', (pattern: string) => pattern.replace(/\/:\w+\?/g, '')],
])('a reload finds every route by its address, %s its optional arguments', (_, written) => {
  const found = routeTable.map(
    ({ pattern }) => router.resolve(written(pattern).replace(/:\w+\??/g, '1')).name,
  )
  expect(found).toEqual(routeTable.map(({ name }) => name))
})

test.each([
  ['/', 'Menu'],
  ['/Sync/list', 'SyncList'],
  ['/Test/LocalTest', 'LocalTest'],
])('the sign-in pages open %s, which is %s', (address, name) => {
  expect(router.resolve(address).name).toBe(name)
})
