// An employee's collection incentive of a month, and how it was worked out.
import {
  countedOverdueOf,
  getIncentive,
  netCollectionOf,
  type Slab,
} from '@/features/incentives/monthly/incentive'
import { sumOf } from '@/core/lists'
import { formatAmount, formatRupees, getFixed, LAKH, type Figure } from '@/core/money'
import type { IncentiveFigures, MonthlyIncentiveRecord } from '@/features/incentives/monthly/contract'
import {
  addMonths,
  closingDay,
  collectionsFrom,
  createRandom,
  customersIn,
  monthTitle,
  overdueOn,
  percent,
  type Company,
  type Employee,
  type Month,
} from '../../company'
import { featureState } from '../../server/handler'
import { areaOfEmployee, placeText } from './people'
import { bandText, clusterOf, OD_IMPACT_PERCENTAGE } from './slabs'

type Figures = Record<keyof IncentiveFigures, number>

/** In lakhs, by `goalKey`. */
export const goalsOf = featureState(() => new Map<string, number>())
export const goalKey = ({ code }: Employee, month: Month) => `${code} ${month}`

const lakhs = (rupees: number) => getFixed(rupees / LAKH)

/** What is the same for an employee in every month. */
export function earnerOf(company: Company, employee: Employee) {
  const area = areaOfEmployee(company, employee)
  return {
    company,
    employee,
    territories: area.territories.map((territory) => ({
      territory,
      customers: customersIn(company, { ...area, territories: [territory] }),
    })),
    cluster: clusterOf(company, area.territories),
    names: { Employee_Name: employee.name, Region_Territory: placeText(employee.level, area.territories) },
  }
}

type Earner = ReturnType<typeof earnerOf>

/** Summed by territory, so that a manager's add-on collections are those of his people. */
function collectedIn({ company, territories }: Earner, month: Month) {
  const day = closingDay(company, month)
  const sums = { actual: 0, target: 0, overdue: 0, ss: 0, ae: 0, seed: 0 }
  for (const { territory, customers } of territories) {
    const { actual, target } = collectionsFrom(company, customers, [month])
    const random = createRandom(`add-on ${territory.id} ${month}`)
    sums.actual += actual
    sums.target += target
    sums.overdue += overdueOn(company, customers, day)
    sums.ss += actual * random.between(0.06, 0.16)
    sums.ae += actual * random.between(0.03, 0.09)
    sums.seed += actual * random.between(0, 0.05)
  }
  return sums
}

/** The amounts come from the rounded figures, so that the calculator finds them again. */
function earnedIn(earner: Earner, month: Month) {
  const { company, employee, cluster } = earner
  const { actual, target, overdue, ss, ae, seed } = collectedIn(earner, month)
  const goal = goalsOf(company).get(goalKey(employee, month))
  const [Actual_Collection, OD, Target_Collection] = [lakhs(actual), lakhs(overdue), goal ?? lakhs(target)]
  const addOns = { SS_Collection: lakhs(ss), AE_Collection: lakhs(ae), Seed_Collection: lakhs(seed) }
  const AI_Collection = getFixed(sumOf(Object.values(addOns), Number))
  const P_Factor = createRandom(`p-factor ${employee.code} ${month}`).pick([1, 1, 1, 0.9, 0.8])

  const incentiveAt = (factor: number) =>
    getIncentive(Actual_Collection, AI_Collection, OD, cluster.slabs, factor, OD_IMPACT_PERCENTAGE)
  const incentive = incentiveAt(P_Factor)
  const figures: Figures = {
    Target_Collection,
    Actual_Collection,
    AcheivedPercentage: percent(Actual_Collection, Target_Collection),
    ...addOns,
    AI_Collection,
    OD,
    Collection_Incentive: getFixed(incentive.overall_incentive),
    AI_Collection_Incentive: getFixed(incentive.addon_incentive),
    ODImpact: getFixed(incentive.od_impact),
    Total_Incentive: getFixed(incentive.total_incentive),
  }
  const beforeFactor = incentiveAt(1).total_incentive
  return { figures, incentive, P_Factor, beforeFactor, IsSetGoal: goal !== undefined }
}

type Earned = ReturnType<typeof earnedIn>

function slabRowsOf(slabs: Slab[], slab: Slab | null) {
  if (!slab) return []
  const named = {
    Slab_Name: `Slab ${slabs.indexOf(slab) + 1}`,
    Slab_Level: bandText(slab.start, slab === slabs.at(-1) ? undefined : slab.end),
  }
  return [
    { Slab_Title: 'Overall', ...named, Slab_Rate: slab.overall_incentive },
    { Slab_Title: 'Add-on', ...named, Slab_Rate: slab.ss_incentive },
  ]
}

