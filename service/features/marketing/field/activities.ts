/*
 * Keeps two registers of field activities: the tracker takes what has been done, the scheduler
 * what is to come. Both turn the texts of a form into days, kinds and places, add the result to
 * the company's register and answer with its id. Reading goes the other way, through a row
 * function that turns records back into texts. What a user sees depends on his role, his places
 * and, for scheduled activities, on whether they concern him.
 */
import type {
  ActivitySchedulerService,
  ActivityTrackerService,
  ScheduledActivity,
  TrackedActivity,
} from '@/features/marketing/activities/contract'
import { sortBy } from '@/core/lists'
import { dateText, type Employee } from '../../../company'
import { dayOfText } from '../../../server/dates'
import { forbid, ok, refuse, type Context, type Handlers } from '../../../server/handler'
import { DUPLICATE, filled, isSameName } from '../entries'
import { placesIn } from '../scope'
import { periodOf, reportedFrom } from './entries'
import { ActivityList, kindOf } from './kinds'
import { latestIn, ownRecord, type Scheduled, type Tracked } from './records'
import { scheduledOf, trackedOf } from './seeds'

/**
 * The members of the kind itself go out with the row, so a member added to a kind appears here as
 * well.
 */
const trackedRowOf = ({ id, kind, day, place, village, remarks, author }: Tracked): TrackedActivity => ({
  ...kind,
  TRACKER_ID: id,
  ACTIVITY_DATE: dateText(day),
  Territory_Code: place.id,
  TERRITORY_NAME: place.title,
  VILLAGE_ID: village.id,
  VILLAGE_NAME: village.name,
  REMARKS: remarks,
  BD_NAME: author.name,
})

export const tracker: Handlers<ActivityTrackerService> = {
  'ActivityTracker/GetActivityList': { actor: null, answer: () => ok({ ActivityList }) },

  'ActivityTracker/FilterActivities': {
    actor: null,
    // One may ask for no one but oneself: BD_CODE counts first, Employee_Code when that is empty.
    // The role BD then sees his own work of that day, other roles that of every author in their
    // places.
    answer(request, context) {
      const { user, company } = context
      if ((request.BD_CODE || request.Employee_Code) !== user.code) forbid()
      const wanted = dayOfText(request.Date)
      const found = latestIn(trackedOf(company), placesIn(context, 'NA')).filter(
        ({ day, author }) => day === wanted && (user.role !== 'BD' || author === user),
      )
      return ok({ Activities: found.map(trackedRowOf) })
    },
  },

  'ActivityTracker/GetActivityDetails': {
    actor: null,
    answer: ({ TRACKER_ID }, context) =>
      ok(trackedRowOf(ownRecord(context, trackedOf(context.company), TRACKER_ID))),
  },

  'ActivityTracker/AddActivity': {
    actor: 'BD_CODE',
    created: ({ Data }) => `Activity ${Data.TRACKER_ID}`,
    answer(sent, context) {
      if (context.user.role !== 'BD') forbid()
      // The place, the village and the author come from reportedFrom, which is given the context
      // and the codes sent.
      const { id } = trackedOf(context.company).add({
        ...reportedFrom(context, sent.Territory_Code, sent.VILLAGE_ID),
        kind: kindOf(sent.ACTIVITY_ID),
        day: dayOfText(sent.ACTIVITY_DATE),
        remarks: sent.REMARKS,
      })
      return ok({ TRACKER_ID: id })
    },
  },
}

const scheduledRowOf = (activity: Scheduled): ScheduledActivity => ({
  Schedule_Id: activity.id,
  title: activity.title,
  ACTIVITY_NAME: activity.kind.ACTIVITY_NAME,
  FromDate: dateText(activity.day),
  ToDate: dateText(activity.lastDay),
  FromTime: activity.fromTime,
  ToTime: activity.toTime,
  Allday: activity.isAllDay ? '1' : '0',
  Location_Names: activity.territories.map(({ title }) => title).join(', '),
  Created_By_Name: activity.author.name,
})

/**
 * One of three ties is enough: he created it, his code is among the participants, or it takes
 * place in one of his territories.
 */
const concerns = (user: Employee, { author, participants, territories }: Scheduled) =>
  author === user ||
  participants.includes(user.code) ||
  territories.some(({ id }) => user.territories.has(id))

