/*
 * Builds the provisional discount report, for the screen and as a workbook. Both handlers get
 * their lines from linesOf, which groups sales by the opened level's dimension and splits them
 * into measures with shares derived for each customer. Amounts stay unrounded in the sums and are
 * rounded only when shown. Percentages are computed from summed amounts, so those of the total are
 * weighted by sales.
 */
import { sumOf } from '@/core/lists'
import { getFixed } from '@/core/money'
import type { DiscountRequest, DiscountService } from '@/features/drilldown/contract'
import { aYearEarlier, createRandom, figuresBy, type Customer, type Material } from '../../company'
import { byName, dimensionOf, keysBy, type Named } from '../../server/dimensions'
import { ok, refuse, type Context, type Handlers, type Received } from '../../server/handler'
import { sheetOf, storeWorkbook } from '../../server/workbooks'
import { codeUnder, columnsNamed, drillInto, sortedAsShown, titleOf } from './rows'

type Request = Received<DiscountRequest>

/** The usual share of an invoice. */
const KINDS = { Cash: 0.02, Trade: 0.04, 'Distr.': 0.025, Annual: 0.015 }

/** Each level passes on less than it was given. */
const LEVELS = new Map([
  ['Organisation', 1],
  ['VP', 0.95],
  ['Zone', 0.9],
  ['Region', 0.85],
])

/** Rupees, by the measure's title. */
type Sums = Record<string, number>

/**
 * These measures are shown with a percentage of gross sales. The names built here must equal the
 * keys that sharesOf writes, or the sums would miss them.
 */
const DISCOUNTS = [
  'Sanctioned',
  'Actual',
  'Balance',
  ...['Sanc.', 'Actual'].flatMap((stage) => Object.keys(KINDS).map((kind) => `${stage} ${kind}`)),
]
/**
 * The order is that of the values in the reply, and figuresOf relies on it to match values with
 * titles by position.
 */
const MEASURES = ['Gross Sales', 'AOPB', 'LY Sales', ...DISCOUNTS, 'Net Sales', 'Net Sales (Actuals)']

/**
 * Gives every measure a key, so that later additions never start from undefined.
 */
const sumsBy = (valueOf: (measure: string) => number): Sums =>
  Object.fromEntries(MEASURES.map((measure) => [measure, valueOf(measure)]))

/** What of a rupee invoiced to the customer goes to each measure. Some territories give more freely than others. */
function sharesOf({ code, territory }: Customer, levelFactor: number): Sums {
  // Seeded by the customer's code, so the shares repeat from request to request. The draws are
  // taken in the order of KINDS, and an additional one would shift those after it.
  const random = createRandom(`discounts ${code}`)
  const freeHand = createRandom(`discounts ${territory.id}`).between(0.6, 1.05)
  const shares: Sums = { 'Gross Sales': 1 }
  let sanctioned = 0
  let actual = 0
  for (const [kind, usual] of Object.entries(KINDS)) {
    // With a usual 0.02 and a draw of 1.2, 0.024 is agreed. At the Zone level 0.0216 of that is
    // sanctioned. The actual share ignores the level and depends on the territory's factor and a
    // second draw.
    const agreed = usual * random.between(0.6, 1.4)
    sanctioned += shares[`Sanc. ${kind}`] = agreed * levelFactor
    actual += shares[`Actual ${kind}`] = agreed * freeHand * random.between(0.8, 1.15)
  }
  // Balance is negative where more was given than sanctioned, for example 0.0216 less 0.024.
  return {
    ...shares,
    Sanctioned: sanctioned,
    Actual: actual,
    Balance: sanctioned - actual,
    'Net Sales': 1 - sanctioned,
    'Net Sales (Actuals)': 1 - actual,
  }
}

/** The deepest level that has been entered. */
function levelOf(request: Request) {
  // Searches from the deepest level upwards; an empty code counts as not entered. Level 1 has no
  // opened row, so its code is "NA", which puts no limit on the path.
  const level = ([4, 3, 2] as const).find((level) => request[`DrillDown_Code${level}`]) ?? 1
  return {
    type: request[`DrillDown_Type${level}`],
    code: level === 1 ? 'NA' : request[`DrillDown_Code${level}`],
  }
}

