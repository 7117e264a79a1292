import { serviceClient, type Draft } from '@/core/service'
import { userData } from '@/core/user'
import type { ActivityTrackerService, TrackedEntries } from './contract'

const { read, create } = serviceClient<ActivityTrackerService>()

/** The kinds of activity. */
export const getActivityTrackerList = async () =>
  (await read('ActivityTracker/GetActivityList', {}, { ActivityList: 'rows' })).Data.ActivityList

export async function GetActivityTrackerFilterList(date: string) {
  const { Employee_Code: code, Role } = userData.value
  const codes = Role === 'BD' ? { BD_CODE: code, Employee_Code: '' } : { BD_CODE: '', Employee_Code: code }
  const request = { Date: date, ...codes, Role }
  return (await read('ActivityTracker/FilterActivities', request, { Activities: 'rows' })).Data.Activities
}

export const GetActivityTrackerDetails = async (TRACKER_ID: string) =>
  (await read('ActivityTracker/GetActivityDetails', { TRACKER_ID }, {})).Data

export const addActivity = (entries: TrackedEntries, draft: Draft) =>
  create('ActivityTracker/AddActivity', { ...entries, BD_CODE: userData.value.Employee_Code }, draft)