/** The field staff who work on one of the user's lines in one of his territories. */
const colleaguesOf = ({ company, user }: Context) =>
  company.employees.filter(
    (other) =>
      other !== user &&
      other.active &&
      other.level !== 'All' &&
      other.lobs.some((lob) => user.lobs.includes(lob)) &&
      [...other.territories].some((id) => user.territories.has(id)),
  )

/**
 * Puts a 0 before a digit that stands alone: '7:5' becomes '07:05' and '2024-8-5' becomes
 * '2024-08-05', while longer numbers stay as they are.
 */
const padded = (text = '') => text.replace(/\b\d\b/g, '0$&')

/**
 * Accepts 00:00 to 23:59, so '24:00' and an empty field are refused. The fixed width matters to
 * the callers, who compare and sort times as text: '9:30' would come after '10:00', '09:30' does
 * not.
 */
function timeOf(text: string) {
  const time = padded(text)
  return /^([01]\d|2[0-3]):[0-5]\d$/.test(time) ? time : refuse('Please enter a time.')
}

export const scheduler: Handlers<ActivitySchedulerService> = {
  'ActivityScheduler/GetParticipants': {
    actor: 'Employee_Code',
    answer: (_request, context) =>
      ok({
        Participants: sortBy(colleaguesOf(context), 'name').map(({ code, name, role }) => ({
          Employee_Code: code,
          Employee_Name: name,
          Role: role,
        })),
      }),
  },

  'ActivityScheduler/GetScheduledActivities': {
    actor: 'Employee_Code',
    answer(_request, { company, user }) {
      const found = scheduledOf(company)
        .values()
        .filter((activity) => concerns(user, activity))
      return ok({ Scheduled: sortBy(found, 'day', 'fromTime').map(scheduledRowOf) })
    },
  },

  'ActivityScheduler/AddActivityScheduler': {
    actor: null,
    nested: { AddActivityScheduler: { Blocked_Particpants: [], Location: [], Notify_Particpants: [] } },
    // A duplicate is answered with Data null, and then there is nothing created to name.
    created: ({ Data }) => (Data ? `Activity ${Data.Schedule_Id}` : undefined),
    answer({ AddActivityScheduler: sent }, context) {
      const { user: author, company } = context
      const { Location = [], Blocked_Particpants = [], Notify_Particpants = [] } = sent
      // Every territory must be the author's own. An empty list passes, and such an activity
      // concerns just its author and the participants.
      if (sent.EventCreatedBy !== author.code || !Location.every((id) => author.territories.has(id))) forbid()
      const title = filled(sent.title, 'title')
      const { day, lastDay } = periodOf(padded(sent.FromDate), padded(sent.ToDate))
      const [fromTime, toTime] = [timeOf(sent.FromTime), timeOf(sent.ToTime)]
      // Times are compared only within one day: 22:00 to 06:00 is fine if it ends on a later day.
      // Equal times are allowed.
      if (day === lastDay && toTime < fromTime) refuse('It cannot end before it starts.')

      const register = scheduledOf(company)
      // The same author, first day, start and title make a duplicate; a different end, kind or
      // territory does not make it a new activity.
      const isSame = (other: Scheduled) =>
        other.author === author &&
        other.day === day &&
        other.fromTime === fromTime &&
        isSameName(other.title, title)
      if (register.values().some(isSame)) return DUPLICATE

      // Both lists are treated alike. The participants are then picked from the colleagues, so a
      // code from elsewhere is dropped silently and one on both lists is taken once.
      const invited = [...Blocked_Particpants, ...Notify_Particpants]
      // The territories need no test for undefined, since their ids were matched with the author's
      // own above.
      const { id } = register.add({
        author,
        title,
        day,
        lastDay,
        fromTime,
        toTime,
        kind: kindOf(sent.ActivityId),
        isAllDay: sent.Allday === '1',
        territories: Location.map((id) => company.territories.get(id)!),
        participants: colleaguesOf(context).flatMap(({ code }) => (invited.includes(code) ? code : [])),
        options: { EventTypeId: sent.EventTypeId, Repeat: sent.Repeat, Reminder: sent.Reminder },
      })
      return ok({ Schedule_Id: id })
    },
  },
}
