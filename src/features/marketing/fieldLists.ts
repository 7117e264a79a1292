// The lists of the field work, as `RecordList` draws them.
import { formatNumber, formatRupees } from '@/core/money'
import { navTo } from '@/core/navigation'
import { inOneLine } from '@/core/text'
import {
  BY_MARKETING_TERRITORY,
  BY_SALES_LEVELS,
  monthPlaceholder,
  trs,
  type ListDescription,
} from '@/records/description'
import { GetActivityTrackerFilterList } from './activities/ActivityTrackerDao'
import type { TrackedActivity } from './activities/contract'
import { goToAddNewActivity } from './activities/tracking'
import type { DemoRow } from './demos/contract'
import * as DemoTrackerDao from './demos/DemoTrackerDao'
import type { EventRow } from './events/contract'
import * as EventDao from './events/EventDao'
import type { MeetingRow } from './meetings/contract'
import * as VillageMeetingDao from './meetings/VillageMeetingDao'
import type { PestRow } from './pests/contract'
import * as PestAttackDao from './pests/PestAttackDao'
import { pestsOf, worstOf } from './pests/rules'
import * as AgriExtensionDao from './plans/AgriExtensionDao'
import type { PlanRow } from './plans/contract'
import { monthName } from './plans/rules'
import * as routes from './routes'

/**
 * Each row shows two lines, as `lineCount` says: date and village, then the places from territory
 * up to state.
 */
export const meetingList: ListDescription<MeetingRow> = {
  ...BY_MARKETING_TERRITORY,
  route: routes.MeetingSummary,
  title: 'Meetings',
  noun: ['meeting', 'meetings'],
  searches: [
    { label: 'Meeting type', members: ['Meeting_Type'] },
    { label: 'Village', members: ['Village_Name'] },
  ],
  read: ({ territories }) => VillageMeetingDao.findAll(territories, 'NA'),
  line: (row) => ({
    title: row.Meeting_Type,
    number: row.Meeting_Id,
    lines: [
      inOneLine(row.Meeting_Date, row.Village_Name),
      trs(row.Territory_Name, row.Region_Name, row.State_Name),
    ],
  }),
  lineCount: 2,
  // The key `Meetingid` is spelled as the route's argument, not as the row's member.
  open: (row) => navTo(routes.MeetingInfo, { Meetingid: row.Meeting_Id }),
  add: { label: 'Add Meeting', open: () => navTo(routes.NewMeeting) },
}

/**
 * The search keeps to the demo's name, while the range of dates is part of the request.
 */
export const demoList: ListDescription<DemoRow> = {
  ...BY_MARKETING_TERRITORY,
  route: routes.DemoTrackerSummary,
  title: 'Demonstrations',
  noun: ['demo', 'demos'],
  searches: [{ label: 'Search by demo name', members: ['DEMO_NAME'], keepsText: true }],
  dates: { kind: 'range', placeholder: monthPlaceholder },
  // This list offers no choice of village, so 'NA' goes in place of `Village_Id`.
  read: ({ territories, from, to }) => DemoTrackerDao.findAll(territories, 'NA', from, to),
  // Without a follow-up the flag itself, false or null, goes to `inOneLine` in place of the text.
  line: (row) => ({
    title: row.DEMO_NAME,
    number: row.DEMO_ID,
    lines: [
      inOneLine(row.DEMO_DATE, row.VILLAGE_NAME, row.ACTUAL_FOLLOWUP_DATE_EXISTS && 'Followed up'),
      trs(row.TERRITORY_NAME, row.REGION_NAME, row.STATE_NAME),
    ],
  }),
  lineCount: 2,
  open: (row) => navTo(routes.DemoTracker, { demoTrackerId: row.DEMO_ID }),
  add: { label: 'Add Demo', open: () => navTo(routes.NewDemoRecord) },
}

/**
 * The only list here without `open`, so it gives no way from a row to a screen of its own.
 */
export const eventList: ListDescription<EventRow> = {
  ...BY_MARKETING_TERRITORY,
  route: routes.EventReportSummary,
  title: 'Event Reports',
  noun: ['event', 'events'],
  searches: [{ label: 'Search by event name', members: ['Event_Name'], keepsText: true }],
  dates: { kind: 'range', forgetsFilter: true },
  read: ({ territories, from, to }) => EventDao.findAll(territories, from, to),
  // The set merges equal dates: a start and end of 5 May give '5 May', while 5 and 7 May give '5
  // May to 7 May'. Visitors and expenditure are texts, so an empty or missing one drops out, but
  // '0' counts as present.
  line: (row) => ({
    title: row.Event_Name,
    number: row.Event_Id,
    lines: [
      inOneLine([...new Set([row.Event_From_Date, row.Event_To_Date])].join(' to '), row.Territory_Name),
      inOneLine(
        row.Count_Farmers_Visited && `${formatNumber(row.Count_Farmers_Visited)} farmers reached`,
        row.Total_Expenditure && `${formatRupees(row.Total_Expenditure)} spent`,
      ),
    ],
  }),
  lineCount: 2,
  add: { label: 'Add Event', open: () => navTo(routes.EventReport) },
}

