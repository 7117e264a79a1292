/*
 * Holds the sales organisation as a constant tree: zones contain states, states contain depots,
 * and depots contain regions with their towns. Where a row stands is the only record of what it
 * belongs to, so moving a region to another depot also changes its supplier, and perhaps its state
 * and zone. Order carries meaning too: the first region is the one for the demonstration accounts,
 * and a region's first two texts are its pin prefix and its seat. Importing `StateName` ties the
 * state titles to the table of GST codes, so that a misspelt state fails to compile.
 */
import type { StateName } from './states'

/** The first digits of its pin codes, then one town for each territory; the first town names the region. */
export type RegionPlan = readonly [pinPrefix: string, seat: string, ...otherTowns: string[]]

/**
 * Serves for both kinds of depot. A zone's depot for line "05" is just this much, while a state's
 * depot has its regions added by the intersection type in `ZonePlan`.
 */
export interface DepotPlan {
  /**
   * Must differ from that of every other depot in the tree, since the company keeps its depots in
   * a map by id. It must not contain a capital "V", which marks the id of a virtual depot. Its
   * letters are no key to the state: PM01 stands under Gujarat beside GJ01. Stock and prices are
   * seeded by a depot's id, so a new id also means new figures.
   */
  id: string
  /**
   * Need not be a town of the depot's own regions: Dahej supplies the region of Bharuch and is not
   * a territory in it.
   */
  city: string
}

/**
 * The two supply chains meet here. Ordinary depots hang under a state, but line "05" has one depot
 * for the entire zone. The territory of Niphad, for example, is supplied by MH01 in Nashik, and
 * for line "05" by WZ05 in Pune, which serves Gujarat and the zone's other states as well.
 */
export interface ZonePlan {
  /**
   * Free text, unlike a state's title: the compiler accepts any spelling here.
   */
  title: string
  /**
   * Has no regions of its own. It reaches its territories through the zone, so a state moved to
   * another zone changes its supplier of line "05" but keeps its own depots.
   */
  vessaDepot: DepotPlan
  /**
   * The title is the key by which `stateNamed` finds the state's id and GST code. Regions are
   * listed under the depot and not the state, so that a state with several depots divides them: in
   * Maharashtra MH01 has four and MH02 two. A depot belongs to one state, since listing it under a
   * second would repeat its id. The arrays in here are not readonly, but the table is shared by
   * all who import it, so treat it as fixed.
   */
  states: { title: StateName; depots: (DepotPlan & { regions: RegionPlan[] })[] }[]
}

