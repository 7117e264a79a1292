import type { NumberRule } from '@/ui/fields/numberRule'

export const PLANNED_FIGURE: NumberRule = {
  least: { value: 0, message: 'Enter Possitive Value', fallback: '0' },
  notANumber: { message: 'Value must be Number', fallback: '0' },
  tellsBoth: true,
}
