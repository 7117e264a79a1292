/** What the service tells, with a plan, of who has saved it. */
export interface PlanSaving {
  /** Names the latest saving. A copy that was changed on a device is sent back with the one that it was made from. */
  Saving_Code?: string
  /**
   * Who has saved the plan since the `Saving_Code` of the request. What the user himself has sent from a device
   * doesn't count.
   */
  Saved_Since?: string
}

/** A changed copy goes back with it: the service refuses to overwrite what somebody has saved since. */
export type MadeFrom = Pick<PlanSaving, 'Saving_Code'>
