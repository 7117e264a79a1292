// What the forms of the field work have in common.
import type { NumberRule } from '@/ui/fields/numberRule'
import { useOffer } from '@/ui/forms/offer'
import { getActivityTrackerList } from './activities/ActivityTrackerDao'

export const NOT_BELOW_ZERO: NumberRule = {
  least: { value: 0, message: 'Enter Possitive Value', fallback: '0' },
  notANumber: { message: 'Value must be Number', fallback: '0' },
  tellsBoth: true,
}

export const useActivityKinds = () => useOffer(getActivityTrackerList, 'ACTIVITY_ID', 'ACTIVITY_NAME')
