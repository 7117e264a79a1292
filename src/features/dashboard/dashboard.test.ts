import { describe, expect, test, vi } from 'vitest'
import { signInAs } from '@/core/testing'
import { ownRequest } from './request'
import { verticalBars } from './tiles'

vi.mock('@/core/roles', async (original) => {
  const roles = await original<{ roleMapping: object }>()
  // No role in use works at state level.
  return { ...roles, roleMapping: { ...roles.roleMapping, SM: 'State' } }
})

describe('the first request', () => {
  const places = (...ids: string[]) => ids.map((Id) => ({ Id, Title: Id }))
  const unrestricted = { Zone: 'NA', State: 'NA', Region: 'NA', Territory: 'NA' }

  test.each([
    ['MD', { Zone: 'Z1,Z2' }],
    ['ZM', { Zone: 'Z1,Z2' }],
    ['SM', { State: 'S1' }],
    ['RSM', { Region: 'R1' }],
    ['TI', { Territory: 'T1,T2' }],
    ['SOC', { Territory: 'T1,T2' }],
    ['Visitor', {}],
  ])('of %s names %o', (Role, named) => {
    const lists = { Zone: places('Z1', 'Z2'), State: places('S1'), Region: places('R1') }
    signInAs({ Role, LOB: places('01', '05'), ...lists, Territory: places('T1', 'T2') })
    expect(ownRequest()).toEqual({ LOB: '01,05', ...unrestricted, ...named, Employee_Role: Role })
  })

  test('of a user without lines or places restricts nothing', () => {
    signInAs({ Role: 'TI' })
    expect(ownRequest()).toEqual({ LOB: 'NA', ...unrestricted, Employee_Role: 'TI' })
  })
})

test('a vertical bar is titled with its figure as received, and only its value is raised', () => {
  const bars = (...figures: (string | number)[]) =>
    verticalBars(figures.map((figure) => ({ label: '', figure }))).map(({ title, value }) => [title, value])
  expect(bars('12.50', 12.5)).toEqual([
    ['12.50', 12.5 + 1e-9],
    ['12.5', 12.5 + 2e-9],
  ])
  expect(bars(0, 'NA')).toEqual([
    ['0', 0],
    ['NA', 0],
  ])
})