/** The demonstration accounts work in the first region. */
export const salesMap: readonly ZonePlan[] = [
  {
    title: 'West',
    vessaDepot: { id: 'WZ05', city: 'Pune' },
    states: [
      {
        title: 'Maharashtra',
        depots: [
          {
            id: 'MH01',
            city: 'Nashik',
            regions: [
              ['422', 'Nashik', 'Niphad', 'Sinnar', 'Dindori', 'Igatpuri'],
              ['425', 'Jalgaon', 'Bhusawal', 'Raver', 'Chopda', 'Amalner'],
              ['412', 'Pune', 'Saswad', 'Shirur', 'Junnar', 'Daund'],
              ['416', 'Kolhapur', 'Sangli', 'Ichalkaranji', 'Tasgaon', 'Gadhinglaj'],
            ],
          },
          {
            id: 'MH02',
            city: 'Akola',
            regions: [
              ['444', 'Akola', 'Amravati', 'Washim', 'Akot', 'Achalpur'],
              ['431', 'Jalna', 'Beed', 'Parbhani', 'Nanded', 'Hingoli'],
            ],
          },
        ],
      },
      {
        title: 'Gujarat',
        depots: [
          {
            id: 'GJ01',
            city: 'Ahmedabad',
            regions: [
              ['360', 'Rajkot', 'Gondal', 'Jetpur', 'Jasdan', 'Dhoraji'],
              ['384', 'Mehsana', 'Unjha', 'Visnagar', 'Patan', 'Sidhpur'],
              ['388', 'Anand', 'Borsad', 'Petlad', 'Khambhat', 'Umreth'],
            ],
          },
          { id: 'PM01', city: 'Dahej', regions: [['392', 'Bharuch', 'Jambusar', 'Amod', 'Vagra', 'Palej']] },
        ],
      },
      {
        title: 'Madhya Pradesh',
        depots: [
          {
            id: 'MP01',
            city: 'Indore',
            regions: [
              ['453', 'Indore', 'Mhow', 'Depalpur', 'Sanwer', 'Betma'],
              ['456', 'Ujjain', 'Nagda', 'Badnagar', 'Mahidpur', 'Tarana'],
              ['461', 'Itarsi', 'Harda', 'Pipariya', 'Sohagpur', 'Timarni'],
              ['483', 'Jabalpur', 'Sihora', 'Katni', 'Panagar', 'Kymore'],
            ],
          },
        ],
      },
      {
        title: 'Chhattisgarh',
        depots: [
          {
            id: 'CG01',
            city: 'Raipur',
            regions: [
              ['493', 'Raipur', 'Dhamtari', 'Mahasamund', 'Bhatapara', 'Arang'],
              ['495', 'Bilaspur', 'Mungeli', 'Janjgir', 'Korba', 'Sakti'],
            ],
          },
        ],
      },
    ],
  },
  {
    title: 'North',
    vessaDepot: { id: 'NZ05', city: 'Ambala' },
    states: [
      {
        title: 'Punjab',
        depots: [
          {
            id: 'PB01',
            city: 'Ludhiana',
            regions: [
              ['141', 'Ludhiana', 'Khanna', 'Samrala', 'Doraha', 'Raikot'],
              ['151', 'Bathinda', 'Mansa', 'Faridkot', 'Kotkapura', 'Rampura Phul'],
              ['143', 'Amritsar', 'Tarn Taran', 'Batala', 'Gurdaspur', 'Ajnala'],
              ['148', 'Sangrur', 'Barnala', 'Sunam', 'Dhuri', 'Malerkotla'],
            ],
          },
        ],
      },
      {
        title: 'Haryana',
        depots: [
          {
            id: 'HR01',
            city: 'Karnal',
            regions: [
              ['132', 'Karnal', 'Panipat', 'Gharaunda', 'Assandh', 'Samalkha'],
              ['125', 'Hisar', 'Sirsa', 'Fatehabad', 'Hansi', 'Tohana'],
              ['136', 'Kurukshetra', 'Kaithal', 'Pehowa', 'Shahabad', 'Ladwa'],
            ],
          },
        ],
      },
      {
        title: 'Rajasthan',
        depots: [
          {
            id: 'RJ01',
            city: 'Jaipur',
            regions: [
              ['303', 'Jaipur', 'Chomu', 'Dausa', 'Kotputli', 'Lalsot'],
              ['335', 'Sri Ganganagar', 'Hanumangarh', 'Suratgarh', 'Nohar', 'Raisinghnagar'],
              ['325', 'Kota', 'Baran', 'Sangod', 'Anta', 'Chhabra'],
              ['342', 'Jodhpur', 'Phalodi', 'Bilara', 'Osian', 'Pipar'],
            ],
          },
        ],
      },
      {
        title: 'Uttar Pradesh',
        depots: [
          {
            id: 'UP01',
            city: 'Meerut',
            regions: [
              ['250', 'Meerut', 'Baghpat', 'Baraut', 'Mawana', 'Sardhana'],
              ['283', 'Agra', 'Firozabad', 'Shikohabad', 'Tundla', 'Fatehpur Sikri'],
              ['243', 'Bareilly', 'Budaun', 'Aonla', 'Baheri', 'Faridpur'],
            ],
          },
          {
            id: 'UP02',
            city: 'Lucknow',
            regions: [
              ['225', 'Barabanki', 'Haidergarh', 'Zaidpur', 'Dewa', 'Ramnagar'],
              ['221', 'Varanasi', 'Bhadohi', 'Gyanpur', 'Handia', 'Gopiganj'],
              ['274', 'Deoria', 'Padrauna', 'Kushinagar', 'Salempur', 'Hata'],
            ],
          },
        ],
      },
    ],
  },
  {
    title: 'South',
    vessaDepot: { id: 'SZ05', city: 'Hyderabad' },
    states: [
      {
        title: 'Andhra Pradesh',
        depots: [
          {
            id: 'AP01',
            city: 'Guntur',
            regions: [
              ['522', 'Guntur', 'Tenali', 'Narasaraopet', 'Bapatla', 'Sattenapalle'],
              ['534', 'Eluru', 'Bhimavaram', 'Tanuku', 'Tadepalligudem', 'Palakollu'],
              ['533', 'Kakinada', 'Rajamahendravaram', 'Amalapuram', 'Mandapeta', 'Tuni'],
            ],
          },
          {
            id: 'AP02',
            city: 'Kurnool',
            regions: [
              ['518', 'Kurnool', 'Nandyal', 'Adoni', 'Yemmiganur', 'Dhone'],
              ['515', 'Anantapur', 'Hindupur', 'Guntakal', 'Tadipatri', 'Kadiri'],
            ],
          },
        ],
      },
      {
        title: 'Telangana',
        depots: [
          {
            id: 'TS01',
            city: 'Warangal',
            regions: [
              ['506', 'Warangal', 'Jangaon', 'Mahabubabad', 'Narsampet', 'Parkal'],
              ['505', 'Karimnagar', 'Jagtial', 'Huzurabad', 'Peddapalli', 'Sircilla'],
              ['508', 'Nalgonda', 'Miryalaguda', 'Suryapet', 'Kodad', 'Bhongir'],
              ['503', 'Nizamabad', 'Bodhan', 'Armoor', 'Kamareddy', 'Banswada'],
            ],
          },
        ],
      },
      {
        title: 'Karnataka',
        depots: [
          {
            id: 'KA01',
            city: 'Hubballi',
            regions: [
              ['591', 'Belagavi', 'Gokak', 'Athani', 'Chikkodi', 'Bailhongal'],
              ['583', 'Ballari', 'Hosapete', 'Siruguppa', 'Gangavathi', 'Koppal'],
              ['577', 'Shivamogga', 'Davanagere', 'Chitradurga', 'Chikkamagaluru', 'Harihar'],
            ],
          },
          {
            id: 'KA02',
            city: 'Bengaluru',
            regions: [
              ['571', 'Mandya', 'Maddur', 'Hunsur', 'Nanjangud', 'Kollegal'],
              ['563', 'Kolar', 'Chintamani', 'Malur', 'Mulbagal', 'Bangarapet'],
            ],
          },
        ],
      },
      {
        title: 'Tamil Nadu',
        depots: [
          {
            id: 'TN01',
            city: 'Tiruchirappalli',
            regions: [
              ['614', 'Thanjavur', 'Pattukkottai', 'Mannargudi', 'Papanasam', 'Peravurani'],
              ['638', 'Erode', 'Gobichettipalayam', 'Bhavani', 'Sathyamangalam', 'Perundurai'],
              ['625', 'Madurai', 'Melur', 'Theni', 'Usilampatti', 'Cumbum'],
            ],
          },
        ],
      },
    ],
  },
  {
    title: 'East',
    vessaDepot: { id: 'EZ05', city: 'Kolkata' },
    states: [
      {
        title: 'West Bengal',
        depots: [
          {
            id: 'WB01',
            city: 'Bardhaman',
            regions: [
              ['713', 'Bardhaman', 'Kalna', 'Katwa', 'Memari', 'Guskara'],
              ['721', 'Medinipur', 'Ghatal', 'Tamluk', 'Contai', 'Jhargram'],
              ['735', 'Jalpaiguri', 'Dhupguri', 'Maynaguri', 'Falakata', 'Malbazar'],
            ],
          },
        ],
      },
      {
        title: 'Bihar',
        depots: [
          {
            id: 'BR01',
            city: 'Patna',
            regions: [
              ['803', 'Bihar Sharif', 'Barh', 'Mokama', 'Rajgir', 'Bakhtiarpur'],
              ['843', 'Muzaffarpur', 'Sitamarhi', 'Sheohar', 'Motipur', 'Kanti'],
              ['854', 'Purnia', 'Katihar', 'Araria', 'Forbesganj', 'Kasba'],
            ],
          },
        ],
      },
      {
        title: 'Odisha',
        depots: [
          {
            id: 'OD01',
            city: 'Cuttack',
            regions: [
              ['754', 'Cuttack', 'Kendrapara', 'Jagatsinghpur', 'Athagarh', 'Salepur'],
              ['768', 'Sambalpur', 'Bargarh', 'Attabira', 'Jharsuguda', 'Padampur'],
            ],
          },
        ],
      },
      {
        title: 'Assam',
        depots: [
          {
            id: 'AS01',
            city: 'Guwahati',
            regions: [
              ['781', 'Guwahati', 'Nalbari', 'Barpeta', 'Rangia', 'Hajo'],
              ['785', 'Jorhat', 'Golaghat', 'Sivasagar', 'Titabar', 'Bokakhat'],
            ],
          },
        ],
      },
    ],
  },
]
