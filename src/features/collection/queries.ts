import { isMonth, sql } from '@/core/localDB'
import { DOWNLOADED, SENT } from '@/device/database/schema'

export const isPlanOf = (territory: string, monthYear: string) =>
  sql`Territory_Code = ${territory} AND ${isMonth(sql`Month_Year`, monthYear)}`

// A row that was sent is out of date: only the service knows what was decided on it.
export const getUnsentPlans = () => sql`SELECT * FROM CollectionMaster WHERE Overall_Status <> ${SENT}`

/** Earlier builds kept one for each spelling of the month. The newest with changes comes first: it is what goes out. */
export const getUnsentPlan = (territory: string, monthYear: string) => sql`
  ${getUnsentPlans()} AND ${isPlanOf(territory, monthYear)}
  ORDER BY Overall_Status = ${DOWNLOADED}, TEMP_REQUEST_CODE DESC`
