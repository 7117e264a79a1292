/** What a summary path is asked for: the current requests, or those that have ended. */
export type SummaryType = '' | 'History'

/** A summary is always asked for all that the user may see. Unlike the filters, its paths spell "na" in lower case. */
export const UNFILTERED = { Zone: 'na', Region: 'na', State: 'na', Territory: 'na', LOB: 'na' } as const

/** An item of a summary's reply. */
export interface Category<Detail> {
  CategoryName: string
  Count: number | string
  CategoryDetail: Detail
}

export type CategoryMap<Detail> = Partial<Record<string, Category<Detail>>>

/** Of two categories with one name, the later counts. */
export const byCategoryName = <Detail>(categories: readonly Category<Detail>[]): CategoryMap<Detail> =>
  Object.fromEntries(categories.map((category) => [category.CategoryName, category]))

/** The rows under each category's name. An empty category may come without its list. */
export const rowsByCategory = <Row>(categories: CategoryMap<Row[] | null>): Record<string, Row[]> =>
  Object.fromEntries(
    Object.entries(categories).map(([name, category]) => [name, category?.CategoryDetail ?? []]),
  )
