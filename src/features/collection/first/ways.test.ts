import { expect, test, vi } from 'vitest'
import type { Route } from '@/core/route'
import { openOwnArea } from './ways'

vi.mock('@/core/navigation', async (original) => ({
  ...(await original<object>()),
  navTo: async ({ name }: Route) => name,
}))

test.each([
  ['TI', 'PENDING', 'CollectionTerritoryPlanSubmit'],
  ['TI', 'PROCESS', 'CollectionTerritoryPlanView'],
  ['BD', 'PENDING', 'CollectionTerritoryPlanView'],
  ['SOC', 'REJECT', 'CollectionTerritoryPlanView'],
  ['RSM', 'PENDING', 'CollectionFirstAction'],
  ['RSM', 'COMPLETE', 'CollectionPlanView'],
] as const)('%s opens his area under %s on %s', async (role, list, screen) => {
  expect(await openOwnArea(list, role, { areaCode: '1', name: 'Nashik' })).toBe(screen)
})
