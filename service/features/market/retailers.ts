/*
 * Lists, shows, adds and changes retailers within the user's territories. A request's fields are
 * first turned into records and checked, the basic entries apart from the trade, meaning address,
 * sales, villages, crops and brands; only then is the shared map or the stored retailer touched.
 * Sample retailers begin without a trade and get one when it is first needed. Refusals end the
 * request where they occur, so the code after them can rely on the checked values.
 */
import { validPhoneNumber } from '@/core/validators'
import type { RetailerEntries, RetailerService, StoredRetailer } from '@/features/market/retailers/contract'
import { createRandom, matcher, type Company } from '../../company'
import { streetAddress } from '../../company/names'
import {
  forbid,
  notFound,
  ok,
  refuse,
  type Context,
  type Handlers,
  type Received,
} from '../../server/handler'
import { amount, DUPLICATE, filled, isSameName } from '../marketing/entries'
import { codesOf, cropNamed } from '../marketing/field/entries'
import { byName, nextId, ownVillage, samplesAmong, villagesOf } from '../marketing/records'
import { placesIn } from '../marketing/scope'
import { sampleBrandsOf } from './brandRecords'
import { ownBrand } from './brands'
import { retailersOf } from './retailerRecords'
import type { Retailer, Trade } from '../marketing/countryside'

/**
 * Draws under a name made of the retailer's id, apart from the other retailers. Villages and
 * brands come from his own territory only. Sales are a multiple of 50,000: a draw of 8 gives
 * "400000".
 */
function sampleTrade(company: Company, { id, territory }: Retailer): Trade {
  const random = createRandom(`retailer ${id}`)
  const some = <Placed extends { place: { territory: unknown } }>(records: Placed[]) =>
    random.sample(
      records.filter(({ place }) => place.territory === territory),
      random.int(2, 4),
    )
  return {
    address: `${streetAddress(random, 'Shop')}, ${territory.title}`,
    totalSales: String(random.int(8, 120) * 50_000),
    villages: some(samplesAmong(company, villagesOf(company).values())),
    crops: random.sample(company.crops, random.int(2, 3)),
    brands: some(sampleBrandsOf(company)),
  }
}

/**
 * The first call stores the trade on the retailer, and later calls return that same object, so
 * what was shown once is also what an update starts from.
 */
export const tradeOf = (company: Company, retailer: Retailer) =>
  (retailer.trade ??= sampleTrade(company, retailer))

/**
 * A code that doesn't exist is a wrong entry, while one that exists but isn't the user's is
 * forbidden; the two get different reply codes.
 */
function ownTerritory({ company, user }: Context, code: string) {
  const territory = company.territories.get(code) ?? refuse('Please choose a territory.')
  return user.territories.has(territory.id) ? territory : forbid('This territory is not yours.')
}

/**
 * Judges by the territory stored with the retailer and not by one in the request, so a sender
 * can't claim a far retailer by naming an own territory.
 */
function ownRetailer(context: Context, id: string) {
  const retailer = retailersOf(context.company).get(id) ?? notFound()
  ownTerritory(context, retailer.territory.id)
  return retailer
}

function retailersIn(context: Context, codes: string) {
  // The codes may name territories or places. Places lead back to their territory, and the set
  // keeps each once: 10011 and 10012 both give 1001, whose retailers are listed a single time.
  const territories = new Set([...placesIn(context, codes)].map(({ territory }) => territory))
  return byName(
    [...retailersOf(context.company).values()].filter(({ territory }) => territories.has(territory)),
  )
}

function entriesOf(context: Context, sent: Received<RetailerEntries>) {
  const territory = ownTerritory(context, sent.Territory_Code)
  const mobile = filled(sent.Retailer_Mobile, 'mobile number')
  const oddMobile = validPhoneNumber('Please enter a valid mobile number.')(mobile, undefined)
  if (oddMobile) refuse(oddMobile)
  // Empty and "0" both mean that no customer is named.
  const isTied = !!sent.Customer_Code && sent.Customer_Code !== '0'
  const distributor = context.company.customers.get(sent.Customer_Code)
  // An unknown code finds no distributor, whose missing territory differs from the chosen one, so
  // it is refused just like a customer from elsewhere.
  if (isTied && distributor?.territory !== territory) refuse('This customer is not of the territory.')
  return {
    name: filled(sent.Retailer_Name, "retailer's name"),
    mobile,
    territory,
    distributor,
    isDiscontinued: sent.Discontinue_Status === '1',
  }
}

/** What a manager has named from another of his territories may stay, whoever saves the retailer next. */
function sentTrade(
  context: Context,
  sent: Received<RetailerEntries>,
  ids: Record<'villages' | 'crops' | 'brands', string[]>,
  stored?: Trade,
): Trade {
  // Looks among the stored records first and asks for the user's right only to what is new. In the
  // other order a far brand that a manager added would block every later save by the local user.
  // Repeated ids collapse to their first mention.
  const named = <Kept extends { id: string }>(
    wanted: string[],
    own: (context: Context, id: string) => Kept,
    kept: Kept[] = [],
  ) => [...new Set(wanted)].map((id) => kept.find((record) => record.id === id) ?? own(context, id))
  // Called for its check alone; the total is stored as the text that was sent.
  amount(sent.Retailer_TotalSales, 'total of sales')
  return {
    address: sent.Retailer_Address ?? '',
    totalSales: sent.Retailer_TotalSales ?? '',
    villages: named(ids.villages, ownVillage, stored?.villages),
    crops: [...new Set(ids.crops)].map((id) => cropNamed(context, id)),
    brands: named(ids.brands, ownBrand, stored?.brands),
  }
}

