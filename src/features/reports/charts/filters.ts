import { findAllCustomer2 } from '@/features/customers/CustomerDao'
import type { FilterDescription, FilterField } from '@/filters/description'
import {
  categoryField,
  customerField,
  performanceFields,
  periodFields,
  SALES_LEVELS,
  type SalesLevel,
} from '@/filters/fields'
import type { Choice } from '@/ui/fields/choice'
import { WHOLE_YEAR } from './requests'

type Area = 'lob' | SalesLevel
type Period = 'startDate' | 'endDate'

export const PerformanceFilter: FilterDescription<Area | Period> = () => {
  const { lob, ...locations } = performanceFields()
  return { lob, ...periodFields(WHOLE_YEAR.FromMonth, WHOLE_YEAR.ToMonth), ...locations }
}

export const ProductPerformanceFilter: FilterDescription<Area | Period | 'productCategory'> = () => {
  const { lob, ...others } = PerformanceFilter()
  return { lob, productCategory: categoryField(), ...others }
}

/**
 * The customer for whom the report was opened is offered until the user chooses other places: among these he would
 * stand with nothing overdue.
 */
export function AccountSummaryFilter(
  opened: Choice[],
): Record<Area | 'customer', FilterField<Area | 'customer'>> {
  const customer = customerField(findAllCustomer2)
  return {
    ...performanceFields(),
    customer: {
      ...customer,
      follows: [...SALES_LEVELS],
      async offer(chosen, changed) {
        const listed = await customer.offer(chosen)
        if (changed) return listed
        return [...opened.filter(({ key }) => !listed.some((one) => one.key === key)), ...listed]
      },
    },
  }
}
