// What a drill-down report is asked for: its types, the rows opened so far, category and period.
import { currentMonth } from '@/core/dates'
import { userLevel } from '@/core/user'
import type { Choice } from '@/ui/fields/choice'

export interface Step {
  Title: string
  Code: string
}

export interface Query {
  /** One to four, from the top level down. */
  types: string[]
  /** The rows that were opened. The type that is listed is the one after theirs. */
  path: Step[]
  category: Choice
  FY: string
  From: number
  To: number
}

export const ALL_CATEGORIES: Choice = { key: 'All', text: 'All' }

export const DRILL_DOWN_TYPES = ['Zone', 'Region', 'Territory', 'Category', 'Product', 'Customer']

/** From the level below the user's own down to the customer. */
function firstTypes() {
  const level = userLevel()
  if (level === 'All') return ['Zone', 'Region', 'Territory', 'Customer']
  if (level === 'Zone' || level === 'State') return ['Region', 'Territory', 'Customer', 'Product']
  return level === 'Territory' ? ['Customer', 'Product'] : ['Territory', 'Customer', 'Product']
}

export const firstQuery = (): Query => ({
  types: firstTypes(),
  path: [],
  category: ALL_CATEGORIES,
  FY: 'CFY',
  From: 4,
  To: currentMonth(),
})

/** Of the four drop-downs, an empty one being the empty text. */
export function gapIn([first, second, third, fourth]: readonly string[]) {
  if (!first && !second && !third && !fourth) return 'Atleast One selection should be there !'
  if (!first) return 'Your First Drop down should not be empty!'
  if (!second && third) return 'Your Second drop down should not be empty!'
  if (!third && fourth) return 'Your Third drop down should not be empty!'
  return undefined
}
