import { showAlert } from '@/core/feedback'
import { errorMessage, serviceClient, type Draft } from '@/core/service'
import { userData } from '@/core/user'
import type { ActivitySchedulerService, Schedule } from './contract'

const { read, create } = serviceClient<ActivitySchedulerService>()

const asUser = () => ({ Employee_Code: userData.value.Employee_Code })

export const getActivityParticipants = async () =>
  (await read('ActivityScheduler/GetParticipants', asUser(), { Participants: 'rows' })).Data.Participants

export const getScheduledActivities = async () =>
  (await read('ActivityScheduler/GetScheduledActivities', asUser(), { Scheduled: 'rows' })).Data.Scheduled

export const createNewActivity = (AddActivityScheduler: Schedule, draft: Draft) =>
  create('ActivityScheduler/AddActivityScheduler', { AddActivityScheduler }, draft, {
    onRefusal: ({ Code, Data }) =>
      Code === 301 ? showAlert('Activity is Already Axist') : errorMessage(Code, Data),
  })
