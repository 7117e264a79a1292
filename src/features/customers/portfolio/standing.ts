// What the portfolio makes of a customer's facts.
import { getFixed, toNumber, type Figure } from '@/core/money'
import { userData } from '@/core/user'
import type { Bar } from '@/ui/charts/bar'
import type { CustomerFacts, CustomerListItem } from '../contract'

const BAR_COLORS = ['#82DAFF', '#A4DA80', '#76B7C4']

const barsOf = (values: Record<string, Figure>): Bar[] =>
  Object.entries(values).map(([title, value], index) => ({
    title: `${title} (${value})`,
    value: toNumber(value),
    barColor: BAR_COLORS[index]!,
  }))

export const chartsOf = (facts: CustomerFacts) => [
  {
    id: 'performanceChart',
    title: 'Share of Territory Sales',
    percent: getFixed(facts.Customer_Performance, 1),
    bars: barsOf({ Contribution: facts.Customer_Sales, 'Total Sales': facts.Territory_Total_Sales }),
  },
  {
    id: 'osodChart',
    title: 'Overdue of Outstanding',
    percent: getFixed(facts.Customer_OSvOD_Pct),
    bars: barsOf({ OS: facts.Customer_OS, OD: facts.Customer_OD }),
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
  {
    id: 'clChart',
    title: 'Credit Limit Used',
    percent: toNumber(facts.Customer_UsedCL_Pct),
    bars: barsOf({ 'Used CL': facts.Customer_Used_CL, 'Total CL': facts.Customer_Total_CL }),
  },
]

export const captionsOf = (facts: CustomerFacts) => [
  `LOB : ${facts.Lob_Name}`,
  facts.Zone_Name,
  `S : ${facts.State_Name}`,
  `R : ${facts.Region_Name}`,
  `T : ${facts.Territory_Name}`,
  `C : ${facts.City}`,
  `TI : ${facts.TI}`,
  `Depot : ${facts.Depot_City}`,
]

export const performanceCaption = (today = new Date()) =>
  `${today.toLocaleString('en-US', { month: 'short' })}-${String(today.getFullYear()).slice(-2)} Performance`

export const mayOrder = (
  facts: Pick<CustomerFacts, 'Customer_Blocked_Status' | 'Allow_Blocked_Cust_For_New_Order'>,
) => !facts.Customer_Blocked_Status || facts.Allow_Blocked_Cust_For_New_Order === '1'

export const lobOf = ({ Lob_Code, Lob_Name }: CustomerFacts) =>
  Lob_Code ?? userData.value.LOB.find(({ Title }) => Title === Lob_Name)?.Id ?? ''

export const asListItem = (facts: CustomerFacts): CustomerListItem => ({
  ...facts,
  gstNo: facts.gstNo ?? '',
  OS: facts.Customer_OS,
  Customer_LOB: lobOf(facts),
  Blocked: facts.Customer_Blocked_Status,
})
