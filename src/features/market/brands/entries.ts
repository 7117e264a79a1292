// One form serves a new brand and a stored one; the service names their members apart.
import { Config } from '@/core/Config'
import { storedTexts } from '@/core/text'
import type { Choice } from '@/ui/fields/choice'
import type { AddBrand, BrandDetail, BrandEntries, FirstPrice, PriceChanges, StoredBrand } from './contract'
import { contentOf, type Slot } from '@/ui/forms/fields'

export interface Brand {
  entries: BrandEntries
  crops: string[]
  picture: Slot
  /** Of a new brand. */
  firstPrice: FirstPrice
  /** Of a stored brand. */
  prices: PriceChanges
}

export type OpenedBrand = StoredBrand & { Brand_Id: string }

export const blankBrand = (): Brand => ({
  entries: {
    Company_Id: '',
    BrandName: '',
    ProductCategory: '',
    TechnicalName: '',
    Region_Code: '',
    Territory_Code: '',
    RecommendedPest: '',
    DosePerAcre: '',
    FarmerPerAcreCost: '',
    ConsumptionTime: '',
  },
  crops: [],
  picture: undefined,
  firstPrice: {
    Credit_Price: '',
    Mrp_Per_Unit: '',
    Discount_Price: '',
    PACKINGS_IN: '',
    Scheme_Info: '',
    State_Volume: '',
  },
  prices: { CompBrandDetails: [], Deleted: [] },
})

const partsOf = (list?: string) =>
  String(list ?? '')
    .split(/, ?/)
    .filter(Boolean)

/** Where a name holds a comma itself, nobody knows which is whose, and the codes must do until the list has come. */
export function storedCrops(stored?: StoredBrand): Choice[] {
  const names = partsOf(stored?.RecommendedCrops)
  const keys = partsOf(stored?.Recommended_Crops_Id)
  return keys.map((key, position) => ({ key, text: names.length === keys.length ? names[position]! : key }))
}

export function formOfBrand(stored: OpenedBrand): Brand {
  const brand = blankBrand()
  brand.entries = storedTexts(brand.entries, stored)
  brand.crops = storedCrops(stored).map(({ key }) => key)
  brand.prices.CompBrandDetails = [...stored.CompBrandDetails]
  return brand
}

export const newBrandOf = ({ entries, crops, picture, firstPrice }: Brand): AddBrand => ({
  isApp: Config.isAppTemp,
  company_id: entries.Company_Id,
  BrandImage: contentOf(picture),
  brand_name: entries.BrandName,
  product_category: entries.ProductCategory,
  technical_name: entries.TechnicalName,
  recommended_crops: crops.join(','),
  recommended_pest: entries.RecommendedPest,
  dose_per_acre: entries.DosePerAcre,
  farmer_per_acre_cost: entries.FarmerPerAcreCost,
  consumption_time: entries.ConsumptionTime,
  Territory_Code: entries.Territory_Code,
  ...firstPrice,
})

export const updatedBrandOf = (
  { entries, crops, picture, prices }: Brand,
  stored: OpenedBrand,
): BrandDetail => ({
  ...stored,
  ...entries,
  ...prices,
  isApp: Config.isAppTemp,
  Recommended_Crops_Id: crops.join(','),
  BRAND_IMAGE: contentOf(picture),
})