/**
 * Needs an entry for each seriousness that `worstOf` can return, as the chip takes its tone from
 * here.
 */
const SERIOUSNESS_TONES = { High: 'red', Medium: 'amber', Low: 'green' } as const

/**
 * Filtered by sales levels, unlike the other lists here, so its territories are not the marketing
 * ones.
 */
export const pestList: ListDescription<PestRow> = {
  ...BY_SALES_LEVELS,
  route: routes.PestAttackSummary,
  title: 'Pest Reports',
  noun: ['report', 'reports'],
  searches: [{ label: 'Search by village', id: 'searchVillageBox', members: ['VILLAGE_NAME'] }],
  read: ({ territories }) => PestAttackDao.findAll(territories, 'NA'),
  // Has a body of its own so that the worst seriousness is worked out once and used for the chip's
  // text and its tone. Without one the row has no chip. The pests 'Aphids' and 'Mites' on 'Cotton'
  // read 'Aphids, Mites in Cotton', and a report without pests reads 'Cotton', because empty parts
  // are filtered out before joining.
  line(row) {
    const worst = worstOf(row)
    return {
      title: row.VILLAGE_NAME,
      number: row.PESTINFO_ID,
      lines: [
        [pestsOf(row).join(', '), row.CROP_NAME].filter(Boolean).join(' in '),
        inOneLine(row.REPORT_DATE, row.TERRITORY_NAME),
      ],
      chip: worst && { text: worst, tone: SERIOUSNESS_TONES[worst] },
    }
  },
  lineCount: 2,
  open: (row) => navTo(routes.PestAttackInfo, { pAttackId: row.PESTINFO_ID }),
  add: { label: 'Add Pest Report', open: () => navTo(routes.NewPestAttack) },
}

/**
 * The date is a single month, so `read` takes `from` and has no use for an end.
 */
export const planList: ListDescription<PlanRow> = {
  ...BY_MARKETING_TERRITORY,
  route: routes.AgriExtensionSummary,
  title: 'Agri Extension Plans',
  noun: ['plan', 'plans'],
  searches: [{ label: 'Search by planner', members: ['BD_NAME'] }],
  dates: { kind: 'month', startsEmpty: true, forgetsFilter: true, placeholder: monthPlaceholder },
  read: ({ territories, from }) => AgriExtensionDao.findAll(territories, from),
  // The month is named only if there is one. The units are compared with null, which covers
  // undefined too, so a plan of 0 units still shows its figure and only a missing total leaves the
  // line empty.
  line: (row) => ({
    title: row.BD_NAME,
    number: row.PLAN_ID,
    lines: [
      inOneLine(row.MONTH_YEAR && monthName(row.MONTH_YEAR), row.TERRITORY_NAME),
      row.TOTAL_UNITS == null ? '' : `Units planned: ${formatNumber(row.TOTAL_UNITS)}`,
    ],
  }),
  lineCount: 2,
  open: (row) => navTo(routes.AgriExtensionPlanner, { AgriExtensionId: row.PLAN_ID }),
  add: { label: 'Add Plan', open: () => navTo(routes.NewAgriExtension) },
}

/**
 * Adding goes through `goToAddNewActivity` and not straight to a route as in the other lists.
 */
export const activityList: ListDescription<TrackedActivity> = {
  ...BY_MARKETING_TERRITORY,
  route: routes.ActivitySummary,
  title: 'Activity Tracker',
  noun: ['activity', 'activities'],
  searches: [{ label: 'Search by activity', members: ['ACTIVITY_NAME'] }],
  dates: { kind: 'day', startsEmpty: true, placeholder: monthPlaceholder },
  // The request has no place, so the filter works on the device.
  async read({ territories, selection, from }) {
    // Only the day narrows the request, so rows of every place may come back.
    const rows = await GetActivityTrackerFilterList(from)
    // The territories arrive as one text: 'T1,T2' becomes a set of two codes, which are then
    // compared as exact text.
    const chosen = new Set(territories.split(','))
    // Without a selection the rows pass as they came. With one, a row stays if its territory is
    // chosen or if it has none: for 'T1,T2', a row of T3 goes and a row without a code stays.
    return selection ? rows.filter(({ Territory_Code: code }) => !code || chosen.has(code)) : rows
  },
  // The first line tells when and where, the second who and in which territory.
  line: (row) => ({
    title: row.ACTIVITY_NAME,
    number: row.TRACKER_ID,
    lines: [inOneLine(row.ACTIVITY_DATE, row.VILLAGE_NAME), inOneLine(row.BD_NAME, row.TERRITORY_NAME)],
  }),
  lineCount: 2,
  open: (row) => navTo(routes.Activity, { ActivityId: row.TRACKER_ID }),
  add: { label: 'Add Activity', open: goToAddNewActivity },
}
