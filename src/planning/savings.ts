/** What the service tells, with a plan, of who has saved it. */
export interface PlanSaving {
  /** Names the latest saving. Whoever sends the whole plan back names the one that he had before him. */
  Saving_Code?: string | null
  /**
   * Who has saved the plan since the `Saving_Code` of the request. What the user himself has sent from a device
   * doesn't count.
   */
  Saved_Since?: string | null
}

/** What takes a plan's place goes out with it: the service refuses to overwrite what somebody has saved since. */
export type MadeFrom = Pick<PlanSaving, 'Saving_Code'>
