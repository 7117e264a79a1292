/*
 * Declares the pages of the marketing section, each as a constant that other modules hand to
 * `navTo` instead of writing out a path. A route pairs a name with a path and a function that
 * imports the page's component, so loading this module doesn't load the pages themselves. Segments
 * that begin with a colon are parameters, and callers must pass them under exactly that spelling.
 * Forms for new records have paths of their own, such as /Marketing/NewVillage beside
 * /Marketing/Villages/:villageid, so "NewVillage" can't be mistaken for an id.
 */
import { defineRoute } from '@/core/route'

export const MarketingDashboard = defineRoute(
  'MarketingDashboard',
  '/Marketing/Dashboard',
  () => import('./dashboard/MarketingDashboard.vue'),
)
/** `tile` is the pressed tile's name, such as "MTD-campaign". */
export const AgriExtensionDrilldown = defineRoute(
  'AgriExtensionDrilldown',
  '/Marketing/Dashboard/AgriExtension/:tile?',
  () => import('./dashboard/AgriExtensionDrilldown.vue'),
)
/**
 * The question mark makes `tile` optional, so the drilldown can also be reached without a pressed
 * tile.
 */
export const CampaignDrilldown = defineRoute(
  'CampaignDrilldown',
  '/Marketing/Dashboard/Campaign/:tile?',
  () => import('./dashboard/CampaignDrilldown.vue'),
)

export const NewCropDetails = defineRoute(
  'NewCropDetails',
  '/Marketing/NewCrop',
  () => import('./crops/NewCropDetails.vue'),
)

/**
 * Adding and updating a village share this loader, so a change to the form's component affects
 * both `VillageDetails` and `UpdateVillageDetails`. Only the second has an id in its path.
 */
const villageForm = () => import('./villages/VillageForm.vue')
export const VillageSummary = defineRoute(
  'VillageSummary',
  '/Marketing/Villages',
  () => import('./villages/VillageSummary.vue'),
)
/**
 * The village list passes `villageid` in this spelling; renaming the parameter means changing that
 * call too.
 */
export const VillageProfile = defineRoute(
  'VillageProfile',
  '/Marketing/Villages/:villageid',
  () => import('./villages/VillageProfile.vue'),
)
/**
 * Despite its name this is the form for a new village, which the add buttons of the village and
 * territory lists open. A stored village is shown by `VillageProfile`.
 */
export const VillageDetails = defineRoute('VillageDetails', '/Marketing/NewVillage', villageForm)
export const UpdateVillageDetails = defineRoute(
  'UpdateVillageDetails',
  '/Marketing/UpdateVillage/:villageid',
  villageForm,
)

/**
 * Shared by `NewFarmer` and `UpdateFarmer`, of which only the latter carries an id.
 */
const farmerForm = () => import('./farmers/FarmerForm.vue')
export const NewFarmerSummary = defineRoute(
  'NewFarmerSummary',
  '/Marketing/Farmers',
  () => import('./farmers/NewFarmerSummary.vue'),
)
/**
 * Opens a farmer that is already stored, with his Farmer_Id as `newfarmerid`; the form for adding
 * one is `NewFarmer`.
 */
export const NewFarmerDetails = defineRoute(
  'NewFarmerDetails',
  '/Marketing/Farmers/:newfarmerid',
  () => import('./farmers/NewFarmerDetails.vue'),
)
export const NewFarmer = defineRoute('NewFarmer', '/Marketing/NewFarmer', farmerForm)
export const UpdateFarmer = defineRoute('UpdateFarmer', '/Marketing/UpdateFarmer/:newfarmerid', farmerForm)

export const TerritorySummary = defineRoute(
  'TerritorySummary',
  '/Marketing/Territories',
  () => import('./territories/TerritorySummary.vue'),
)
/**
 * `territoryId` has a capital I, unlike `villageid`, and the territory list passes it that way.
 */
export const TerritoryProfile = defineRoute(
  'TerritoryProfile',
  '/Marketing/Territories/:territoryId',
  () => import('./territories/TerritoryProfile.vue'),
)

export const MeetingSummary = defineRoute(
  'MeetingSummary',
  '/Marketing/Meetings',
  () => import('./meetings/MeetingSummary.vue'),
)
export const MeetingInfo = defineRoute(
  'MeetingInfo',
  '/Marketing/Meetings/:Meetingid',
  () => import('./meetings/MeetingInfo.vue'),
)
export const NewMeeting = defineRoute(
  'NewMeeting',
  '/Marketing/NewMeeting',
  () => import('./meetings/NewMeeting.vue'),
)

