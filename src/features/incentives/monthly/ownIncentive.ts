import { useLoader } from '@/core/loader'
import { findAll, ResetIncentiveGoal } from './IncentivePerformanceDao'

/** The user's record of this month. Resetting his goal refreshes it. */
export function useOwnIncentive() {
  const { data, state, load, clear } = useLoader((ask: typeof findAll) => ask())
  return { record: data, state, clear, load: () => load(findAll), resetGoal: () => load(ResetIncentiveGoal) }
}
