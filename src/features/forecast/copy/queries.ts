import { sql } from '@/core/localDB'
import type { PlanKey } from '../contract'

export const isCopyOf = ({ Territory_Code, Month, Year }: PlanKey) =>
  sql`Territory_Code = ${Territory_Code} AND Month = ${Month} AND Year = ${Year}`

export const getCopies = (key: PlanKey) => sql`SELECT * FROM ForecastInboundMaster WHERE ${isCopyOf(key)}`

export const getCopiesOfTerritory = (territory: string) =>
  sql`SELECT * FROM ForecastInboundMaster WHERE Territory_Code = ${territory}`
