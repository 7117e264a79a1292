// The older tracker: one customer's stock by pack, on one day.
import type { LiquidityTrackerService, TrackerLine } from '@/features/liquidity/tracker/contract'
import { calculateLSOM } from '@/features/liquidity/tracker/lines'
import {
  addDays,
  createRandom,
  dateText,
  matcher,
  maySee,
  type Company,
  type Customer,
  type Day,
} from '../../company'
import { dayOfText } from '../../server/dates'
import {
  featureState,
  notFound,
  ok,
  refuse,
  type Context,
  type Handlers,
  type Received,
} from '../../server/handler'
import { demoPlaceOf } from '../../server/places'
import { visibleCustomer } from '../customers/customerRecords'

interface Tracker {
  id: string
  customer: Customer
  retailer: string
  day: Day
  lines: TrackerLine[]
}

const EXISTS = { Code: 301, Data: 'The customer has a record of that day already.' }

const nextId = (trackers: Tracker[]) => String(7001 + trackers.length)

export const trackersOf = featureState((company) => {
  const random = createRandom('tracker')
  const trackers: Tracker[] = []
  for (const territory of demoPlaceOf(company).parent!.territories) {
    const customers = [...company.customers.values()].filter((customer) => customer.territory === territory)
    customers.slice(-8).forEach((customer, position) => {
      const packs = [...company.materials.values()].filter(({ lob }) => lob === customer.lob)
      const lines = random.sample(packs, random.int(2, 5)).map(({ code }) => ({
        Product_ID: code,
        SOMOS: String(random.int(20, 200)),
        SS: String(random.int(10, 150)),
        EOMCS: String(random.int(0, 30)),
      }))
      const day = addDays(company.today, -Math.floor(position / 3))
      trackers.push({ id: nextId(trackers), customer, retailer: '', day, lines: linesOf(company, lines) })
    })
  }
  return trackers
})

function linesOf(company: Company, sent: Partial<Received<TrackerLine>>[] = []): TrackerLine[] {
  if (new Set(sent.map(({ Product_ID }) => Product_ID)).size < sent.length) refuse('An SKU is listed twice.')
  return sent.map(({ Product_ID = '', SOMOS = '', SS = '', EOMCS = '' }, position) => {
    const material = company.materials.get(Product_ID) ?? refuse('A line has no SKU.')
    if (!SS || ![SOMOS, SS, EOMCS].every((figure) => /^\d{0,15}$/.test(figure)))
      refuse(`The stock of ${material.name} is not a whole number.`)
    const figures = { SOMOS, SS, EOMCS }
    return {
      Product_ID,
      Product_Name: material.name,
      ...figures,
      LSOM: calculateLSOM(figures),
      Sales: '0',
      Last_Stock: '0',
      DETAILS_UID: String(position + 1),
    }
  })
}

function visibleTracker(context: Context, id: string | undefined) {
  const tracker = trackersOf(context.company).find((tracker) => tracker.id === id) ?? notFound()
  visibleCustomer(context, tracker.customer.code)
  return tracker
}

const hasTwin = (company: Company, { id, customer, retailer, day }: Tracker) =>
  trackersOf(company).some(
    (other) =>
      other.id !== id && other.customer === customer && other.retailer === retailer && other.day === day,
  )

const headOf = ({ id, customer, day }: Tracker) => ({
  LIQUIDITY_TRACKER_ID: id,
  CUSTOMER_CODE: customer.code,
  Customer_Name: customer.name,
  MONTH_YEAR: dateText(day),
})

const RECORD = { ListAdd: [{}], ListDelete: [{}] } as const

export const liquidityTracker: Handlers<LiquidityTrackerService> = {
  'LiquidityTracker/GetLiquidityTrackerList': {
    actor: null,
    answer({ Territory_Code, MONTH_YEAR }, { company, user }) {
      const [isWanted, wantedDay] = [matcher(Territory_Code), dayOfText(MONTH_YEAR)]
      const found = trackersOf(company).filter(
        ({ customer, day }) => day === wantedDay && isWanted(customer.territory.id) && maySee(user, customer),
      )
      return ok({
        LiquidityTrackerFilter: found.toReversed().map((tracker) => ({
          ...headOf(tracker),
          Line_Count: tracker.lines.length,
          Territory_Name: tracker.customer.territory.title,
          Region_Name: tracker.customer.territory.region.title,
          State_Name: tracker.customer.territory.state.title,
        })),
      })
    },
  },

  'LiquidityTracker/GetLiquidityTracker': {
    actor: null,
    answer({ LIQUIDITY_TRACKER_ID }, context) {
      const tracker = visibleTracker(context, LIQUIDITY_TRACKER_ID)
      return ok({ ...headOf(tracker), RETAILER_ID: tracker.retailer, LiquidityTrackerArray: tracker.lines })
    },
  },

  'LiquidityTracker/AddLiquidityTracker': {
    actor: null,
    nested: { LiquidityTracker: RECORD },
    created: ({ Code, Data }) => (Code === 200 ? `Liquidity record ${Data}` : undefined),
    answer({ LiquidityTracker: sent }, context) {
      const { company } = context
      const tracker = {
        id: nextId(trackersOf(company)),
        customer: visibleCustomer(context, sent?.CUSTOMER_CODE),
        retailer: sent.RETAILER_ID ?? '',
        day: dayOfText(sent.MONTH_YEAR),
        lines: linesOf(company, sent.ListAdd),
      }
      if (hasTwin(company, tracker)) return EXISTS
      trackersOf(company).push(tracker)
      return ok(tracker.id)
    },
  },

  'LiquidityTracker/UpdateLiquidityTracker': {
    actor: null,
    nested: { LiquidityTracker: RECORD, LiquidityTrackerArray: [{}], ListDelete: [{}] },
    answer(request, context) {
      const sent = request.LiquidityTracker ?? { ...request, ListAdd: request.LiquidityTrackerArray }
      const tracker = visibleTracker(context, sent.LIQUIDITY_TRACKER_ID)
      const change = { day: dayOfText(sent.MONTH_YEAR), lines: linesOf(context.company, sent.ListAdd) }
      if (hasTwin(context.company, { ...tracker, ...change })) return EXISTS
      return ok(Object.assign(tracker, change).id)
    },
  },

  'LiquidityTracker/GetProductByPG': {
    actor: null,
    answer: ({ Product_Category }, { company, user }) =>
      ok({
        LiquidityTrackerProductList: company.products
          .filter(({ lob, category }) => category.code === Product_Category && user.lobs.includes(lob))
          .map(({ code, name }) => ({ Product_Code: code, Product_Name: name })),
      }),
  },
}
