// The lists of farmers, villages and territories, as `RecordList` draws them.
import { navTo } from '@/core/navigation'
import { inOneLine } from '@/core/text'
import { userScope } from '@/core/user'
import type { LocationRow } from '@/filters/contract'
import { findLocations } from '@/filters/FilterDao'
import { MarketingListFilter } from '@/filters/MarketingFilter'
import { BY_MARKETING_TERRITORY, trs, type ListDescription, type PlaceSelection } from '@/records/description'
import type { FarmerListItem, PlaceNames, VillageListItem } from './contract'
import * as FarmerDao from './FarmerDao'
import * as routes from './routes'
import * as VillageDao from './VillageDao'

/**
 * Farmer and village rows share this wording of a place. Territory rows carry other members and
 * build their own line in `territoryList`.
 */
const locationOf = (row: PlaceNames) => trs(row.Territory_Name, row.Region_Name, row.State_Name)

/**
 * Both `villageList` and `territoryList` offer this button, so a change here shows in both lists.
 */
const addVillage = { label: 'Add Village', open: () => navTo(routes.VillageDetails) }

export const farmerList: ListDescription<FarmerListItem> = {
  ...BY_MARKETING_TERRITORY,
  route: routes.NewFarmerSummary,
  title: 'Farmers',
  noun: ['farmer', 'farmers'],
  searches: [
    { label: 'Name', id: 'searchFarmerBox', members: ['Farmer_Head', 'Farmer_Name'] },
    {
      label: 'Mobile',
      id: 'searchFarmerMobileBox',
      inputmode: 'tel',
      members: ['Farmer_Mobile1', 'Farmer_Mobile2', 'Farmer_Mobile3'],
    },
  ],
  // Just the chosen territories narrow the farmers. The rest of the selection isn't passed on,
  // unlike in `villageList`.
  read: ({ territories }) => FarmerDao.findAll(territories),
  // The head is named only when he is somebody else: Farmer_Name "Ravi" with Farmer_Head "Mohan"
  // adds "Head: Mohan", while "Ravi" with "Ravi" adds nothing. `lines` has two entries, which
  // `lineCount` has to match.
  line: (row) => ({
    title: row.Farmer_Name,
    number: row.Farmer_Id,
    lines: [
      inOneLine(
        row.Farmer_Mobile1,
        row.Village_Name,
        row.Farmer_Head && row.Farmer_Head !== row.Farmer_Name && `Head: ${row.Farmer_Head}`,
      ),
      locationOf(row),
    ],
  }),
  lineCount: 2,
  open: (row) => navTo(routes.NewFarmerDetails, { newfarmerid: row.Farmer_Id }),
  add: { label: 'Add Farmer', open: () => navTo(routes.NewFarmer) },
}

export const villageList: ListDescription<VillageListItem> = {
  ...BY_MARKETING_TERRITORY,
  route: routes.VillageSummary,
  title: 'Villages',
  noun: ['village', 'villages'],
  searches: [{ label: 'Search by village name', id: 'searchVillageBox', members: ['Villlage_Name'] }],
  // Without a selection the user's own scope takes its place, so the region, state and zone below
  // can be read in either case.
  read({ territories, selection = userScope() }) {
    return VillageDao.findAll(territories, selection.Region, selection.State, selection.Zone)
  },
  // The count is renamed and taken out of the row, and the rest goes to `locationOf`. A count of 1
  // gives "1 farmer" and 5 gives "5 farmers"; 0 or a missing count leaves the chip out.
  line: ({ Farmer_Count: farmers, ...row }) => ({
    title: row.Villlage_Name,
    number: row.Village_Id,
    chip: farmers
      ? { text: `${farmers} ${farmers === 1 ? 'farmer' : 'farmers'}`, tone: 'neutral' }
      : undefined,
    lines: [locationOf(row)],
  }),
  lineCount: 1,
  open: (row) => navTo(routes.VillageProfile, { villageid: row.Village_Id }),
  add: addVillage,
}

/** The chosen territories play no part. */
function territoriesUnder(selection: PlaceSelection) {
  // 'NA' marks a level without a choice, and the first level with one wins. Region 'NA' with State
  // 'S1,S2' searches by State for ['S1', 'S2']. With neither chosen, Zone is used whatever it
  // holds.
  const level = (['Region', 'State'] as const).find((level) => selection[level] !== 'NA') ?? 'Zone'
  return findLocations('MktTerritory', level, selection[level].split(','))
}

export const territoryList: ListDescription<LocationRow> = {
  ...BY_MARKETING_TERRITORY,
  // The Territory field stays in the filter but hidden, since `territoriesUnder` doesn't read it.
  // The spreads make new objects, so what `MarketingListFilter` returned isn't changed.
  filter() {
    const { Territory, ...places } = MarketingListFilter()
    return { ...places, Territory: { ...Territory, isHidden: true } }
  },
  route: routes.TerritorySummary,
  title: 'Territories',
  noun: ['territory', 'territories'],
  searches: [{ label: 'Search by territory name', members: ['MT_Title'] }],
  // Without a selection, State and Zone of the user's scope are blanked to 'NA', which leaves his
  // region to decide. Rows without an MT_Id are dropped, because both the row's number and the
  // link to its profile need one.
  async read({ selection = { ...userScope(), State: 'NA', Zone: 'NA' } }) {
    return (await territoriesUnder(selection)).filter(({ MT_Id }) => MT_Id)
  },
  // Empty titles are filtered out before joining, so a row with only a region shows no stray
  // slash.
  line: (row) => ({
    title: row.MT_Title,
    number: row.MT_Id,
    lines: [[row.R_Title, row.S_Title].filter(Boolean).join(' / ')],
  }),
  lineCount: 1,
  open: (row) => navTo(routes.TerritoryProfile, { territoryId: row.MT_Id }),
  add: addVillage,
}