/**
 * A flag that was never set counts as 0, and a retailer without a distributor gets empty strings.
 */
const headOf = ({ id, name, mobile, distributor, isDiscontinued }: Retailer) => ({
  Retailer_Id: id,
  Retailer_Name: name,
  Retailer_Mobile: mobile,
  Customer_Code: distributor?.code ?? '',
  Customer_Name: distributor?.name ?? '',
  Discontinue_Status: Number(!!isDiscontinued),
})

/**
 * The three lists carry the ids that an update reads back, so a client can return this detail with
 * a few changes.
 */
const detailOf = (
  retailer: Retailer,
  { address, totalSales, villages, crops, brands }: Trade,
): StoredRetailer => ({
  ...headOf(retailer),
  Territory_Code: retailer.territory.id,
  Retailer_Address: address,
  Retailer_TotalSales: totalSales,
  VillageDetails: villages.map(({ id, name }) => ({ Village_Id: id, Villlage_Name: name })),
  MajorCropDetails: crops.map(({ code, name }) => ({ Crop_Id: code, Crop_Name: name })),
  CompitetorDetails: brands.map(({ id, name, competitor }) => ({
    Brand_Id: id,
    Brand_Name: name,
    Company_Id: competitor.id,
    Company_Name: competitor.name,
  })),
})

export const retailers: Handlers<RetailerService> = {
  'Retailer/SearchRetailer': {
    actor: null,
    answer({ Territory_Code, Customer_Code, Retailer_Mobile = '' }, context) {
      // Retailers without a distributor are matched as an empty code, and an empty mobile number
      // is part of every number, so it filters nothing out.
      const isWanted = matcher(Customer_Code)
      const Retailer = retailersIn(context, Territory_Code)
        .filter(
          ({ distributor, mobile }) => isWanted(distributor?.code ?? '') && mobile.includes(Retailer_Mobile),
        )
        .map((retailer) => ({
          ...headOf(retailer),
          Territory_Name: retailer.territory.title,
          Region_Name: retailer.territory.region.title,
          State_Name: retailer.territory.state.title,
        }))
      return ok({ Retailer })
    },
  },

  'Retailer/GetRetailer': {
    actor: null,
    answer: ({ Territory_Code }, context) =>
      ok({
        Retailer: retailersIn(context, Territory_Code).map(({ id, name, distributor }) => ({
          Retailer_Id: id,
          Retailer_Name: name,
          Customer_Code: distributor?.code ?? '',
        })),
      }),
  },

  'Retailer/GetRetailerDetail': {
    actor: null,
    answer({ Retailer_Id }, context) {
      const retailer = ownRetailer(context, Retailer_Id)
      return ok(detailOf(retailer, tradeOf(context.company, retailer)))
    },
  },

  'Retailer/AddRetailer': {
    actor: null,
    nested: { AddRetailer: { Competitor_Detail: [{}] }, document: {} },
    created: ({ Data }) => (Data ? `Retailer ${Data.Retailer_Id}` : undefined),
    answer({ AddRetailer: sent = refuse('No retailer was sent.') }, context) {
      const entries = entriesOf(context, sent)
      // No stored trade is passed, so every village and brand of a new retailer has to be within
      // the user's reach.
      const trade = sentTrade(context, sent, {
        villages: codesOf(sent.Retailer_Villages_Id),
        crops: codesOf(sent.Retailer_Crops_Id),
        brands: sent.Competitor_Detail?.map(({ Brand_Id }) => Brand_Id) ?? [],
      })
      // Comes after the brands are looked up, so one the user may not name is forbidden before
      // this is asked.
      if (!entries.distributor && !trade.brands.length) refuse('Please name a customer or a brand.')
      // Both must agree within the territory: two shops may share a number under different names,
      // or a name with different numbers.
      const isKnown = retailersIn(context, entries.territory.id).some(
        ({ name, mobile }) => mobile === entries.mobile && isSameName(name, entries.name),
      )
      if (isKnown) return DUPLICATE
      // Seeded now, or the sample farmers would turn out to buy from him.
      villagesOf(context.company)
      const id = nextId(retailersOf(context.company))
      // The trade is set from the start, so tradeOf never makes up a sample for an added retailer.
      retailersOf(context.company).set(id, { id, ...entries, trade })
      return ok({ Retailer_Id: id })
    },
  },

  'Retailer/UpdateRetailer': {
    actor: null,
    nested: {
      RetailerDetail: {
        VillageDetails: [{}],
        MajorCropDetails: [{}],
        CompitetorDetails: [{}],
        CompitetorDetailsDeleted: [{}],
      },
      document: {},
    },
    answer({ RetailerDetail: sent = refuse('No retailer was sent.') }, context) {
      const retailer = ownRetailer(context, sent.Retailer_Id)
      // The lists replace the stored ones as a whole, and a missing list counts as empty. The
      // deleted brands that come along aren't read, since leaving a brand out is what removes it.
      const ids = {
        villages: sent.VillageDetails?.map(({ Village_Id }) => Village_Id) ?? [],
        crops: sent.MajorCropDetails?.map(({ Crop_Id }) => Crop_Id) ?? [],
        brands: sent.CompitetorDetails?.map(({ Brand_Id }) => Brand_Id) ?? [],
      }
      const trade = sentTrade(context, sent, ids, tradeOf(context.company, retailer))
      // The entries are checked before assign changes anything, so a refusal leaves the retailer
      // as he was. Changing the object in place keeps other records' references to him valid, and
      // an undefined distributor is copied too, which clears the old one.
      Object.assign(retailer, entriesOf(context, sent), { trade })
      return ok(null)
    },
  },
}
