import { showAlert } from '@/core/feedback'
import { serviceClient, type Draft } from '@/core/service'
import type { EditedPlan, NewPlan, PlanService } from './contract'

const { read, write, create } = serviceClient<PlanService>()

/** The plans of the date's month. */
export const findAll = async (Territory_Code: string, date: string) =>
  (await read('AgriExtension/SearchPlans', { Territory_Code, Date: date }, { Plans: 'rows' })).Data.Plans

export const getAgriExtensionActivityList = async () =>
  (await read('AgriExtension/GetActivityList', {}, { ActivityList: 'rows' })).Data.ActivityList

export const GetActivityTrackerDetail = async (PLAN_ID: string) =>
  (await read('AgriExtension/GetPlanDetail', { PLAN_ID }, { AgriExtensionPlannerArray: 'rows' })).Data

export const addAgriExtension = (AgriExtensionPlanner: NewPlan, draft: Draft) =>
  create('AgriExtension/AddPlan', { AgriExtensionPlanner }, draft, {
    onRefusal: ({ Code }) => showAlert(Code === 301 ? 'Data Alreday Exist' : 'Problem in Saving data'),
  })

export const UpdateAgriExtension = (plan: EditedPlan) =>
  write('AgriExtension/UpdatePlan', plan, {
    onRefusal: ({ Code }) => showAlert(Code === 301 ? 'data alreday exist' : 'Problem in saving data'),
  })
