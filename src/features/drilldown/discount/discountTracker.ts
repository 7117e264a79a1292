import { mdiCashCheck, mdiScaleBalance, mdiStamper } from '@quasar/extras/mdi-v7'
import { toNumber } from '@/core/money'
import type { CategoryEntry, DiscountMeasure } from '../contract'
import type { Figures, ReportDescription } from '../description'
import { LAKH, percentText, wholeText } from '../figures'
import { GetPDSummary_Excel, GetProvisionalDiscountData } from '../ProvisionalDiscountDao'
import { discountRequest, type DiscountQuery } from './request'

const GROSS_SALES = 'Gross Sales'
const GROSS_SALES_IN_ROWS = 'Gross Sales *'

const HEAD_ICONS: Record<string, string | undefined> = {
  Sanctioned: mdiStamper,
  Actual: mdiCashCheck,
  Balance: mdiScaleBalance,
}
const DEFAULTS = ['Sanctioned', 'Actual', 'Balance', GROSS_SALES, 'Net Sales']
const BY_KIND = ['Sanc.', 'Actual'].flatMap((stage) =>
  ['Cash', 'Trade', 'Distr.', 'Annual'].map((kind) => `${stage} ${kind}`),
)

const isPercentage = (measure: string) => measure in HEAD_ICONS || BY_KIND.includes(measure)

const figuresOf = (measures: DiscountMeasure[]): Figures =>
  Object.fromEntries(
    measures.map((one) => [one.Title === GROSS_SALES_IN_ROWS ? GROSS_SALES : one.Title, one]),
  )

/** A discount is a few percent, and whole numbers are shown: lakhs do only for rows that sell crores. */
const divisorFor = (total: Figures, rowCount: number) =>
  toNumber(total[GROSS_SALES]?.Value) / rowCount >= 500 * LAKH ? LAKH : 1

export const discountTracker = (
  onCategories: (list: CategoryEntry[]) => void,
): ReportDescription<DiscountQuery> => ({
  title: 'Discount Tracker',
  async read(query) {
    const { Rows, Totals, Category_List } = await GetProvisionalDiscountData(discountRequest(query))
    onCategories(Category_List)
    const total = figuresOf(Totals)
    const rows = Rows.map((row) => ({ ...row, Value_Data: figuresOf(row.Value_Data) }))
    return { rows, total, divisor: divisorFor(total, rows.length) }
  },
  download: (query, Columns) => GetPDSummary_Excel({ ...discountRequest(query), Columns }),
  fetchesAtOnce: true,
  backClimbs: true,
  emptyKey: '11',
  measures: [...DEFAULTS, 'AOPB', 'LY Sales', ...BY_KIND, 'Net Sales (Actuals)'],
  defaultMeasures: DEFAULTS,
  numberExists: 'This Number is already existed',
  cellOf: (measure, figures, { divisor }) => ({
    value: wholeText(figures[measure]?.Value, divisor),
    percentage: isPercentage(measure) ? percentText(figures[measure]?.Percentage) : undefined,
    caption: measure === GROSS_SALES ? GROSS_SALES_IN_ROWS : measure,
    icon: HEAD_ICONS[measure],
  }),
  cellLines: 3,
  isInValueList: () => true,
  isPercentage,
  sortsOnChoice: true,
  columnsHaveTicks: true,
})