export const DemoTrackerSummary = defineRoute(
  'DemoTrackerSummary',
  '/Marketing/Demos',
  () => import('./demos/DemoTrackerSummary.vue'),
)
export const DemoTracker = defineRoute(
  'DemoTracker',
  '/Marketing/Demos/:demoTrackerId',
  () => import('./demos/DemoTracker.vue'),
)
export const NewDemoRecord = defineRoute(
  'NewDemoRecord',
  '/Marketing/NewDemo',
  () => import('./demos/NewDemoRecord.vue'),
)
/** `FollowUpdate` is the demo's date. */
export const FollowUpRecord = defineRoute(
  'FollowUpRecord',
  '/Marketing/FollowUp/:FollowUpRecordId/:FollowUpdate',
  () => import('./demos/FollowUpRecord.vue'),
)

export const EventReportSummary = defineRoute(
  'EventReportSummary',
  '/Marketing/Events',
  () => import('./events/EventReportSummary.vue'),
)
/**
 * Takes no id, as its path is the one for a new event.
 */
export const EventReport = defineRoute(
  'EventReport',
  '/Marketing/NewEvent',
  () => import('./events/EventReport.vue'),
)

export const PestAttackSummary = defineRoute(
  'PestAttackSummary',
  '/Marketing/PestReports',
  () => import('./pests/PestAttackSummary.vue'),
)
export const PestAttackInfo = defineRoute(
  'PestAttackInfo',
  '/Marketing/PestReports/:pAttackId',
  () => import('./pests/PestAttackInfo.vue'),
)
export const NewPestAttack = defineRoute(
  'NewPestAttack',
  '/Marketing/NewPestReport',
  () => import('./pests/NewPestAttack.vue'),
)

/**
 * Serves `AgriExtensionPlanner`, which has a plan's id in its path, and `NewAgriExtension`, which
 * has none.
 */
const planForm = () => import('./plans/PlanForm.vue')
export const AgriExtensionSummary = defineRoute(
  'AgriExtensionSummary',
  '/Marketing/Plans',
  () => import('./plans/AgriExtensionSummary.vue'),
)
export const AgriExtensionPlanner = defineRoute(
  'AgriExtensionPlanner',
  '/Marketing/Plans/:AgriExtensionId',
  planForm,
)
export const NewAgriExtension = defineRoute('NewAgriExtension', '/Marketing/NewPlan', planForm)

export const ActivitySummary = defineRoute(
  'ActivitySummary',
  '/Marketing/Activities',
  () => import('./activities/ActivitySummary.vue'),
)
export const Activity = defineRoute(
  'Activity',
  '/Marketing/Activities/:ActivityId',
  () => import('./activities/ActivityDetail.vue'),
)
/**
 * The only route here with a fourth argument: a test on the `Role` it is given, true for 'BD' and
 * false for every other role.
 */
export const NewActivityTracker = defineRoute(
  'NewActivityTracker',
  '/Marketing/NewActivity',
  () => import('./activities/NewActivityTracker.vue'),
  ({ Role }) => Role === 'BD',
)

export const ActivitySchedulerSummary = defineRoute(
  'ActivitySchedulerSummary',
  '/Marketing/Schedule',
  () => import('./activities/ActivitySchedulerSummary.vue'),
)
export const CentralActivityCreate = defineRoute(
  'CentralActivityCreate',
  '/Marketing/NewSchedule',
  () => import('./activities/CentralActivityCreate.vue'),
)
export const ActivityScheduleCreate = defineRoute(
  'ActivityScheduleCreate',
  '/Marketing/SampleSchedule',
  () => import('./activities/ActivityScheduleCreate.vue'),
)

export const CampaignSummary = defineRoute(
  'CampaignSummary',
  '/Marketing/Campaigns',
  () => import('./campaigns/CampaignSummary.vue'),
)
/**
 * Both parameters are required, so a caller needs `fType` as well as the campaign's id.
 */
export const Campaign = defineRoute(
  'Campaign',
  '/Marketing/Campaigns/:fType/:CAMPAIGN_ID',
  () => import('./campaigns/CampaignRequest.vue'),
)
export const CampaignPlanning = defineRoute(
  'CampaignPlanning',
  '/Marketing/NewCampaign',
  () => import('./campaigns/CampaignPlanning.vue'),
)
