import { expect, test } from 'vitest'
import type { Figure } from '@/core/money'
import {
  ENTRY_EDGES,
  PLAN_EDGES,
  getAOPBPercentage,
  getAOPBPercentageYTD,
  getLastDay,
  getSalesPercentage,
  skuAOPBPercentageYTD,
  valueOnNrv,
} from './figures'
import { mayChangePlan } from './status'

const rules = {
  getAOPBPercentage,
  getSalesPercentage,
  getAOPBPercentageYTD,
  skuAOPBPercentageYTD,
  valueOnNrv,
}

test.each<[keyof typeof rules, Figure, Figure, Figure]>([
  ['getAOPBPercentage', '50', '0', 100],
  ['getAOPBPercentage', '-50', '0', -100],
  ['getAOPBPercentage', '', '0', 0],
  ['getAOPBPercentage', '0', '0', 100],
  ['getAOPBPercentage', '1', '8', 13],
  ['getAOPBPercentage', '-1', '8', -12],
  ['getAOPBPercentage', '2.9', '20', 15],
  ['getAOPBPercentage', '1,200', '2,400', 50],
  ['getSalesPercentage', '120', '100', 20],
  ['getSalesPercentage', '0', '100', -100],
  ['getSalesPercentage', '5', '0', 100],
  ['getSalesPercentage', '', '100', 0],
  ['getAOPBPercentageYTD', '0', '0', 0],
  ['getAOPBPercentageYTD', '', '', 100],
  ['getAOPBPercentageYTD', '', '50', 0],
  ['getAOPBPercentageYTD', '45', '50', 90],
  ['skuAOPBPercentageYTD', 30, 40, '75.0'],
  ['skuAOPBPercentageYTD', 5, 0, '100'],
  ['skuAOPBPercentageYTD', -5, 0, '-100'],
  ['skuAOPBPercentageYTD', 0.4, 0.3, '100'],
  ['valueOnNrv', '101', '2.5', 253],
  ['valueOnNrv', '101', '', 0],
  ['valueOnNrv', 'n/a', '2', 0],
])('%s of %j and %j is %j', (rule, first, second, result) => {
  expect(rules[rule](first, second)).toBe(result)
})

test.each([
  [80.5, 'Green', 'Green'],
  [80, 'Green', 'Amber'],
  [50.5, 'Amber', 'Amber'],
  [50, 'Red', 'Amber'],
  [49.9, 'Red', 'Red'],
  [NaN, 'Red', 'Red'],
])('%d per cent of the budget is %s on the plan and %s in the entry', (percentage, onPlan, inEntry) => {
  expect([PLAN_EDGES.aopb(percentage), ENTRY_EDGES.aopb(percentage)]).toEqual([onPlan, inEntry])
})

test('no growth is red', () => expect([1, 0, NaN].map(PLAN_EDGES.sales)).toEqual(['Green', 'Red', 'Red']))

test.each([
  ['FEB', 2024, 29],
  ['FEB', 2023, 28],
  ['June', 2024, 30],
  ['DEC', 2024, 31],
])('%s %i has %i days', (month, year, days) => expect(getLastDay(month, year)).toBe(days))

test.each([
  ['TI', '0', true],
  ['RSM_IBEX', 4, true],
  ['TI', 2, false],
  ['TI', 3, false],
  ['ZM', 1, false],
])('%s may change a plan of status %s: %s', (role, status, may) => {
  expect(mayChangePlan(role, status)).toBe(may)
})
