/*
 * Holds the fixed list of activities and finds one by its id, refusing an id that is not in it.
 * Other code keeps these very objects in its records, so kinds can be compared by identity.
 */
import { refuse } from '../../../server/handler'

/** The kinds of activity that are planned, scheduled and tracked. */
export const KINDS = {
  demonstration: { ACTIVITY_ID: '1', ACTIVITY_NAME: 'Demonstration' },
  demoFeedback: { ACTIVITY_ID: '2', ACTIVITY_NAME: 'Demo Feedback' },
  villageMeeting: { ACTIVITY_ID: '3', ACTIVITY_NAME: 'Village Meeting' },
  spotMeeting: { ACTIVITY_ID: '4', ACTIVITY_NAME: 'Spot Meeting' },
  farmerContact: { ACTIVITY_ID: '5', ACTIVITY_NAME: 'Farmer Contact' },
  farmerDay: { ACTIVITY_ID: '6', ACTIVITY_NAME: 'Farmer Day' },
  fair: { ACTIVITY_ID: '7', ACTIVITY_NAME: 'Fair / Event' },
  vanCampaign: { ACTIVITY_ID: '8', ACTIVITY_NAME: 'Van Campaign' },
  retailerVisit: { ACTIVITY_ID: '9', ACTIVITY_NAME: 'Retailer Visit' },
} as const

export type Kind = (typeof KINDS)[keyof typeof KINDS]

export const ActivityList: Kind[] = Object.values(KINDS)

/**
 * Returns the object in KINDS and not a copy. The check for repeated activities in a plan counts
 * distinct objects and would miss repeats if this made new ones.
 */
export const kindOf = (id: string) =>
  ActivityList.find(({ ACTIVITY_ID }) => ACTIVITY_ID === id) ?? refuse('Please choose an activity.')
