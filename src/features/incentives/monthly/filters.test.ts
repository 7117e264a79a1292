import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { signInAs } from '@/core/testing'
import type { LocationRow } from '@/filters/contract'
import type { FilterDescription } from '@/filters/description'
import type { SalesLevel } from '@/filters/fields'
import { AllStateFilter, locationFilter } from '@/filters/FilterDao'
import { createFilterForm } from '@/filters/form'
import { IncentiveSummaryFilter, Phase2Filter } from './filters'
import { GetPeople } from './IncentivePerformanceDao'

vi.mock('./IncentivePerformanceDao', () => ({ GetPeople: vi.fn() }))

const own = (...keys: string[]) => keys.map((Id) => ({ Id, Title: Id }))
const signIn = (Role: string) =>
  signInAs({
    Role,
    Zone: Role === 'DS' ? own('Z1', 'Z2') : own('Z1'),
    State: own('S1'),
    Region: own('R1'),
    Territory: own('T1'),
  })

beforeEach(() => {
  AllStateFilter.value = []
  locationFilter.value = [1, 2].map(
    (n) => ({ Z_Id: `Z${n}`, S_Id: `S${n}`, R_Id: `R${n}`, T_Id: `T${n}` }) as LocationRow,
  )
  vi.mocked(GetPeople)
    .mockReset()
    .mockResolvedValue([{ P_Id: '7', P_Name: 'Asha' }])
})
afterEach(() => vi.useRealTimers())

async function opened<Name extends string>(description: FilterDescription<Name>) {
  const form = createFilterForm(description)
  await form.update()
  const control = (name: Name) => form.controls.value.find((control) => control.name === name)!
  return { ...form, control, listed: (name: Name) => control(name).choices.map(({ text }) => text) }
}

test.each([
  ['2026-06-15', 15, '2', ['May 2026', 'June 2026']],
  ['2026-04-01', 13, '1', ['April 2026']],
  ['2027-03-31', 24, '11', ['February 2027', 'March 2027']],
])('on %s there are %d months, and the start %s leaves the ends %j', async (day, count, start, ends) => {
  vi.setSystemTime(`${day}T12:00`)
  const form = await opened(Phase2Filter)
  expect(form.listed('startDate')).toHaveLength(count)
  expect(form.listed('endDate')).toEqual(form.listed('startDate').slice(12))
  // Applied as it stands, it changes nothing: the summary opens on the year so far.
  expect(form.selection()).toEqual({ startDate: '1', endDate: String(count - 12) })

  await form.choose('startDate', [start])
  expect(form.listed('endDate')).toEqual(ends)
  expect(form.selection()).toEqual({ startDate: start, endDate: start })
})

// Each step is a level and what is chosen in it.
test.each([
  ['DS', ['Zone Z1 Z2'], { Zone_Code: 'Z1,Z2' }],
  ['DS', ['Zone Z2', 'Zone'], { Zone_Code: 'Z1,Z2' }],
  ['DS', ['Zone Z2', 'State S2'], { State_Code: 'S2' }],
  ['DS', ['Zone Z2', 'State S2', 'State'], { Zone_Code: 'Z2' }],
  ['DS', ['Zone Z2', 'State S2', 'Zone Z1 Z2'], { Zone_Code: 'Z1,Z2' }],
  ['RSM', [], { Region_Code: 'R1' }],
  ['RSM', ['Region'], { State_Code: 'S1' }],
  ['RSM', ['Territory T1'], { Territory_Code: 'T1' }],
  ['SOC', ['Territory'], { Region_Code: 'R1' }],
])('%s, choosing %j, asks for the people of %j', async (role, steps, asked) => {
  signIn(role)
  const form = await opened(IncentiveSummaryFilter)
  const isBegun = role !== 'DS'
  expect(form.listed('People')).toEqual(isBegun ? ['Asha'] : [])

  for (const [level, ...keys] of steps.map((step) => step.split(' ')))
    await form.choose(level as SalesLevel, keys)
  await form.choose('People', ['7'])

  const all = { LOB: 'NA', Zone_Code: 'NA', State_Code: 'NA', Region_Code: 'NA', Territory_Code: 'NA' }
  expect(GetPeople).toHaveBeenCalledTimes(steps.length + Number(isBegun))
  expect(GetPeople).toHaveBeenLastCalledWith({ ...all, ...asked })
  expect(form.listed('People')).toEqual(['Asha'])
})

test('at territory level every location is fixed, and nobody can be chosen', async () => {
  signIn('BD')
  const form = await opened(IncentiveSummaryFilter)
  expect(form.control('Territory').field.kind).toBe('fixed')
  expect(form.control('People').field).toMatchObject({ isHidden: true })
  const all = { Zone: 'Z1', State: 'S1', Region: 'R1', Territory: 'T1', People: 'NA' }
  expect(form.selection()).toMatchObject(all)
})
