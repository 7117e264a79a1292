/*
 * Answers the requests about competitors, their brands and the prices seen in the market. What is
 * sent is first turned into checked entries and prices, and only then written to the registers, so
 * a refusal leaves them unchanged. Reading or changing a single brand goes through a check that
 * its place belongs to the user, while lists are narrowed to the user's places. Prices are kept as
 * dated observations on the brand, which are added or deleted but not edited.
 */
import type {
  BrandEntries,
  CompanyScope,
  CompetitorService,
  Price,
  PriceChanges,
  StoredBrand,
} from '@/features/market/brands/contract'
import { PACKING_UNITS, priceRefusal } from '@/features/market/brands/prices'
import { dateText, matcher } from '../../company'
import { dayOfText } from '../../server/dates'
import { ok, refuse, type Context, type Handlers, type Received } from '../../server/handler'
import { amount, DUPLICATE, filled, isSameName, textsOf } from '../marketing/entries'
import { codesOf, cropNamed } from '../marketing/field/entries'
import { byName } from '../marketing/records'
import { ownPlace, placesIn, recordsIn, requireOwn } from '../marketing/scope'
import { brandsOf, competitorsOf, observe } from './brandRecords'
import { BRAND_NOTES, type Brand, type Competitor } from '../marketing/countryside'

/**
 * Serves both to pick the texts of a price out of a request and to compare two prices. A member
 * left out here would be neither stored nor noticed as a difference.
 */
const PRICE_MEMBERS = [
  'CreditPrice',
  'Mrp_Per_Unit',
  'DiscountPrice',
  'PackingIn',
  'SchemeInfo',
  'StateVolume',
] as const
/**
 * The same rows arrive at the top level in AddDetailByBrand and inside BrandDetail in
 * UpdateBrandDetail, so both use this shape.
 */
const PRICE_CHANGES = { CompBrandDetails: [{}], Deleted: [{}] } as const

/**
 * Ownership hangs on the brand's place. Handlers that take a brand's id should get the brand from
 * here and not from the register, or the check is skipped.
 */
export function ownBrand(context: Context, id: string) {
  const brand = brandsOf(context.company).get(id)
  requireOwn(context, brand.place)
  return brand
}

/**
 * The default covers a missing value and the || an empty one, so both are looked up as 'NA'.
 */
const brandsIn = (context: Context, territories = '') =>
  byName(recordsIn(brandsOf(context.company), placesIn(context, territories || 'NA')))

/** Those with a brand there, and those that have none anywhere yet. */
function competitorsIn(context: Context, { Region_Code = 'NA', Territory_Code = 'NA' }: CompanyScope) {
  const all = competitorsOf(context.company).values()
  // Without a region or a territory there is nothing to narrow down, so every company is returned.
  if (Region_Code === 'NA' && Territory_Code === 'NA') return all
  const owners = (brands: Brand[]) => new Set(brands.map(({ competitor }) => competitor))
  const isInRegion = matcher(Region_Code)
  const present = owners(
    brandsIn(context, Territory_Code).filter(({ place }) => isInRegion(place.territory.region.id)),
  )
  // Looks at the brands of all places, not just the user's. A company whose only brand is
  // elsewhere is left out, while one that was just added stays in the list, so that its first
  // brand can be entered.
  const withBrands = owners(brandsOf(context.company).values())
  return all.filter((competitor) => present.has(competitor) || !withBrands.has(competitor))
}

const itemOf = ({ id, name }: Competitor) => ({ Company_Id: id, Company_Name: name })

/**
 * Copies only the known members, then checks the packing unit before the other rules. If several
 * rules are broken, the user gets the first message.
 */
function priceOf(sent: Partial<Price>): Price {
  const price = textsOf(sent, PRICE_MEMBERS)
  if (!PACKING_UNITS.includes(price.PackingIn)) refuse('Please choose a packing unit.')
  const refusal = priceRefusal(price)
  return refusal ? refuse(refusal.messages[0]!) : price
}

/**
 * Shared by adding and updating. It builds the new values without touching the registers and
 * refuses a foreign territory, an empty name or an unknown company.
 */
function entriesOf(context: Context, sent: Omit<BrandEntries, 'Region_Code'>, crops: string) {
  // Called only for its check. The cost itself is stored as text, together with the other notes.
  amount(sent.FarmerPerAcreCost, 'cost per acre')
  const competitors = competitorsOf(context.company).values()
  return {
    place: ownPlace(context, sent.Territory_Code),
    name: filled(sent.BrandName, "brand's name"),
    competitor: competitors.find(({ id }) => id === sent.Company_Id) ?? refuse('Please choose a company.'),
    crops: codesOf(crops).map((id) => cropNamed(context, id)),
    notes: textsOf(sent, BRAND_NOTES),
  }
}

/** One row that is refused changes nothing. */
function changePrices(brand: Brand, { CompBrandDetails = [], Deleted = [] }: Received<PriceChanges>) {
  // All new rows are parsed before the first deletion, so a bad date or price ends the request
  // while the brand is still whole. Rows with another status are skipped, such as those that
  // detailOf gave out with an empty one.
  const added = CompBrandDetails.filter(({ Status }) => Status === 'Add').map((row) => ({
    day: dayOfText(row.Date),
    price: priceOf(row),
  }))
  // Deletion comes before adding, so a price that is deleted and sent again in one request is
  // stored anew under a new id.
  brand.observations = brand.observations.filter(({ id }) => !Deleted.some((row) => row.Details_Uid === id))
  for (const { day, price } of added) {
    // A price counts as known if the day and all its members match. The search includes rows
    // stored earlier in this loop, so a row sent twice is kept once.
    const isKnown = brand.observations.some(
      (known) => known.day === day && PRICE_MEMBERS.every((member) => known.price[member] === price[member]),
    )
    if (!isKnown) observe(brand, day, price)
  }
}

