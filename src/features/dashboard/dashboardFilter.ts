import { performanceFields, type SalesLevel } from '@/filters/fields'
import { useFilter } from '@/filters/useFilter'

export const useDashboardFilter = () => useFilter<'lob' | SalesLevel>(performanceFields)
