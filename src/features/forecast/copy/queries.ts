import { isMonth, sql, whatCountsFirst } from '@/core/localDB'
import { SENT } from '@/device/database/schema'
import type { PlanKey } from '../contract'

export const isCopyOf = ({ Territory_Code, Month, Year }: PlanKey) =>
  sql`Territory_Code = ${Territory_Code} AND ${isMonth(sql`Month`, Month)} AND Year = ${Year}`

export const getCopies = (key: PlanKey) => sql`
  SELECT * FROM ForecastInboundMaster WHERE ${isCopyOf(key)}
  ORDER BY ${whatCountsFirst}`

export const getCopiesOfTerritory = (territory: string) =>
  sql`SELECT * FROM ForecastInboundMaster WHERE Territory_Code = ${territory}`

/** Without their records, which are long. */
export const getCurrentCopies = () => sql`
  SELECT Territory_Code, Month, Year, TEMP_REQUEST_CODE, REQUEST_CODE, Overall_Status, Is_Unanswered, Is_Superseded, TOVA_Remarks
  FROM ForecastInboundMaster WHERE Overall_Status <> ${SENT}`
