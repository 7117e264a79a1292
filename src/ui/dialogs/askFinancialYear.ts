import type { FinancialYear } from '@/core/dates'
import { askChoice } from './askChoice'

const FYear = [
  { key: 'LFY', text: 'Last Financial Year' },
  { key: 'CFY', text: 'Current Financial Year' },
] as const

/** Resolves with nothing when the user gave up. `chosen` is marked at first. */
export async function askFinancialYear(chosen?: FinancialYear): Promise<FinancialYear | undefined> {
  const answer = await askChoice({
    title: 'Select Financial Year',
    choices: FYear,
    chosen,
    missing: 'Select Year',
    listId: 'fYearList',
  })
  return FYear.find(({ key }) => key === answer)?.key
}
