import { isMonth, sql, whatCountsFirst } from '@/core/localDB'
import { SENT } from '@/device/database/schema'

export const isPlanOf = (territory: string, monthYear: string) =>
  sql`Territory_Code = ${territory} AND ${isMonth(sql`Month_Year`, monthYear)}`

// A row that was sent is out of date: only the service knows what was decided on it.
export const getUnsentPlans = () => sql`SELECT * FROM CollectionMaster WHERE Overall_Status <> ${SENT}`

export const getUnsentPlan = (territory: string, monthYear: string) => sql`
  ${getUnsentPlans()} AND ${isPlanOf(territory, monthYear)}
  ORDER BY ${whatCountsFirst}`
