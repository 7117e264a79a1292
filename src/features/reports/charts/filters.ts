import { findAllCustomer2 } from '@/features/customers/CustomerDao'
import type { FilterDescription, FilterField } from '@/filters/description'
import {
  categoryField,
  customerField,
  performanceFields,
  periodFields,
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

/** The customer for whom the report was opened is offered whatever the territory. */
export function AccountSummaryFilter(
  opened: Choice[],
): Record<Area | 'customer', FilterField<Area | 'customer'>> {
  const customer = customerField(findAllCustomer2)
  return {
    ...performanceFields(),
    customer: {
      ...customer,
      async offer(chosen) {
        const listed = await customer.offer(chosen)
        return [...opened.filter(({ key }) => !listed.some((one) => one.key === key)), ...listed]
      },
    },
  }
}