async function linesOf(context: Context, request: Request) {
  // An unknown level is refused before any figures are prepared.
  const levelFactor = LEVELS.get(request.Provisional_Level) ?? refuse('The provisional level is not valid.')
  const { type, code } = levelOf(request)
  const {
    LOB,
    Zone_Code: Zone,
    State_Code: State,
    Region_Code: Region,
    Territory_Code: Territory,
    FY,
    From,
    To,
  } = request
  const asked = {
    LOB,
    Zone,
    State,
    Region,
    Territory,
    FY,
    From,
    To,
    code,
    category: request.Product_Category,
  }
  const { selection, isOnPath } = await drillInto(context, asked)

  // The customer is part of the key because shares differ by customer, although a line adds up
  // many of them.
  const namesOf = keysBy([dimensionOf(type), dimensionOf('Customer')])
  // Whatever lies outside the opened row gets no key, and the loop below skips that group.
  const keyOf = (pack: Material, customer: Customer) =>
    isOnPath(pack, customer) ? namesOf(pack, customer) : undefined
  // Uses the same keyOf as the loop, because the loop looks up last year's figures with its own
  // key objects. For "LFY" the selection is already a year back, so this goes back two.
  const lastYear = figuresBy(context.company, { ...selection, months: aYearEarlier(selection.months) }, keyOf)
  const shares = new Map<string, Sums>()
  const lines = new Map<string, Named & { sums: Sums }>()

  for (const [names, { sales, aopb }] of figuresBy(context.company, selection, keyOf)) {
    if (!names) continue
    const [row, customer] = names as [Named, Named]
    if (!lines.has(row.code))
      lines.set(row.code, {
        code: codeUnder(code, type, row),
        name: titleOf(type, row),
        sums: sumsBy(() => 0),
      })
    // A customer can appear under several rows, for instance one per product, so the shares are
    // worked out once per request.
    if (!shares.has(customer.code))
      shares.set(customer.code, sharesOf(context.company.customers.get(customer.code)!, levelFactor))
    const { sums } = lines.get(row.code)!
    sums.AOPB! += aopb.value
    sums['LY Sales']! += lastYear.get(names)?.sales.value ?? 0
    // Comes after AOPB and last year's sales, which count even where nothing was sold this year.
    if (!sales.value) continue
    // Sales of 1000 with a sanctioned share of 0.09 add 1000 to Gross Sales, 90 to Sanctioned and
    // 910 to Net Sales.
    for (const [measure, share] of Object.entries(shares.get(customer.code)!))
      sums[measure]! += share * sales.value
  }
  return [...lines.values()].sort(byName)
}

/**
 * Null for measures that are no discount, and without gross sales, where the division would have
 * no meaning.
 */
const percentageOf = (sums: Sums, measure: string) =>
  sums['Gross Sales'] && DISCOUNTS.includes(measure)
    ? getFixed((100 * sums[measure]!) / sums['Gross Sales'])
    : null

const measuresOf = (sums: Sums) =>
  MEASURES.map((measure) => ({
    Title: measure === 'Gross Sales' ? 'Gross Sales *' : measure,
    Value: getFixed(sums[measure]!),
    Percentage: percentageOf(sums, measure),
  }))

/**
 * Depends on the user's lines only, not on the request, so the list stays the same while the
 * report is filtered.
 */
function categoriesOf({ company, user }: Context) {
  const own = new Set(
    company.products.filter(({ lob }) => user.lobs.includes(lob)).map(({ category }) => category),
  )
  return [{ code: 'All', name: 'All' }, ...own].map(({ code, name }) => ({ PC_Code: code, PC_Desc: name }))
}

type Line = Awaited<ReturnType<typeof linesOf>>[number]

/**
 * Lines of 50 on 1000 and 30 on 200 total 80 on 1200, about 6.7 percent, not the average of 5 and
 * 15. Without lines every sum is 0.
 */
const totalOf = (lines: readonly Line[]): Line => ({
  code: '',
  name: 'Total',
  sums: sumsBy((measure) => sumOf(lines, ({ sums }) => sums[measure]!)),
})

/** As the screen reads them, by the measures' titles. */
const figuresOf = ({ sums }: Line) =>
  Object.fromEntries(measuresOf(sums).map((measure, place) => [MEASURES[place]!, measure]))

/** A discount brings its percentage along. */
const COLUMNS: Record<string, Record<string, (line: Line) => string | number | null>> = {
  Name: { Name: ({ name }) => name },
  ...Object.fromEntries(
    MEASURES.map((measure) => [
      measure,
      {
        [`${measure} (₹)`]: ({ sums }: Line) => Math.round(sums[measure]!),
        ...(DISCOUNTS.includes(measure) && {
          // For other measures the condition is false, and spreading false adds no column.
          [`${measure} %`]: ({ sums }: Line) => percentageOf(sums, measure),
        }),
      },
    ]),
  ),
}

export const discounts: Handlers<DiscountService> = {
  'ProvisionalDiscount/GetPDSummary': {
    actor: 'Employee_Code',
    async answer(request, context) {
      const lines = await linesOf(context, request)
      return ok({
        Rows: lines.map(({ name, code, sums }) => ({
          Title: name,
          Code: code,
          Value_Data: measuresOf(sums),
        })),
        Totals: measuresOf(totalOf(lines).sums),
        Category_List: categoriesOf(context),
      })
    },
  },

  'ProvisionalDiscount/GetPDSummary_Excel': {
    actor: 'Employee_Code',
    async answer(request, context) {
      const lines = await linesOf(context, request)
      const columns = columnsNamed(request.Columns, COLUMNS)
      const shown = sortedAsShown(lines, request, figuresOf)
      // The total is added after sorting, so it stays at the bottom whatever the order.
      const sheet = sheetOf(`By ${levelOf(request).type}`, [...shown, totalOf(lines)], columns)
      return ok({ URL: await storeWorkbook(context, 'Discount tracker', sheet) })
    },
  },
}
