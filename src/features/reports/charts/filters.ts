import { findAllCustomer2 } from '@/features/customers/CustomerDao'
import type { FilterDescription } from '@/filters/description'
import {
  categoryField,
  customerField,
  performanceFields,
  periodFields,
  type SalesLevel,
} from '@/filters/fields'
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

export const AccountSummaryFilter: FilterDescription<Area | 'customer'> = () => ({
  ...performanceFields(),
  customer: customerField(findAllCustomer2),
})
