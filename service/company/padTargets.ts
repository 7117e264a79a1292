/*
 * Draws up the acreage targets of every territory: three of the four initiatives, each paired with
 * a season and given two products of lines "01" and "02". A single series with a fixed seed feeds
 * all the draws but the dose, in the order of the territories, so the same lists give the same
 * targets. Adding a territory or product changes the targets drawn after it. The day moves only
 * the periods, as no draw depends on it.
 */
import { financialYearStart } from './days'
import { addMonths, lastDayOf, monthOf } from './months'
import { createRandom, itemAt } from './random'
import type { Day, PadTarget, Product, Territory } from './types'
import { realName } from './untidyNames'

const initiatives = ['Demonstration Plot', 'Farmer Meeting', 'Field Day', 'Village Campaign'].map((name) =>
  realName(name),
)

/** `first` counts from April as 0. The first one spans the year, so that a record can be made on any day. */
const seasons = [
  { first: 0, months: 12 },
  { first: 0, months: 9 },
  { first: 2, months: 9 },
]

/**
 * With `first` 2 and `months` 9, a financial year from 2025-04-01 gives 2025-06-01 to 2026-02-28.
 * The starting month counts as one of the nine, hence `months - 1`.
 */
function periodOf(today: Day, { first, months }: (typeof seasons)[number]) {
  const start = addMonths(monthOf(financialYearStart(today)), first)
  return { start: `${start}-01`, end: lastDayOf(addMonths(start, months - 1)) }
}

export function createPadTargets(
  territories: readonly Territory[],
  products: readonly Product[],
  today: Day,
): PadTarget[] {
  const random = createRandom('PAD targets')
  const promoted = products.filter((product) => product.lob === '01' || product.lob === '02')
  return territories.flatMap((territory) =>
    random.sample(initiatives, seasons.length).flatMap((initiative, i) => {
      // The place in the sample decides the season, so whichever initiative is drawn first gets
      // the full year and, below, covers every crop.
      const season = itemAt(seasons, i)
      const period = periodOf(today, season)
      return random.sample(promoted, 2).map((product) => {
        // The draw is for a month, 40 to 120 acres, so a longer season asks for more: 480 to 1440
        // over twelve months, 360 to 1080 over nine.
        const acres = random.int(4, 12) * 10 * season.months
        // The dose has a series seeded by the product's code alone, so a product has one dose in
        // all territories, from 0.25 to 1.5 in quarters. A promoted product without crops would
        // make `pick` throw.
        return {
          territory,
          initiative,
          product,
          crop: i === 0 ? undefined : random.pick(product.crops),
          period,
          acres,
          marketAcres: Math.round(acres * random.between(0.8, 1.4)),
          dose: createRandom(`dose ${product.code}`).int(1, 6) / 4,
        }
      })
    }),
  )
}
