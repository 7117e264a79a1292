// What the forms of the field work have in common.
import { notBelow, numbersOnly, together } from '@/ui/fields/numberRule'
import { useOffer } from '@/ui/forms/offer'
import { getActivityTrackerList } from './activities/ActivityTrackerDao'

export const NOT_BELOW_ZERO = together(
  notBelow(0, 'Enter Possitive Value', '0'),
  numbersOnly('Value must be Number', '0'),
)

export const useActivityKinds = () => useOffer(getActivityTrackerList, 'ACTIVITY_ID', 'ACTIVITY_NAME')
