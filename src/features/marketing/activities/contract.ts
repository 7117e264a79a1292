import type { ServiceReply } from '@/core/service'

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

export interface TrackedActivity extends Partial<TrackedEntries> {
  TRACKER_ID: string
  ACTIVITY_NAME: string
  VILLAGE_NAME?: string
  TERRITORY_NAME?: string
  BD_NAME?: string
}

export interface ActivityTrackerService {
  'ActivityTracker/GetActivityList': {
    kind: 'read'
    request: Record<never, never>
    reply: ServiceReply<{ ActivityList: ActivityKind[] }>
  }
  'ActivityTracker/FilterActivities': {
    kind: 'read'
    /** An agronomist names himself in `BD_CODE`, everybody else in `Employee_Code`. */
    request: { Date: string; BD_CODE: string; Employee_Code: string; Role: string }
    reply: ServiceReply<{ Activities: TrackedActivity[] }>
  }
  'ActivityTracker/GetActivityDetails': {
    kind: 'read'
    request: { TRACKER_ID: string }
    reply: ServiceReply<TrackedActivity>
  }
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
export interface ScheduledActivity extends Pick<
  Schedule,
  'title' | 'FromDate' | 'ToDate' | 'FromTime' | 'ToTime' | 'Allday'
> {
  Schedule_Id: string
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
  'ActivityScheduler/GetParticipants': {
    kind: 'read'
    request: { Employee_Code: string }
    reply: ServiceReply<{ Participants: Participant[] }>
  }
  'ActivityScheduler/GetScheduledActivities': {
    kind: 'read'
    request: { Employee_Code: string }
    /** The earliest first. */
    reply: ServiceReply<{ Scheduled: ScheduledActivity[] }>
  }
  'ActivityScheduler/AddActivityScheduler': {
    kind: 'create'
    request: { AddActivityScheduler: Schedule }
    reply: ServiceReply<{ Schedule_Id: string } | null>
  }
}
