// The marketing dashboard counts the very records that the lists show.
import { sumOf } from '@/core/lists'
import { getFixed } from '@/core/money'
import type { Season } from '@/features/marketing/contract'
import type {
  Coverage,
  MarketingDashboardService,
  Periods,
  Results,
} from '@/features/marketing/dashboard/contract'
import { MEETING_TYPES } from '@/features/marketing/meetings/rules'
import { worstOf } from '@/features/marketing/pests/rules'
import {
  customersOf,
  financialYearStart,
  matcher,
  monthOf,
  percent,
  type Company,
  type Customer,
  type Day,
  type Scope,
  type Territory,
} from '../../company'
import { outcomeOf } from '../../server/approvals'
import { ok, type Context, type Handlers } from '../../server/handler'
import { trackersOf } from '../liquidity/tracker'
import { brandsOf } from '../market/brandRecords'
import { complaintsOf } from '../market/complaintRecords'
import { retailersOf } from '../market/retailerRecords'
import { KINDS, type Kind } from './field/kinds'
import type { Campaign, FieldRecord, Planned } from './field/records'
import {
  campaignsOf,
  demosOf,
  eventsOf,
  meetingsOf,
  pestReportsOf,
  plansOf,
  scheduledOf,
  trackedOf,
} from './field/seeds'
import { SEASONS, farmersOf, villagesOf } from './records'
import { placesIn, recordsIn, type MarketingPlace } from './scope'

/**
 * What a request's scope comes down to, worked out once and handed to each counter, so that
 * coverage, the year's and the month's figures rest on the same places and customers.
 */
interface Area {
  company: Company
  places: Set<MarketingPlace>
  territories: Set<Territory>
  customers: Customer[]
  /** Narrows what has a line of business: customers, and demos and complaints by their product. */
  hasLob(lob: string): boolean
}

/**
 * Territories are derived from the places, because customers, retailers and fairs carry a
 * territory and not a place. The user narrows the customers as well, through customersOf.
 */
function areaOf(context: Context, scope: Scope): Area {
  const places = placesIn(context, scope)
  const territories = new Set([...places].map(({ territory }) => territory))
  const { company, user } = context
  const hasLob = matcher(scope.LOB)
  const customers = customersOf(company, user).filter(
    ({ territory, lob }) => territories.has(territory) && hasLob(lob),
  )
  return { company, places, territories, customers, hasLob }
}

/**
 * Whatever the test returns is judged by its truth, so a test may hand back an object or
 * undefined: a retailer without a distributor simply does not count.
 */
const countOf = <Item>(items: readonly Item[], counts: (item: Item) => unknown) => items.filter(counts).length

function coverageOf({ company, places, territories, customers }: Area): Coverage {
  const villages = recordsIn(villagesOf(company), places)
  const farmers = recordsIn(farmersOf(company), places)
  const retailers = [...retailersOf(company).values()].filter(({ territory }) => territories.has(territory))
  // Acreage is a map from crop to acres for each season; this adds up the values over the villages
  // in scope.
  const acresIn = (season: Season) =>
    getFixed(
      sumOf(
        villages.flatMap(({ acreage }) => [...acreage[season].values()]),
        Number,
      ),
    )
  // The category must match to the letter. The farmers' total is the length of the list, so one
  // with another category would still be in it.
  const farmersLike = (wanted: string) => countOf(farmers, ({ category }) => category === wanted)
  const [Khariff, Rabi] = [acresIn('Khariff'), acresIn('Rabi')]
  // The total area adds the two season figures after getFixed, so it agrees with the parts shown
  // beside it. Crops go through a set: one grown in both seasons, or in many villages, counts
  // once.
  return {
    BrenvikPotential: {
      Customer: countOf(customers, ({ active }) => active),
      Villages: villages.length,
      Crops: new Set(
        villages.flatMap(({ acreage }) => SEASONS.flatMap((season) => [...acreage[season].keys()])),
      ).size,
    },
    CropArea: { Total: getFixed(Khariff + Rabi), Khariff, Rabi },
    Farmers: {
      Total: farmers.length,
      Advance: farmersLike('Advance'),
      Leader: farmersLike('Leader'),
      Progressive: farmersLike('Progressive'),
    },
    MarketInformation: {
      NewCompProducts: recordsIn(brandsOf(company), places).length,
      NonBrenvikRetailers: countOf(retailers, ({ distributor }) => !distributor),
      BrenvikRetailers: countOf(retailers, ({ distributor }) => distributor),
    },
  }
}

