// The sample company's field work since April. The demonstration territory has some of every kind today.
import { MEETING_TYPES } from '@/features/marketing/meetings/rules'
import { SERIOUSNESS } from '@/features/marketing/pests/rules'
import {
  addDays,
  createRandom,
  daysBetween,
  earlierOf,
  employeeByEmail,
  financialYearStart,
  holderOf,
  monthOf,
  monthsToDate,
  type Company,
  type Employee,
  type Random,
} from '../../../company'
import { demoAddress } from '../../../company/employees'
import { personName } from '../../../company/names'
import { playApproval, startApproval } from '../../../server/approvals'
import { featureState } from '../../../server/handler'
import { samplesAmong, villagesOf } from '../records'
import { marketingPlacesOf, type MarketingPlace } from '../scope'
import { KINDS } from './kinds'
import {
  type Campaign,
  type Demo,
  type FieldEvent,
  type FieldRecord,
  type Meeting,
  type PestReport,
  type Plan,
  type Scheduled,
  type Tracked,
} from './records'
import type { Village } from '../countryside'
import { Register } from '../../../server/register'

/**
 * The order is the order of decision, and the length is what the seeding takes as full approval. A
 * role added here must be matched in COURSES, or its campaigns with two approvals no longer count
 * as approved.
 */
export const CAMPAIGN_APPROVERS = ['RSM', 'ZM']

interface Patch {
  place: MarketingPlace
  /** Its agronomist; where there is none, its seller. */
  author: Employee
  /**
   * Only villages of the sample. It may be empty: such a patch gets no village-based records but
   * still has plans, schedules and campaigns.
   */
  villages: Village[]
}

/**
 * Gives one patch for each marketing place, worked out once for a company and shared by all the
 * seeds below, so they agree on who works where.
 */
const patchesOf = featureState((company): Patch[] => {
  const villages = new Map<MarketingPlace, Village[]>()
  // Villages added by users are left out, or sample work would appear in a village that somebody
  // has only just entered.
  for (const village of samplesAmong(company, villagesOf(company).values()))
    villages.set(village.place, [...(villages.get(village.place) ?? []), village])
  const doctor = employeeByEmail(company, demoAddress('BD'))!
  return [...marketingPlacesOf(company).values()].map((place) => ({
    place,
    author: doctor.territories.has(place.territory.id)
      ? doctor
      : holderOf(company, 'TI', place.territory.id)!,
    villages: villages.get(place) ?? [],
  }))
})

/**
 * Tells the demonstration agronomist's patches by their author's role, since the other patches are
 * given to a TI.
 */
const isShowcase = ({ author }: Patch) => author.role === 'BD'

interface Occasion {
  company: Company
  random: Random
  /**
   * What all records have in common. Each maker spreads it into its result, and the register
   * supplies the id.
   */
  head: Omit<FieldRecord, 'id'>
  village: Village
}

/** About `perMonth` records for each marketing territory and month. */
export const seeded = <Kept extends FieldRecord>(
  prefix: string,
  perMonth: number,
  make: (occasion: Occasion) => Omit<Kept, 'id'>,
) =>
  featureState((company) => {
    const register = new Register<Kept>(prefix)
    // Each kind draws from its own random source, so a draw added to one kind shifts the later
    // records of that kind but leaves the others alone.
    const random = createRandom(`field work ${prefix}`)
    const { today } = company
    // Is 0 on the first day of the financial year, which is why the number of days below is span +
    // 1.
    const span = daysBetween(financialYearStart(today), today)
    // Patches without sample villages are passed over, as there would be no village to pick for a
    // record.
    for (const patch of patchesOf(company).filter(({ villages }) => villages.length)) {
      const { place, author, villages } = patch
      // Scales the monthly rate to the days so far, varies it by up to 30 percent, and rounds by
      // chance. With 2.8 a month, 60 days and a factor of 1, it is 5.6: a last draw of 0.5 gives 6
      // records, one of 0.3 gives 5. Rounding down alone would leave rare kinds without records
      // for much of the year.
      const length = Math.floor((perMonth * (span + 1) * random.between(0.7, 1.3)) / 30 + random.next())
      // Counts back from today by at most the span, so no record falls before the financial year
      // or after today. Several may share a day.
      const days = Array.from({ length }, () => addDays(today, -random.int(0, span)))
      // The extra day ensures that the demonstration patches have a record of today even when the
      // random days miss it or there are none.
      for (const day of isShowcase(patch) ? [...days, today] : days)
        register.add(make({ company, random, head: { place, author, day }, village: random.pick(villages) }))
    }
    return register
  })

/**
 * Keeps to the lines of business of the employee, the same limit that a product named in a request
 * must meet.
 */
export const productsFor = (company: Company, { lobs }: Employee) =>
  company.products.filter(({ lob }) => lobs.includes(lob))

/**
 * About one meeting in ten is a farmer day, and the rest are split between village and spot
 * meetings. Farmers are drawn only from the sample ones of the chosen village, which keeps to the
 * rule that submissions are held to.
 */