/**
 * The notes are spread first, so a named field below would win over a note of the same name.
 */
const detailOf = ({ name, competitor, place, crops, picture, notes, observations }: Brand): StoredBrand => ({
  ...notes,
  BrandName: name,
  Company_Id: competitor.id,
  Company: competitor.name,
  Region_Code: place.territory.region.id,
  Region: place.territory.region.title,
  Territory_Code: place.id,
  Territory_Name: place.title,
  Recommended_Crops_Id: crops.map(({ code }) => code).join(','),
  RecommendedCrops: crops.map((crop) => crop.name).join(', '),
  BRAND_IMAGE: picture,
  CompBrandDetails: observations.map(({ id, day, price }) => ({
    ...price,
    Details_Uid: id,
    Date: dateText(day),
    Status: '',
  })),
})

export const brands: Handlers<CompetitorService> = {
  'Competitor/SearchBrand': {
    actor: null,
    answer: ({ Territory_Code }, context) =>
      ok({
        Brands: brandsIn(context, Territory_Code).map(({ id, name, competitor, notes, place }) => ({
          BrandId: id,
          BrandName: name,
          CompanyName: competitor.name,
          TechnicalName: notes.TechnicalName,
          Territory_Name: place.title,
        })),
      }),
  },

  'Competitor/GetCompanyByRegion': {
    actor: null,
    answer: (scope, context) => ok({ AllCompany: byName(competitorsIn(context, scope)).map(itemOf) }),
  },

  'Competitor/AddCompany': {
    actor: null,
    // A duplicate is answered without Data, and then there is no new company to name.
    created: ({ Data }) => (Data ? `Company ${Data.Company_Name}` : undefined),
    answer({ Competitor_Name, Competitor_Info = '' }, { company }) {
      const competitors = competitorsOf(company)
      const name = filled(Competitor_Name, "company's name")
      // Compares with the companies of all regions, so a name can be taken by one that the user's
      // own list leaves out.
      if (competitors.values().some((known) => isSameName(known.name, name))) return DUPLICATE
      return ok(itemOf(competitors.add({ name, info: Competitor_Info })))
    },
  },

  'Competitor/GetBrandByCompany': {
    actor: null,
    answer: ({ Territory_Code, Company_Id }, context) =>
      ok(
        brandsIn(context, Territory_Code)
          .filter(({ competitor }) => competitor.id === Company_Id)
          .map(({ id, name, competitor }) => ({
            Brand_Id: id,
            Brand_Name: name,
            Competitor_Name: competitor.name,
          })),
      ),
  },

  'Competitor/GetBrandByID': {
    actor: null,
    answer: ({ Brand_Id }, context) => ok(detailOf(ownBrand(context, Brand_Id))),
  },

  'Competitor/AddBrand': {
    actor: null,
    nested: { AddBrand: {}, document: {} },
    created: ({ Data }) => `Brand ${Data.Brand_Id}`,
    answer({ AddBrand: sent = refuse('No brand was sent.') }, context) {
      // This request spells its fields differently from an update. Renaming them lets both go
      // through entriesOf.
      const named = {
        Company_Id: sent.company_id,
        BrandName: sent.brand_name,
        Territory_Code: sent.Territory_Code,
        ProductCategory: sent.product_category,
        TechnicalName: sent.technical_name,
        RecommendedPest: sent.recommended_pest,
        DosePerAcre: sent.dose_per_acre,
        FarmerPerAcreCost: sent.farmer_per_acre_cost,
        ConsumptionTime: sent.consumption_time,
      }
      const entries = entriesOf(context, named, sent.recommended_crops)
      // The price is checked before the brand is added. Otherwise a refused price would leave a
      // brand without any observation.
      const price = priceOf({
        CreditPrice: sent.Credit_Price,
        Mrp_Per_Unit: sent.Mrp_Per_Unit,
        DiscountPrice: sent.Discount_Price,
        PackingIn: sent.PACKINGS_IN,
        SchemeInfo: sent.Scheme_Info,
        StateVolume: sent.State_Volume,
      })
      const brand = brandsOf(context.company).add({
        ...entries,
        picture: sent.BrandImage ?? '',
        observations: [],
        observationCount: 0,
      })
      // The request carries no date for the first price, so it is recorded under today.
      observe(brand, context.company.today, price)
      return ok({ Brand_Id: brand.id })
    },
  },

  'Competitor/UpdateBrandDetail': {
    actor: null,
    nested: { BrandDetail: PRICE_CHANGES },
    answer({ BrandDetail: sent = refuse('No brand was sent.') }, context) {
      const brand = ownBrand(context, sent.Brand_Id)
      // The brand's present place was checked above, and this checks the place it is to move to.
      // Everything that can be refused, the prices included, comes before the assignment.
      const entries = entriesOf(context, sent, sent.Recommended_Crops_Id)
      changePrices(brand, sent)
      // An empty picture keeps the old one, so this request can replace a picture but not remove
      // it.
      Object.assign(brand, entries, { picture: sent.BRAND_IMAGE || brand.picture })
      return ok(null)
    },
  },

  'Competitor/AddDetailByBrand': {
    actor: null,
    nested: PRICE_CHANGES,
    answer(sent, context) {
      changePrices(ownBrand(context, sent.BrandId), sent)
      return ok(null)
    },
  },
}
