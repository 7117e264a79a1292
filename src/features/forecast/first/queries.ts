import { sql } from '@/core/localDB'
import { SENT } from '@/device/database/schema'

export const isOfTerritory = (territory: string) => sql`Territory_Code = ${territory}`

export const getFirstCopy = (territory: string) =>
  sql`SELECT * FROM FirstForecastCopy WHERE ${isOfTerritory(territory)}`

export const getFirstPlans = () => sql`SELECT PlannedMaterial FROM FirstForecastCopy ORDER BY Territory_Code`

export const getUnsentChanges = (territory: string) =>
  sql`SELECT * FROM ForecastOutboundMaster WHERE ${isOfTerritory(territory)} AND Overall_Status <> ${SENT}`