export const meetingsOf = seeded<Meeting>('MT', 2.8, ({ company, random, head, village }) => ({
  ...head,
  village,
  type: random.chance(0.1)
    ? MEETING_TYPES.farmerDay
    : random.pick([MEETING_TYPES.village, MEETING_TYPES.spot]),
  farmers: random.sample(samplesAmong(company, village.farmers), 3),
  spot: random.pick(['Panchayat Hall', 'School Ground', 'Milk Collection Centre', 'Weekly Market']),
  chair: personName(random, head.place.territory.zone.title),
  organizer: head.author.name,
  speaker: head.author.name,
  objective: `Spray schedule for ${random.pick(company.crops).name}`,
  status: random.pick(['Well attended', 'Good response', 'Follow-up needed']),
  remarks: '',
  photo: '',
  audio: '',
}))

export const demosOf = seeded<Demo>('DM', 1.3, ({ company, random, head, village }) => {
  const product = random.pick(productsFor(company, head.author))
  const reminder = addDays(head.day, random.int(7, 21))
  // Drawn for each demo but kept only if its day has come, and then in about four cases of five.
  // With today 20 June, a reminder of 15 June may have a follow-up, while one of 24 June has none
  // and is still open.
  const followUp = {
    day: reminder,
    FARMERS_PRESENT: String(random.int(4, 25)),
    FOLLOWUP_REMARKS: random.pick(['Clear difference to the untreated plot', 'Farmers asked for the price']),
    FARMER_PHOTO: '',
    AUDIO_CLIP: '',
  }
  return {
    ...head,
    village,
    product,
    name: `${product.name} on ${random.pick(product.crops.length ? product.crops : company.crops).name}`,
    farmers: random.sample(samplesAmong(company, village.farmers), 2),
    time: random.pick(['08:00', '09:30', '16:00']),
    observer: head.author.name,
    remarks: 'Half an acre treated, with a control plot beside it',
    reminder,
    photo: '',
    followUp: reminder <= company.today && random.chance(0.8) ? followUp : undefined,
  }
})

const FAIRS = ['Kisan Mela', 'Agri Expo', 'Harvest Day', 'Crop Show']

/**
 * The last day is cut off at today, so a fair that starts today also ends today and none is
 * reported before it is over. The expenditure comes out in steps of 500.
 */
export const eventsOf = seeded<FieldEvent>('EV', 0.2, ({ company, random, head, village }) => ({
  ...head,
  name: `${village.name} ${random.pick(FAIRS)}`,
  lastDay: earlierOf(addDays(head.day, random.int(0, 2)), company.today),
  farmersReached: random.int(60, 900),
  expenditure: random.int(8, 90) * 500,
  report: { Name_Of_Organizer: head.author.name },
}))

/**
 * Each entry names one pest under one of the three groups. The maker below sets all three to empty
 * first, so the other two stay blank.
 */
const ATTACKS = [
  { INSECTS: 'Whitefly', SYMPTOMS: 'Sticky, yellowing leaves' },
  { INSECTS: 'Stem borer', SYMPTOMS: 'Dead central shoots' },
  { INSECTS: 'Thrips', SYMPTOMS: 'Curled leaves with silver streaks' },
  { DISEASES: 'Leaf blight', SYMPTOMS: 'Brown lesions from the tips' },
  { DISEASES: 'Powdery mildew', SYMPTOMS: 'White coating on the leaves' },
  { WEEDS: 'Nut grass', SYMPTOMS: 'Crop stunted in patches' },
]

export const pestReportsOf = seeded<PestReport>('PA', 0.3, ({ company, random, head, village }) => {
  // Cuts off up to the first two levels once for the whole report, so its three fields are drawn
  // from the same narrowed list. The list must be longer than the cut, or there would be nothing
  // to pick from.
  const levels = SERIOUSNESS.slice(random.int(0, 2))
  return {
    ...head,
    village,
    crop: random.pick(company.crops),
    findings: {
      WEEDS: '',
      INSECTS: '',
      DISEASES: '',
      ...random.pick(ATTACKS),
      FIELD1_SERIOUSNESS: random.pick(levels),
      FIELD2_SERIOUSNESS: random.pick(levels),
      FIELD3_SERIOUSNESS: random.pick(levels),
      FIELD4_SERIOUSNESS: '',
      FIELD5_SERIOUSNESS: '',
    },
    photos: { FIELD_PHOTOS: [], IMAGE1: '', IMAGE2: '' },
  }
})

/**
 * Mostly farmer contacts, at about 85 in 100; the others are retailer visits or van campaigns.
 */
export const trackedOf = seeded<Tracked>('AT', 2.5, ({ random, head, village }) => ({
  ...head,
  village,
  kind: random.chance(0.85) ? KINDS.farmerContact : random.pick([KINDS.retailerVisit, KINDS.vanCampaign]),
  remarks: random.pick(['Advised on the next spray', 'Checked the crop stage', 'Left product leaflets']),
}))

