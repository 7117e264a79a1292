// What the portfolio makes of a customer's facts.
import { formatNumber, formatRupees, getFixed, toNumber, type Figure } from '@/core/money'
import type { Bar } from '@/ui/charts/bar'
import type { Tone } from '@/ui/tone'
import type { CustomerFacts, CustomerListItem } from '../contract'
import { lobOf } from '../listing'

const BAR_COLORS = ['#82DAFF', '#A4DA80', '#76B7C4']

const barsOf = (values: Record<string, Figure>): Bar[] =>
  Object.entries(values).map(([title, value], index) => ({
    title: `${title} (${formatNumber(value)})`,
    // A bar stands for what is sold or owed, and an advance is neither.
    value: Math.max(0, toNumber(value)),
    barColor: BAR_COLORS[index]!,
  }))

interface StandingChart {
  id: string
  title: string
  percent: number
  tone?: Tone
  /** What the bars alone don't tell. */
  remark?: string
  bars: Bar[]
}

const NEARLY_USED_UP = 90

function creditUse({ Customer_UsedCL_Pct, Customer_Used_CL, Customer_Total_CL }: CustomerFacts) {
  const percent = toNumber(Customer_UsedCL_Pct)
  const excess = toNumber(Customer_Used_CL) - toNumber(Customer_Total_CL)
  if (excess > 0) return { percent, tone: 'red', remark: `${formatRupees(excess)} over the limit` } as const
  return { percent, tone: percent >= NEARLY_USED_UP ? 'amber' : 'green' } as const
}

function debt({ Customer_OS, Customer_OD }: CustomerFacts) {
  const overdue = toNumber(Customer_OD)
  if (overdue > 0) return { tone: 'red', remark: `${formatRupees(overdue)} overdue` } as const
  const paidAhead = -toNumber(Customer_OS)
  return paidAhead > 0 && ({ tone: 'green', remark: `${formatRupees(paidAhead)} paid in advance` } as const)
}

/** First what speaks against a new order. */
export const chartsOf = (facts: CustomerFacts): StandingChart[] => [
  {
    id: 'clChart',
    title: 'Credit Limit Used',
    ...creditUse(facts),
    bars: barsOf({ 'Used CL': facts.Customer_Used_CL, 'Total CL': facts.Customer_Total_CL }),
  },
  {
    id: 'osodChart',
    title: 'Overdue of Outstanding',
    percent: getFixed(facts.Customer_OSvOD_Pct),
    ...debt(facts),
    bars: barsOf({ OS: facts.Customer_OS, OD: facts.Customer_OD }),
  },
  {
    id: 'performanceChart',
    title: 'Share of Territory Sales',
    percent: getFixed(facts.Customer_Performance, 1),
    bars: barsOf({ Contribution: facts.Customer_Sales, 'Total Sales': facts.Territory_Total_Sales }),
  },
  {
    id: 'aopbChart',
    title: 'Sales against Annual Plan',
    percent: toNumber(facts.Customer_YTDvAOPB_Pct),
    bars: barsOf({
      YTD: facts.Customer_YTD,
      AOPB: facts.Customer_AOPB,
      'Last FY': facts.Customer_LastFY_YTD,
    }),
  },
]

/** Where the customer belongs, without what the service doesn't say. */
export const captionsOf = (facts: CustomerFacts) =>
  [
    ['LOB : ', facts.Lob_Name],
    ['', facts.Zone_Name],
    ['S : ', facts.State_Name],
    ['R : ', facts.Region_Name],
    ['T : ', facts.Territory_Name],
    ['C : ', facts.City],
    ['TI : ', facts.TI],
    ['Depot : ', facts.Depot_City],
  ].flatMap(([label, name]) => (name ? `${label}${name}` : []))

export const performanceCaption = (today = new Date()) =>
  `${today.toLocaleString('en-US', { month: 'short' })}-${String(today.getFullYear()).slice(-2)} Performance`

export const asListItem = (facts: CustomerFacts): CustomerListItem => ({
  ...facts,
  gstNo: facts.gstNo ?? '',
  OS: facts.Customer_OS,
  Customer_LOB: lobOf(facts),
  Blocked: facts.Customer_Blocked_Status,
})
