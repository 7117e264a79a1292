// Made from the rows that a device downloads, so that both ends offer the same keys.
import type { PadCrop, PadProduct, TargetScope } from '@/features/pad/contract'
import { narrowing } from '@/features/pad/keys'
import { matcher, territoriesOf } from '../../company'
import type { Asker } from '../../server/handler'
import { cropProductRows, padTargetRows } from '../sync/masterRows'

const distinct = (names: string[]) => [...new Set(names)].sort()

function targetsOf(asker: Asker, { Territory_Code, Initiative_Name }: TargetScope) {
  const territories = Territory_Code.split(',').map(Number)
  const isInitiative = matcher(Initiative_Name)
  return padTargetRows(asker).filter(
    (row) =>
      (Territory_Code === 'NA' || territories.includes(row.Territory_Code)) &&
      isInitiative(row.Initiative_Name),
  )
}

export const initiativesOf = (asker: Asker, Territory_Code = 'NA') =>
  distinct(targetsOf(asker, { Territory_Code, Initiative_Name: 'NA' }).map((row) => row.Initiative_Name))

export function productsOf(asker: Asker, scope: TargetScope, crops: string): PadProduct[] {
  const isCrop = matcher(narrowing(crops))
  const uses = cropProductRows(asker.company).filter(({ CROP_NAME }) => isCrop(CROP_NAME))
  const targets = targetsOf(asker, scope).filter(({ Crop, Product }) =>
    Crop ? isCrop(Crop) : uses.some((use) => use.Product === Product),
  )
  return distinct(targets.map(({ Product }) => Product)).map((name) => ({
    Product_Code: name,
    Product_Name: name,
  }))
}

export function offeredCropsOf(asker: Asker, scope: TargetScope, products: string): PadCrop[] {
  const isNamed = matcher(narrowing(products).toUpperCase())
  const isOfProducts = ({ Product }: { Product: string }) => isNamed(Product.toUpperCase())
  const crops = targetsOf(asker, scope)
    .filter(isOfProducts)
    .map(({ Crop }) => Crop)
  const uses = crops.includes('') ? cropProductRows(asker.company).filter(isOfProducts) : []
  return distinct([...crops.filter(Boolean), ...uses.map(({ CROP_NAME }) => CROP_NAME)]).map((name) => ({
    CROP_ID: name,
    CROP_NAME: name,
  }))
}

export function territoriesWithTarget(asker: Asker, Region: string, Initiative_Name: string) {
  const targets = targetsOf(asker, { Territory_Code: 'NA', Initiative_Name })
  return territoriesOf(asker.company, asker.user, { Region }).filter(({ id }) =>
    targets.some(({ Territory_Code }) => Territory_Code === Number(id)),
  )
}