/** Work counts up to today, plans up to the end of this month. */
function periodOf({ company, places, territories, customers, hasLob }: Area, since: Day) {
  // Both ends are included. Days are texts that begin with their month, so plain comparison puts
  // them in order.
  const isDone = ({ day }: { day: Day }) => since <= day && day <= company.today
  // Whole months are compared: with today at 2024-08-15, a plan for 2024-08-31 is in time and one
  // for 2024-09-01 is not.
  const beginsInTime = ({ day }: { day: Day }) => monthOf(day) <= monthOf(company.today)
  const isPlanned = (record: { day: Day }) => since <= record.day && beginsInTime(record)
  // The line of business is applied before the days, since both the demos and their follow-ups are
  // taken from this list.
  const demos = recordsIn(demosOf(company), places).filter(({ product }) => hasLob(product.lob))
  // Customers are compared as objects, and the set holds one once, however many trackers he has in
  // the period.
  const tracked = new Set(
    trackersOf(company)
      .filter(isDone)
      .map(({ customer }) => customer),
  )
  // A follow-up is judged by its own day, so it can count in a month in which its demo does not. A
  // campaign needs only to overlap the period: one from 2024-07-25 to 2024-08-05 belongs to August
  // too. Fairs are matched by territory, and one held in several of them still counts once.
  return {
    // One who is no longer active counts while his stock is tracked, or the share could pass 100 %.
    customers: customers.filter((customer) => customer.active || tracked.has(customer)),
    touched: customers.filter((customer) => tracked.has(customer)),
    complaints: recordsIn(complaintsOf(company), places).filter(
      (complaint) => hasLob(complaint.product.lob) && isDone(complaint),
    ),
    demos: demos.filter(isDone),
    followUps: demos.filter(({ followUp }) => followUp && isDone(followUp)),
    meetings: recordsIn(meetingsOf(company), places).filter(isDone),
    contacts: recordsIn(trackedOf(company), places).filter(
      (work) => work.kind === KINDS.farmerContact && isDone(work),
    ),
    events: recordsIn(eventsOf(company), places).filter(isDone),
    pests: recordsIn(pestReportsOf(company), places).filter(isDone),
    plans: recordsIn(plansOf(company), places).filter(isPlanned),
    campaigns: recordsIn(campaignsOf(company), places).filter(
      (campaign) =>
        outcomeOf(campaign.approval) === 'approved' && since <= campaign.lastDay && beginsInTime(campaign),
    ),
    fairs: scheduledOf(company)
      .values()
      .filter(
        (fair) =>
          fair.kind === KINDS.fair && isPlanned(fair) && fair.territories.some((one) => territories.has(one)),
      ),
  }
}

type Period = ReturnType<typeof periodOf>

/**
 * The area is shared and only the first day differs. With today at 2024-08-15 the month starts at
 * 2024-08-01; both periods end alike, as periodOf takes their end from today.
 */
function inBothPeriods<Figures>(area: Area, count: (period: Period) => Figures): Periods<Figures> {
  const { today } = area.company
  return {
    YtdData: count(periodOf(area, financialYearStart(today))),
    MtdData: count(periodOf(area, `${monthOf(today)}-01`)),
  }
}

/**
 * Without a wanted kind the units of all rows are added, as for campaigns; with one, just the rows
 * of that kind. Kinds are compared as objects, so a row must hold the very object from KINDS.
 */
const unitsOf = (plans: { rows: Planned[] }[], wanted?: Kind) =>
  sumOf(
    plans.flatMap(({ rows }) => rows),
    ({ kind, units }) => (!wanted || kind === wanted ? units : 0),
  )

/** The field work done in a territory while an approved campaign ran there. */
function campaignWorkOf({ campaigns, demos, meetings, contacts, events }: Period) {
  // Campaigns are grouped by place first, as several may run in one place, even at the same time.
  const running = new Map<MarketingPlace, Campaign[]>()
  for (const campaign of campaigns)
    running.set(campaign.place, [...(running.get(campaign.place) ?? []), campaign])
  // One running campaign is enough, so work covered by two counts once. A place without campaigns
  // yields undefined, which countOf takes as no. The lists are already cut to the period: for a
  // campaign from 2024-07-25 to 2024-08-05, a demo on 2024-07-30 is missing from August's figures.
  const during = (work: FieldRecord[]) =>
    countOf(work, ({ place, day }) =>
      running.get(place)?.some((campaign) => campaign.day <= day && day <= campaign.lastDay),
    )
  return {
    Demo: during(demos),
    Meeting: during(meetings),
    'F-Contact': during(contacts),
    Others: during(events),
  }
}

