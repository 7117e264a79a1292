import { sql } from '@/core/localDB'
import { SENT } from '@/device/database/schema'

export const isOfTerritory = (territory: string) => sql`Territory_Code = ${territory}`

export const getFirstCopy = (territory: string) =>
  sql`SELECT * FROM FirstForecastCopy WHERE ${isOfTerritory(territory)}`

export const getFirstPlans = () => sql`SELECT PlannedMaterial FROM FirstForecastCopy ORDER BY Territory_Code`

const isUnsent = sql`Overall_Status <> ${SENT}`

export const isUnsentOf = (territory: string) => sql`${isOfTerritory(territory)} AND ${isUnsent}`

export const getUnsentChanges = (territory: string) =>
  sql`SELECT * FROM ForecastOutboundMaster WHERE ${isUnsentOf(territory)} ORDER BY TEMP_REQUEST_CODE`

export const getUnsentPlans = () => sql`
  SELECT Territory_Code, Planned_Material ->> 'Month' AS Month, Planned_Material ->> 'Year' AS Year,
    TEMP_REQUEST_CODE, REQUEST_CODE, Overall_Status, Is_Unanswered, Is_Superseded, TOVA_Remarks
  FROM ForecastOutboundMaster WHERE ${isUnsent} ORDER BY TEMP_REQUEST_CODE DESC`
