import { getLFYMonthsToCurrentMonth, monthSpanText } from '@/core/dates'
import { getIncentive } from './incentive'
import { isGiven, readNumber, toNumber, withoutNoise, type Figure } from '@/core/money'
import type { Achievement, MonthlyIncentiveRecord, MonthRow, PeriodRequest } from './contract'

export const IN_LAKHS = '* Values in Lakhs'

export const achievedOf = ({ AcheivedPercentage, Acheived_Percentage }: Achievement) =>
  isGiven(Acheived_Percentage) ? Acheived_Percentage : AcheivedPercentage

export const monthScope = ({ Month, Region_Territory }: MonthlyIncentiveRecord) => ({
  period: Month,
  area: Region_Territory,
  unit: IN_LAKHS,
})

/** Beyond the target the arc is full, and at nothing a sliver of it is still drawn. */
export function gaugeOf(achievedPercentage: Figure | null | undefined) {
  const achieved = readNumber(achievedPercentage)
  return { max: Math.max(100, achieved), value: achieved || 0.1 }
}

const CLUSTER_IMAGES = new Map([
  ['Emerging', 'img/emerging.PNG'],
  ['Developing', 'img/developing.PNG'],
  ['Challenger', 'img/challenger.PNG'],
  ['Core', 'img/core.png'],
])

export const clusterImageOf = (Cluster_Name: string) => CLUSTER_IMAGES.get(Cluster_Name) ?? ''

export const textBesideTotalFor = (role: string) => (role === 'TI' ? '' : '* No Of Territories')

const unrounded = new Intl.NumberFormat('en-IN', {
  minimumFractionDigits: 2,
  maximumFractionDigits: 10,
  signDisplay: 'negative',
})

/** Two decimals as everywhere, and more where the figure has more. */
export const formatUnrounded = (figure: Figure) => unrounded.format(withoutNoise(toNumber(figure)))

export const sliderMaxOf = (value: Figure) => Math.max(50, withoutNoise(toNumber(value) * 10))

/** The slider's value after plus or minus; nothing where it already stands at that bound. */
export function stepped(value: number, step: 1 | -1, max: number) {
  if (step > 0 ? value >= max : value <= 0) return undefined
  return Math.min(max, Math.max(0, withoutNoise(value + step)))
}

export const incentiveOf = (record: MonthlyIncentiveRecord) =>
  getIncentive(
    toNumber(record.Actual_Collection),
    toNumber(record.AI_Collection),
    toNumber(record.OD),
    record.SlabInfo,
    toNumber(record.P_Factor),
    toNumber(record.OD_Impact_Percentage),
  )

type Span = Pick<PeriodRequest, 'From' | 'To'>

export const yearToDate = (): Span => ({ From: '1', To: String(getLFYMonthsToCurrentMonth().at(-1)!.Id) })

export const earningsScope = (rows: readonly MonthRow[], request: Span) => ({
  period: spanText(request),
  area: rows[0]?.Region_Territory,
  unit: 'Amounts in ₹',
})

export const spanText = ({ From, To }: Span) =>
  monthSpanText(getLFYMonthsToCurrentMonth().filter(({ Id }) => Id === Number(From) || Id === Number(To)))