/**
 * Three done of four planned give 75; three done with nothing planned give 100 without a division
 * by the empty plan.
 */
const againstPlan = (Plan: number, Actual: number) => ({
  Plan,
  Actual,
  // What nobody had planned is more than the plan.
  Percentage: Actual && !Plan ? 100 : Math.round(percent(Actual, Plan)),
})

function resultsOf(period: Period): Results {
  const { customers, touched, demos, meetings, contacts, events, pests, complaints } = period
  // Matches the name of the type behind the complaint's nature. The total counts the list itself,
  // so it does not depend on these names.
  const complaintsAbout = (type: string) => countOf(complaints, ({ nature }) => nature.type.name === type)
  // A report counts once, at the level of its worst finding, however many findings it has.
  const pestsAt = (level: string) => countOf(pests, ({ findings }) => worstOf(findings) === level)
  // The campaign's actual figure sums whatever campaignWorkOf returns, so a member added there
  // raises it as well.
  return {
    LiquidityTracker: {
      NoOfCustomer: customers.length,
      Percentage: Math.round(percent(touched.length, customers.length)),
      TouchedBasedCustomer: touched.length,
    },
    AgriExtension: {
      Demo: demos.length,
      Meeting: meetings.length,
      F_Contact: contacts.length,
      Events: events.length,
    },
    Campaign: againstPlan(unitsOf(period.campaigns), sumOf(Object.values(campaignWorkOf(period)), Number)),
    FairEvents: againstPlan(period.fairs.length, events.length),
    PestAttack: {
      Total: pests.length,
      High: pestsAt('High'),
      Medium: pestsAt('Medium'),
      Low: pestsAt('Low'),
    },
    NotifyConcernSummary: {
      Total: complaints.length,
      Branding: complaintsAbout('Branding'),
      Packing: complaintsAbout('Packing'),
      Product: complaintsAbout('Product'),
    },
  }
}

/**
 * Sets the work done up to today against the plans up to the month's end, so early in a month the
 * percentages are naturally low.
 */
function extensionOf({ plans, demos, followUps, meetings, contacts }: Period) {
  // Renames the figures of againstPlan to the capitals of this answer. The kind picks the planned
  // units, while the caller must pass the matching list of work.
  function group(kind: Kind, done: unknown[]) {
    const { Plan, Actual, Percentage } = againstPlan(unitsOf(plans, kind), done.length)
    return { PLAN: Plan, ACTUAL: Actual, PERCENTAGE: Percentage }
  }
  // Splits the meetings by type, because village and spot meetings are planned as separate kinds.
  const meetingsLike = (wanted: string) => meetings.filter(({ type }) => type === wanted)
  return {
    DEMONSTRATION: group(KINDS.demonstration, demos),
    DEMOFEEDBACK: group(KINDS.demoFeedback, followUps),
    VILLAGEMEETING: group(KINDS.villageMeeting, meetingsLike(MEETING_TYPES.village)),
    SPOTMEETING: group(KINDS.spotMeeting, meetingsLike(MEETING_TYPES.spot)),
    FARMERCONTACT: group(KINDS.farmerContact, contacts),
  }
}

export const marketingDashboard: Handlers<MarketingDashboardService> = {
  'MarketingDashboard/GetDashboard': {
    actor: null,
    // The coverage has no period and describes the records as they stand; the two periods are
    // spread in beside it. All three parts use one area.
    answer(scope, context) {
      const area = areaOf(context, scope)
      return ok({ SummaryData: coverageOf(area), ...inBothPeriods(area, resultsOf) })
    },
  },
  'MarketingDashboard/GetAgriExtension': {
    actor: null,
    answer: (scope, context) => ok(inBothPeriods(areaOf(context, scope), extensionOf)),
  },
  'MarketingDashboard/GetCampaign': {
    actor: null,
    answer: (scope, context) => ok(inBothPeriods(areaOf(context, scope), campaignWorkOf)),
  },
}
