/*
 * Finds, shows and records demos, and adds the follow-up that a demo may get later. The follow-up
 * is no record of its own but a member of its demo, so it is reached through the demo's id and
 * with the same check on whose demo it is. Whether that member is set decides what the list and
 * the detail say about it.
 */
import type { DemoRow, DemoService } from '@/features/marketing/demos/contract'
import { dateText, matcher } from '../../../company'
import { dayOfText } from '../../../server/dates'
import { ok, refuse, type Handlers } from '../../../server/handler'
import { amount, filled } from '../entries'
import { placesIn } from '../scope'
import { farmersNamed, periodOf, productNamed, reportedFrom } from './entries'
import { latestIn, ownRecord, type Demo } from './records'
import { demosOf } from './seeds'

const rowOf = ({ id, name, day, village, place, followUp }: Demo) =>
  ({
    DEMO_ID: id,
    DEMO_NAME: name,
    DEMO_DATE: dateText(day),
    VILLAGE_NAME: village.name,
    TERRITORY_NAME: place.title,
    REGION_NAME: place.territory.region.title,
    STATE_NAME: place.territory.state.title,
    ACTUAL_FOLLOWUP_DATE_EXISTS: !!followUp,
  }) satisfies DemoRow

/**
 * Stands in for a missing follow-up. Its members must be those that a stored one has, so that the
 * detail has the same fields either way.
 */
const NO_FOLLOW_UP = { day: '', FARMERS_PRESENT: '', FOLLOWUP_REMARKS: '', FARMER_PHOTO: '', AUDIO_CLIP: '' }

export const demos: Handlers<DemoService> = {
  'DemoTracker/SearchDemoTracker': {
    actor: null,
    answer({ Territory_Code, Village_Id, FromDate, ToDate }, context) {
      const { day: first, lastDay } = periodOf(FromDate, ToDate)
      const isWanted = matcher(Village_Id)
      // The first and the last day of the period both count.
      const found = latestIn(demosOf(context.company), placesIn(context, Territory_Code)).filter(
        ({ day, village }) => first <= day && day <= lastDay && isWanted(village.id),
      )
      return ok({ DemoTrackerAllSearchResult: found.map(rowOf) })
    },
  },

  'DemoTracker/GetDemoDetails': {
    actor: null,
    answer({ DEMO_ID }, context) {
      const demo = ownRecord(context, demosOf(context.company), DEMO_ID)
      // The day is taken out of the follow-up because it goes out under another name and as
      // formatted text; the rest is spread as it is.
      const { day, ...followUp } = demo.followUp ?? NO_FOLLOW_UP
      return ok({
        ...rowOf(demo),
        ...followUp,
        ACTUAL_FOLLOWUP_DATE: day && dateText(day),
        DEMO_TIME: demo.time,
        DEMO_OBSERVED_BY: demo.observer,
        DEMO_REMARKS: demo.remarks,
        DEMO_PHOTO: demo.photo,
        REMINDER_FOLLOWUP_DATE: demo.reminder ? dateText(demo.reminder) : '',
        DemoTrackerFarmerDetails: demo.farmers.map(({ name }) => ({ FARMER_NAME: name })),
        DemoTrackerProductDetails: [{ Product_Name: demo.product.name }],
      })
    },
  },

  'DemoTracker/AddNewDemo': {
    actor: null,
    nested: { DemoTracker: {}, document: {} },
    created: ({ Data }) => `Demo ${Data.DEMO_ID}`,
    answer({ DemoTracker: sent }, context) {
      // Kept in a variable because the farmers are looked up in this very village.
      const from = reportedFrom(context, sent.Territory_Code, sent.VILLAGE_ID)
      const { id } = demosOf(context.company).add({
        ...from,
        name: filled(sent.DEMO_NAME, 'name'),
        day: dayOfText(sent.DEMO_DATE),
        farmers: farmersNamed(from.village, sent.DEMOTRACKER_FARMER_IDS),
        product: productNamed(context, sent.DEMOTRACKER_PRODUCTS),
        time: sent.DEMO_TIME,
        observer: sent.DEMO_OBSERVED_BY,
        remarks: sent.DEMO_REMARKS,
        reminder: sent.REMINDER_FOLLOWUP_DATE ? dayOfText(sent.REMINDER_FOLLOWUP_DATE) : undefined,
        photo: sent.DEMO_PHOTO,
      })
      return ok({ DEMO_ID: id })
    },
  },

  'DemoTracker/AddFollowUp': {
    actor: null,
    created: ({ Data }) => `The follow-up of demo ${Data.DEMO_ID}`,
    answer({ DEMO_ID, ACTUAL_FOLLOWUP_DATE, FOLLOWUP_REMARKS, FARMER_PHOTO, AUDIO_CLIP, ...sent }, context) {
      const demo = ownRecord(context, demosOf(context.company), DEMO_ID)
      // A demo gets one follow-up, and a second one does not replace it.
      if (demo.followUp) refuse('This demo has its follow-up already.')
      const day = dayOfText(ACTUAL_FOLLOWUP_DATE)
      // The same day is allowed.
      if (day < demo.day) refuse('A follow-up cannot come before its demo.')
      // The number is checked and written anew: ' 12 ' is stored as '12' and an empty field as
      // '0'.
      const FARMERS_PRESENT = String(amount(sent.FARMERS_PRESENT, 'number of farmers'))
      // Set last, after the checks. From here on the demo shows as followed up, and the dashboard
      // counts it by the follow-up's day.
      demo.followUp = { day, FARMERS_PRESENT, FOLLOWUP_REMARKS, FARMER_PHOTO, AUDIO_CLIP }
      return ok({ DEMO_ID })
    },
  },
}
