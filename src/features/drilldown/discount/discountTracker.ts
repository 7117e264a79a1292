import { mdiCashCheck, mdiScaleBalance, mdiStamper } from '@quasar/extras/mdi-v7'
import { percentageText } from '@/ui/heatmap/percentages'
import type { CategoryEntry, DiscountMeasure } from '../contract'
import type { Figures, ReportDescription } from '../description'
import { wholeText } from '../figures'
import { GetPDSummary_Excel, GetProvisionalDiscountData } from '../ProvisionalDiscountDao'
import { discountRequest, type DiscountQuery } from './request'
import { scaleFor, withSums } from './scale'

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

export const discountTracker = (
  onCategories: (list: CategoryEntry[]) => void,
): ReportDescription<DiscountQuery> => ({
  title: 'Discount Tracker',
  async read(query) {
    const { Rows, Totals, Category_List } = await GetProvisionalDiscountData(discountRequest(query))
    onCategories(Category_List)
    const rows = Rows.map((row) => ({ ...row, Value_Data: figuresOf(row.Value_Data) }))
    const total = withSums(figuresOf(Totals), rows)
    return { rows, total, scale: scaleFor(query.types[query.path.length], total) }
  },
  download: (query, table) => GetPDSummary_Excel({ ...discountRequest(query), ...table }),
  fetchesAtOnce: true,
  backClimbs: true,
  emptyKey: '11',
  measures: [...DEFAULTS, 'AOPB', 'LY Sales', ...BY_KIND, 'Net Sales (Actuals)'],
  defaultMeasures: DEFAULTS,
  numberExists: 'This Number is already existed',
  cellOf: (measure, figures, { scale }) => ({
    value: wholeText(figures[measure]?.Value, scale?.divisor),
    percentage: isPercentage(measure) ? percentageText(figures[measure]?.Percentage) : undefined,
    caption: measure === GROSS_SALES ? GROSS_SALES_IN_ROWS : measure,
    icon: HEAD_ICONS[measure],
  }),
  cellLines: 3,
  isInValueList: () => true,
  isPercentage,
  sortsOnChoice: true,
  columnsHaveTicks: true,
})
