import { sql, type Statement } from '@/core/localDB'
import { SENT } from '@/device/database/schema'
import { narrowing } from './keys'

/** The targets hold a territory's code without its leading zeros. */
const isOfTerritories = (codes: string) =>
  sql`Territory_Code IN (${codes.split(',').map((code) => (/^\d+$/.test(code) ? Number(code) : code))})`

/** Between commas. One before a blank is part of a name, and marked: "Field Day" isn't among "Field Day, Rabi". */
const listed = (names: Statement) => sql`',' || replace(${names}, ', ', char(31)) || ','`

/**
 * Initiatives, crops and products go by their names, and a name may hold a comma: "2,4-D Amine 58 SL". So the list isn't
 * divided: each name is looked for in it.
 */
const isNamed = (column: Statement, names: string, list = sql`${names}`) =>
  names === 'NA' ? sql`TRUE` : sql`instr(${listed(list)}, ${listed(column)})`

const isTargetOf = (territories: string, initiatives: string) => sql`
  ${territories === 'NA' ? sql`TRUE` : isOfTerritories(territories)}
  AND ${isNamed(sql`Initiative_Name`, initiatives)}`

export const GetInitiativeList = (territories: string) => sql`
  SELECT DISTINCT Initiative_Name FROM PADTargetMaster WHERE ${isOfTerritories(territories)} ORDER BY 1`

/** A target without a crop holds for each crop of its product. */
export const GetProductListByTerritoryInitiativeCrop = (
  territories: string,
  initiatives: string,
  crops: string,
) => sql`
  SELECT DISTINCT Target.Product AS Product_Code, Target.Product AS Product_Name
  FROM PADTargetMaster AS Target
  LEFT JOIN CropProductMaster AS Use ON Target.Crop = '' AND upper(Use.Product) = upper(Target.Product)
  WHERE ${isTargetOf(territories, initiatives)}
    AND ${isNamed(sql`coalesce(Use.CROP_NAME, Target.Crop)`, narrowing(crops))}
  ORDER BY 1`

export function GetCropListByTerritoryInitiativeProduct(
  territories: string,
  initiatives: string,
  products: string,
) {
  const isOfProducts = isNamed(sql`upper(Product)`, narrowing(products), sql`upper(${products})`)
  return sql`
    WITH Target AS (
      SELECT Crop FROM PADTargetMaster WHERE ${isTargetOf(territories, initiatives)} AND ${isOfProducts})
    SELECT Crop AS CROP_ID, Crop AS CROP_NAME FROM Target WHERE Crop <> ''
    UNION
    SELECT CROP_NAME, CROP_NAME FROM CropProductMaster
    WHERE ${isOfProducts} AND EXISTS (SELECT 1 FROM Target WHERE Crop = '')
    ORDER BY 1`
}

export const GetTerritoryByInitiativeRegion = (region: string, initiative: string) => sql`
  SELECT DISTINCT T_Id AS Territory_Code FROM LocationMaster
  WHERE R_Id = ${region}
    AND CAST(T_Id AS INTEGER) IN (SELECT Territory_Code FROM PADTargetMaster WHERE Initiative_Name = ${initiative})`

/** No row where the service sends no period with its targets. */
export const GetPeriod = (territory: string, initiative: string) => sql`
  SELECT Start_Period, End_Period FROM PADTargetMaster
  WHERE ${isOfTerritories(territory)} AND Initiative_Name = ${initiative} AND Start_Period <> '' AND End_Period <> ''
  LIMIT 1`

export const GetInitiativeByTempRequestCode = (code: string) => sql`
  SELECT Territory_Code, Territory_Name, Initiative_Name FROM PADOutboundMaster WHERE TEMP_REQUEST_CODE = ${code}`

export const GetOutboundRecord = (code: string) =>
  sql`SELECT * FROM PADOutboundMaster WHERE TEMP_REQUEST_CODE = ${code}`

/** A row that has been sent stays until the daily run, and must not lock its record meanwhile. */
export const GetOutboundInitiativeByRequestCode = (code: string) => sql`
  SELECT TEMP_REQUEST_CODE FROM PADOutboundMaster WHERE REQUEST_CODE = ${code} AND Overall_Status <> ${SENT}`