/** The demonstration account still has this month to plan. */
export const plansOf = featureState((company) => {
  const register = new Register<Plan>('AP')
  const random = createRandom('agri extension plans')
  const { demonstration, demoFeedback, villageMeeting, spotMeeting, farmerContact } = KINDS
  // Walks all the patches, even those without villages, because a plan belongs to a place and a
  // month only.
  for (const patch of patchesOf(company))
    for (const month of monthsToDate(company)) {
      // A seeded plan here would make the user's own plan for this month a duplicate, so it could
      // not be added.
      if (isShowcase(patch) && month === monthOf(company.today)) continue
      // The five kinds are all different, which keeps the rule that an activity stands only once
      // in a plan.
      const rows = [demonstration, demoFeedback, villageMeeting, spotMeeting, farmerContact].map((kind) => ({
        kind,
        units: kind === farmerContact ? random.int(2, 3) : random.int(1, 2),
      }))
      register.add({ place: patch.place, author: patch.author, month, day: `${month}-01`, rows })
    }
  return register
})

/** From April to a month ahead. */
export const scheduledOf = featureState((company) => {
  const register = new Register<Scheduled>('AS')
  const random = createRandom('scheduled activities')
  const span = daysBetween(financialYearStart(company.today), company.today)
  for (const patch of patchesOf(company)) {
    const { place, author } = patch
    // About one past activity for every hundred days: none while the span is below 50, and four at
    // a span of 364, as 3.64 is rounded.
    const past = Array.from({ length: Math.round(span / 100) }, () => -random.int(0, span))
    // The demonstration patches have one to come in any case, the others in about one case of
    // four. Offsets are positive here and negative above, so both can be added to today in one
    // loop.
    const coming = isShowcase(patch) || random.chance(0.25) ? [random.int(1, 30)] : []
    for (const day of [...past, ...coming].map((days) => addDays(company.today, days))) {
      // Decides the title, kind and length together: a fair may run on for up to two more days,
      // while a van tour ends on the day it starts.
      const isFair = random.chance(0.75)
      register.add({
        author,
        day,
        lastDay: isFair ? addDays(day, random.int(0, 2)) : day,
        title: `${place.title} ${isFair ? random.pick(FAIRS) : 'Van Tour'}`,
        kind: isFair ? KINDS.fair : KINDS.vanCampaign,
        fromTime: '09:30',
        toTime: '17:00',
        isAllDay: false,
        territories: [place.territory],
        participants: [],
      })
    }
  }
  return register
})

const REJECTION = 'The budget is too high for the season'

/** Approvals given, and the reason of a rejection after them. */
const COURSES: [approvals: number, rejection?: string][] = [[2], [0], [1], [0, REJECTION], [0]]

export const campaignsOf = featureState((company) => {
  const register = new Register<Campaign>('CP')
  const random = createRandom('campaigns')
  const span = daysBetween(financialYearStart(company.today), company.today)
  for (const patch of patchesOf(company)) {
    const { place, author } = patch
    // The demonstration patches get one campaign for each course, so every state can be seen
    // there. The others get one: fully approved in about 70 of 100 cases, otherwise undecided,
    // approved once or rejected.
    const courses = isShowcase(patch) ? COURSES : [COURSES[random.chance(0.7) ? 0 : random.int(1, 3)]!]
    for (const [approvals, rejection] of courses) {
      const isApproved = approvals === CAMPAIGN_APPROVERS.length
      // In the demonstration patches an approved campaign began at most 20 days ago. As it lasts
      // 30 days from its start, it is still running today.
      const age = random.int(0, isShowcase(patch) ? Math.min(span, 20) : span)
      // An approved campaign starts today or earlier, while one that is undecided or rejected
      // still lies 5 to 30 days ahead, so none has begun without its approvals.
      const day = addDays(company.today, isApproved ? -age : random.int(5, 30))
      const crop = random.pick(company.crops)
      const approval = startApproval(company, author, place.territory, CAMPAIGN_APPROVERS)
      // Takes the earlier of the start and today, so that a campaign still to come does not have
      // its decisions placed in the future.
      playApproval(approval, earlierOf(day, company.today), approvals, rejection)
      // The approval is played through before the campaign is added, so the register receives it
      // in its final state.
      register.add({
        place,
        author,
        day,
        approval,
        name: `${crop.name} ${random.pick(['Protection Drive', 'Yield Campaign', 'Awareness Month'])}`,
        lastDay: addDays(day, 30),
        crops: [crop],
        budget: random.int(20, 150) * 1000,
        remarks: '',
        products: random
          .sample(productsFor(company, author), 2)
          .map((product) => ({ product, quantity: random.int(2, 20) * 50 })),
        rows: [KINDS.demonstration, KINDS.villageMeeting, KINDS.farmerContact].map((kind) => ({
          kind,
          units: random.int(2, 4),
        })),
      })
    }
  }
  return register
})
