import type { Optional, Read, ServiceReply } from '@/core/service'

export interface ActivityKind {
  ACTIVITY_ID: string
  ACTIVITY_NAME: string
}

export interface TrackedEntries {
  ACTIVITY_ID: string
  ACTIVITY_DATE: string
  Territory_Code: string
  VILLAGE_ID: string
  REMARKS: string
}

export interface TrackedActivity extends Optional<TrackedEntries> {
  TRACKER_ID: string
  ACTIVITY_NAME: string
  VILLAGE_NAME?: string | null
  TERRITORY_NAME?: string | null
  BD_NAME?: string | null
}

export interface ActivityTrackerService {
  'ActivityTracker/GetActivityList': Read<object, { ActivityList: ActivityKind[] }>
  /** An agronomist names himself in `BD_CODE`, everybody else in `Employee_Code`. */
  'ActivityTracker/FilterActivities': Read<
    { Date: string; BD_CODE: string; Employee_Code: string; Role: string },
    { Activities: TrackedActivity[] }
  >
  'ActivityTracker/GetActivityDetails': Read<{ TRACKER_ID: string }, TrackedActivity>
  'ActivityTracker/AddActivity': {
    kind: 'create'
    request: TrackedEntries & { BD_CODE: string }
    reply: ServiceReply<{ TRACKER_ID: string }>
  }
}

/** Its days and times have no leading zeros: 9-4-2024 and 9:5. */
export interface Schedule {
  ActivityId: string
  EventTypeId: string
  FromDate: string
  ToDate: string
  FromTime: string
  ToTime: string
  EventCreatedBy: string
  Blocked_Particpants: string[]
  title: string
  /** Sales territories. */
  Location: string[]
  Allday: string
  Repeat: string
  Reminder: string
  Notify_Particpants: string[]
}

/** Its days and times are ready to be shown. */
export interface ScheduledActivity extends Optional<
  Pick<Schedule, 'FromDate' | 'ToDate' | 'FromTime' | 'ToTime' | 'Allday'>
> {
  Schedule_Id: string
  title: string
  ACTIVITY_NAME: string
  Location_Names: string
  Created_By_Name: string
}

export interface Participant {
  Employee_Code: string
  Employee_Name: string
  Role: string
}

export interface ActivitySchedulerService {
  'ActivityScheduler/GetParticipants': Read<{ Employee_Code: string }, { Participants: Participant[] }>
  /** The earliest first. */
  'ActivityScheduler/GetScheduledActivities': Read<
    { Employee_Code: string },
    { Scheduled: ScheduledActivity[] }
  >
  'ActivityScheduler/AddActivityScheduler': {
    kind: 'create'
    request: { AddActivityScheduler: Schedule }
    reply: ServiceReply<{ Schedule_Id: string } | null>
  }
}