/** A manager's lines read as an average territory's, times the number of his territories. */
function workingOf({ figures, incentive, P_Factor, beforeFactor }: Earned, territories: number) {
  const { overall_incentive = 0, ss_incentive = 0 } = incentive.slab ?? {}
  function line(amount: string, rate: Figure, result: number) {
    const factors = [territories > 1 ? `(${amount} ÷ ${territories})` : amount, `₹${rate}`]
    if (P_Factor !== 1) factors.push(String(P_Factor))
    if (territories > 1) factors.push(`${territories} territories`)
    return `${factors.join(' × ')} = ${formatRupees(result)}`
  }
  const inLakhs = (figure: number) => `${formatAmount(figure)} lakhs`
  const countedOverdue = countedOverdueOf(figures.OD, OD_IMPACT_PERCENTAGE)
  const overdueShare = `${OD_IMPACT_PERCENTAGE}% of ${inLakhs(figures.OD)}, rounded down`
  return {
    Collection_Incentive_Calculation: line(
      inLakhs(figures.Actual_Collection),
      overall_incentive,
      figures.Collection_Incentive,
    ),
    AI_Collection_Incentive_Calculation: line(
      inLakhs(figures.AI_Collection),
      ss_incentive,
      figures.AI_Collection_Incentive,
    ),
    Impact_Due_To_OD_Calculation: `${overdueShare}: ${line(inLakhs(countedOverdue), overall_incentive, figures.ODImpact)}`,
    P_Factor_Calculation: `${formatRupees(beforeFactor)} before the P-Factor × ${P_Factor} = ${formatRupees(figures.Total_Incentive)}`,
  }
}

const NO_OVERDUE_TREND = { Trend: '', ODColor: '', ODIcon: '' }

function trendsOf(now: Figures, before: Figures) {
  const [collected, overdue] = [now.Actual_Collection - before.Actual_Collection, now.OD - before.OD]
  const overdueTrend =
    overdue > 0
      ? { Trend: 'Overdue is rising', ODColor: '#b3261e', ODIcon: 'img/od_up.svg' }
      : { Trend: 'Overdue is falling', ODColor: '#1b7340', ODIcon: 'img/od_down.svg' }
  return { TrendStatus: collected && (collected < 0 ? 1 : 2), ...(overdue ? overdueTrend : NO_OVERDUE_TREND) }
}

function recordFrom(earner: Earner, month: Month, earned: Earned, before: Figures) {
  const { cluster, territories, names } = earner
  const { figures, incentive, P_Factor, IsSetGoal } = earned
  return {
    Month: monthTitle(month),
    ...names,
    ...figures,
    Acheived_Percentage: figures.AcheivedPercentage,
    IsSetGoal,
    Cluster_Name: cluster.name,
    Cluster_Level: cluster.level,
    SlabInfo: cluster.slabs,
    SlabAndWorkingArr: slabRowsOf(cluster.slabs, incentive.slab),
    NCV: netCollectionOf(figures.Actual_Collection, figures.OD),
    OD_Impact_Percentage: OD_IMPACT_PERCENTAGE,
    P_Factor,
    P_Factor_impact: getFixed(incentive.p_factor_impact),
    Manual: Number(earner.employee.level !== 'Territory'),
    ...workingOf(earned, territories.length),
    ...trendsOf(figures, before),
  } satisfies MonthlyIncentiveRecord
}

/** Of months that follow each other. */
export function recordsOf(earner: Earner, months: readonly Month[]) {
  const earned = [addMonths(months[0]!, -1), ...months].map((month) => earnedIn(earner, month))
  return months.map((month, i) => recordFrom(earner, month, earned[i + 1]!, earned[i]!.figures))
}

/** The overdue is a balance, so the period's is its last month's. */
function totalOf(months: Figures[]): Figures {
  const sum = (name: keyof Figures) => getFixed(sumOf(months, (month) => month[name]))
  return {
    Target_Collection: sum('Target_Collection'),
    Actual_Collection: sum('Actual_Collection'),
    AcheivedPercentage: percent(sum('Actual_Collection'), sum('Target_Collection')),
    SS_Collection: sum('SS_Collection'),
    AE_Collection: sum('AE_Collection'),
    Seed_Collection: sum('Seed_Collection'),
    AI_Collection: sum('AI_Collection'),
    OD: months.at(-1)!.OD,
    Collection_Incentive: sum('Collection_Incentive'),
    AI_Collection_Incentive: sum('AI_Collection_Incentive'),
    ODImpact: sum('ODImpact'),
    Total_Incentive: sum('Total_Incentive'),
  }
}

export const periodTotalOf = (earner: Earner, months: readonly Month[]) =>
  totalOf(months.map((month) => earnedIn(earner, month).figures))

const NO_WORKING = {
  ...NO_OVERDUE_TREND,
  Cluster_Name: '',
  Cluster_Level: '',
  SlabAndWorkingArr: [],
  NCV: '',
  P_Factor: '',
  P_Factor_impact: '',
  Manual: '',
  Collection_Incentive_Calculation: '',
  AI_Collection_Incentive_Calculation: '',
  Impact_Due_To_OD_Calculation: '',
  P_Factor_Calculation: '',
}

export function monthRowsOf(earner: Earner, months: readonly Month[]) {
  const records = recordsOf(earner, months)
  const total = { Month: 'Total', ...earner.names, ...totalOf(records), ...NO_WORKING }
  return [...records, total].map((row, key) => ({
    ...row,
    key,
    MonthVal: key,
    Collection_IncentiveVal: row.Collection_Incentive,
    AI_Collection_IncentiveVal: row.AI_Collection_Incentive,
    ODImpactVal: row.ODImpact,
    Total_IncentiveVal: row.Total_Incentive,
  }))
}
