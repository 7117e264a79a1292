/*
 * Builds the pad records of a company and keeps them by code. Every pad target whose territory has
 * a TI contributes samples for the last and the current financial year, drawn from generators that
 * are seeded with the target's own ids. The period of the target decides the months, and each
 * month that has begun gets its record. The samples and the next free code share one state, so
 * that new codes go on where the samples end.
 */
import type { FinancialYear } from '@/core/dates'
import type { EntryMode, Farmer, PadImage } from '@/features/pad/contract'
import { totalsOf } from '@/features/pad/record/farmers'
import {
  addDays,
  addMonths,
  createRandom,
  daysBetween,
  financialYearStart,
  holderOf,
  lastDayOf,
  monthOf,
  monthsBetween,
  type Company,
  type Day,
  type Employee,
  type Month,
  type PadTarget,
  type Product,
  type Random,
  type Territory,
} from '../../company'
import { demoAddress } from '../../company/employees'
import { mobileNumber, personName } from '../../company/names'
import { featureState } from '../../server/handler'

export interface PadRecord {
  code: string
  territory: Territory
  initiative: string
  day: Day
  /** A pending record may still lack its product and crop. */
  product?: Product
  /** Its name, or "Other". */
  crop: string
  mode: EntryMode
  farmerCount: number
  acres: number
  farmers: Farmer[]
  images: PadImage[]
  /** Only then does it count. */
  isSubmitted: boolean
  author: Employee
}

/** The last year had the same targets in the same months. */
export function periodOf({ period }: PadTarget, year: FinancialYear) {
  // Months are shifted first and the last day is looked up afterwards, so the end is right in a
  // leap year too. For LFY, a start of 2025-04-01 becomes 2024-04-01.
  const shifted = (day: Day) => addMonths(monthOf(day), year === 'LFY' ? -12 : 0)
  const [first, last] = [shifted(period.start), shifted(period.end)]
  return { start: `${first}-01`, end: lastDayOf(last), months: monthsBetween(first, last) }
}

export const yearOfDay = ({ today }: Company, day: Day): FinancialYear =>
  day < financialYearStart(today) ? 'LFY' : 'CFY'

export const cropsOf = ({ crop, product }: PadTarget) => (crop ? [crop] : product.crops)

/**
 * About 15 in 100 records list their farmers, the others only count them. With 60 acres and 12
 * farmers, each farmer gets between 2.5 and 7.5 acres.
 */
function sampleWork(random: Random, { territory }: PadTarget, acres: number) {
  const farmerCount = random.int(6, 14)
  if (!random.chance(0.15)) return { mode: 'QUICK' as const, farmerCount, acres, farmers: [] }
  const farmers = Array.from({ length: farmerCount }, () => ({
    Farmer_Name: personName(random, territory.zone.title),
    Farmer_Mobile: mobileNumber(random),
    Acres_Covered: ((acres / farmerCount) * random.between(0.5, 1.5)).toFixed(1),
  }))
  // The farmers' acres are random and rounded, so their sum replaces the acres asked for;
  // otherwise record and list would disagree.
  return { mode: 'KEY_IN' as const, farmerCount, acres: Number(totalsOf(farmers).Total_Acres), farmers }
}

/** One record a month, and for the demonstration seller a pending one beside the year's latest. */
function sampleRecords(company: Company, target: PadTarget, author: Employee, year: FinancialYear) {
  const { territory, initiative, product } = target
  const random = createRandom(`PAD ${year} ${territory.id} ${initiative} ${product.code}`)
  // The first factor depends on year and region alone, so the targets of one region share it.
  const pace =
    createRandom(`PAD pace ${year} ${territory.region.id}`).between(0.8, 1.1) * random.between(0.8, 1.15)
  const { months } = periodOf(target, year)

  function recordIn(month: Month, isSubmitted: boolean): Omit<PadRecord, 'code'> {
    const first = `${month}-01`
    // At most 27 days after the first, so that the day exists in February too, and never after
    // today.
    const day = addDays(first, random.int(0, Math.min(27, daysBetween(first, company.today))))
    const acres = Math.round((target.acres / months.length) * pace * random.between(0.8, 1.2))
    const crop = random.pick(cropsOf(target)).name
    const work = sampleWork(random, target, acres)
    return { territory, initiative, day, product, crop, ...work, images: [], isSubmitted, author }
  }

  const begun = months.filter((month) => month <= monthOf(company.today))
  // The slice is empty if no month of the period has begun.
  const pending = author.email === demoAddress('TI') && !target.crop ? begun.slice(-1) : []
  return [...begun.map((month) => recordIn(month, true)), ...pending.map((month) => recordIn(month, false))]
}

const FIRST_CODE = 700_001

const stateOf = featureState((company) => {
  const samples = company.padTargets.flatMap((target) => {
    const author = holderOf(company, 'TI', target.territory.id)
    if (!author) return []
    return (['LFY', 'CFY'] as const).flatMap((year) => sampleRecords(company, target, author, year))
  })
  const records = new Map<string, PadRecord>()
  for (const sample of samples) {
    // The map grows by one with each sample, so its size numbers them: 700001, then 700002.
    const code = String(FIRST_CODE + records.size)
    records.set(code, { ...sample, code })
  }
  return { records, nextCode: FIRST_CODE + records.size }
})

/** By code. */
export const padRecordsOf = (company: Company) => stateOf(company).records

/**
 * Each call uses up a number, whether or not a record is stored under it.
 */
export const nextPadCode = (company: Company) => String(stateOf(company).nextCode++)
