// Who opens one record, by the menu another of its kind, and goes back, works on the first one again.
import type { Page } from '@playwright/test'
import { comeToRest, goTo, pressNamed, pressRow, pressTick, putBoxesAway } from '../steps/anyScreen'
import { pick } from '../steps/choices'
import { customerTicks, SAVED } from '../steps/collectionSteps'
import { adhocField, chooseView } from '../steps/forecastSteps'
import { confirmChoice } from '../steps/planningSteps'
import { answerBox, button, expect, signIn, TABLET, test } from '../steps/tova'
import type { Way } from './ways'

type Step = Way[1]
/** The ways to two records of a kind. */
type Pair = [first: Way, second: Way]

const press = (name: string) => (page: Page) => pressNamed(page, name)
const rowAt = (place: number) => (page: Page) => pressRow(page, place)
const tick = (page: Page) => pressTick(page)
const secondTick = (page: Page) => pressTick(page, 1)
const columnAt = (place: number) => (page: Page) => page.locator('thead button').nth(place).click()
const view = (menu: string, item: string) => (page: Page) => chooseView(page, menu, item)
const inKilograms = [press('KG/LTR'), press('OK')]

const isAsked = (page: Page, title: string) =>
  page.getByRole('dialog', { name: title, exact: true }).isVisible()

/** Whoever comes straight from a task isn't asked again. */
const as = (role: string) => async (page: Page) => {
  if (await isAsked(page, 'Role')) await confirmChoice(page, 'Role', role)
}
const asSeller = as('TI')

const at = (location: string) => async (page: Page) => {
  if (!(await isAsked(page, 'Location'))) await pressNamed(page, 'Location')
  await confirmChoice(page, 'Location', location)
}

const bothOf = (wayTo: (place: number) => Way): Pair => [wayTo(0), wayTo(1)]

const TERRITORIES = ['Guntur', 'Tenali'] as const
const inBoth = (wayTo: (territory: string) => Way): Pair => [wayTo(TERRITORIES[0]), wayTo(TERRITORIES[1])]

const forecast = (role: string, ...onPlan: Step[]) =>
  bothOf((place) => ['/Forecast/ForecastSummaryNew', as(role), rowAt(place), ...onPlan])
const firstForecast = (role: string, ...onPlan: Step[]) =>
  bothOf((place) => ['/Forecast/ForecastSummary', as(role), rowAt(place), ...onPlan])
const adhoc = (...onPlan: Step[]) =>
  inBoth((territory) => [
    '/Forecast/AdhocFcSummary',
    asSeller,
    press('New Adhoc Forecast'),
    press(territory),
    press('OK'),
    rowAt(0),
    ...onPlan,
  ])
const typedCollection = (...onPlan: Step[]) =>
  inBoth((territory) => [
    '/Collection/Summary',
    press('Open Plans'),
    (page) => pick(page, 'Role', 'TI'),
    (page) => pick(page, 'Area', territory),
    press('Ok'),
    rowAt(0),
    ...onPlan,
  ])
const stock = (...onList: Step[]) =>
  inBoth((territory) => [
    '/LiquidityTrackingSummary',
    asSeller,
    press('Track Stock'),
    press(territory),
    press('OK'),
    // The month's tracking type.
    press('OK'),
    ...onList,
  ])

const FORECAST_ENTRY = forecast('TI', press('Products'), press('Add'), tick, press('Continue'))
const ADHOC_SKUS = adhoc(press('Add'))

interface Records {
  account: string
  pairs: Record<string, Pair>
}

const records: Record<string, Records> = {
  "a seller's forecasts": {
    account: 'roles',
    pairs: {
      plan: forecast('TI'),
      'products to choose': forecast('TI', press('Products'), press('Add')),
      entry: FORECAST_ENTRY,
      'plan, first version': firstForecast('TI'),
      'entry, first version': firstForecast(
        'TI',
        press('Unplanned'),
        tick,
        press('Plan SKUs'),
        ...inKilograms,
      ),
      'ad hoc': adhoc(),
      'ad hoc SKUs': ADHOC_SKUS,
    },
  },
  "a seller's collections and stock": {
    account: 'roles',
    pairs: {
      'collection plan': inBoth((territory) => ['/CollectionPlanHome', asSeller, at(territory), rowAt(0)]),
      'collection plan, first version': typedCollection(),
      "a slab's customers": typedCollection(rowAt(0)),
      stock: stock(),
      'stock entry': stock(rowAt(0)),
    },
  },
  "a regional manager's approvals": {
    account: 'roles',
    pairs: {
      forecast: forecast('RSM'),
      'forecast, first version': firstForecast('RSM'),
      stock: [
        ['/LiquidityTrackingSummary', as('RSM'), rowAt(0)],
        ['/LiquidityTrackingSummary', as('RSM'), press('Completed'), rowAt(0)],
      ],
    },
  },
  "a regional manager's rejections": {
    account: 'rsm',
    pairs: {
      credit: [
        ['/CreditLimit/Summary', tick, secondTick, press('Reject')],
        ['/Unblock/Summary', tick, secondTick, press('Reject')],
      ],
    },
  },
  "a zone manager's figures": {
    account: 'zm',
    pairs: {
      "a member's incentive": bothOf((place) => [
        '/Incentive/Summary',
        press('Team Performance'),
        rowAt(place),
      ]),
      'the PAD heat map': [
        ['/PAD/PADHeatMap', view('Comparison', 'PAD VS BRENVIK MI'), view('Items', 'CROP')],
        ['/PAD/PadDashboard', (page) => goTo(page, '/PAD/PADHeatMap')],
      ],
      'a label of the dispatch heat map': bothOf((place) => [
        '/DispatchPlanning/heatMap',
        columnAt(place + 1),
      ]),
    },
  },
}

/** The reads that screens begin, by path and fields. */
function watchReads(page: Page) {
  const reads: string[] = []
  page.on('request', (request) => {
    if (request.method() === 'POST') reads.push(`${request.url().split('/api/')[1]} ${request.postData()}`)
  })
  return reads
}

const positionOf = (page: Page) => page.evaluate(() => Number(history.state.position))
const shownText = (page: Page) => page.locator('.page:visible').innerText()

async function follow(page: Page, [place, ...steps]: Way) {
  await putBoxesAway(page)
  await goTo(page, place)
  for (const step of steps) {
    await step(page)
    await comeToRest(page)
  }
}

async function backBy(page: Page, steps: number) {
  await page.evaluate((steps) => history.go(-steps), steps)
  await comeToRest(page)
}

for (const [what, { account, pairs }] of Object.entries(records))
  test(`${what} show and ask for their own on the way back from another one`, async ({ page }) => {
    await page.setViewportSize(TABLET)
    await signIn(page, account)
    const reads = watchReads(page)
    for (const [kind, [first, second]] of Object.entries(pairs))
      await test.step(kind, async () => {
        reads.length = 0
        await follow(page, first)
        const own = { text: await shownText(page), position: await positionOf(page), reads: [...reads] }
        await follow(page, second)
        expect(await shownText(page)).not.toBe(own.text)

        while ((await positionOf(page)) !== own.position) {
          reads.length = 0
          await backBy(page, 1)
        }
        if (await isAsked(page, 'Enter Quantities In')) for (const step of inKilograms) await step(page)
        await comeToRest(page)
        expect(await shownText(page)).toBe(own.text)
        const paths = own.reads.map((read) => read.split(' ')[0])
        const again = reads.filter((read) => paths.includes(read.split(' ')[0]))
        expect(own.reads).toEqual(expect.arrayContaining(again))
      })
  })

test('what is entered after several steps back goes into the plan that the heading names', async ({
  page,
}) => {
  await page.setViewportSize(TABLET)
  await signIn(page, 'roles')
  const heading = page.locator('.page:visible header')
  for (const way of FORECAST_ENTRY) await follow(page, way)
  await backBy(page, 4)
  await expect(heading).toContainText(TERRITORIES[0])
  for (const month of [0, 1]) await page.getByRole('textbox').nth(month).fill('50')
  const saving = page.waitForRequest(/SaveProductDetail/)
  await button(page, 'Save').click()
  expect((await saving).postDataJSON()).toMatchObject({ Territory_Code: '1166' })
  await answerBox(page, 'Saved successfully!')
  await expect(heading).toContainText(TERRITORIES[0])

  await follow(page, ADHOC_SKUS[0])
  const sku = page.getByRole('checkbox').first()
  const name = (await sku.getAttribute('aria-label'))!
  await follow(page, ADHOC_SKUS[1])
  await backBy(page, 4)
  await sku.click()
  await adhocField(page, name).fill('30')
  await button(page, 'Continue').click()
  await expect(heading).toContainText(TERRITORIES[0])
  await expect(adhocField(page, name)).toHaveValue('30')
})

test('customers who are ticked after several steps back reach their plan', async ({ page }) => {
  await page.setViewportSize(TABLET)
  await signIn(page, 'ti')
  const slab = 'Customers of 0-30 days'
  const customers: Way = ['/Collection/Summary', press('Open Plans'), press('Ok'), rowAt(0), press(slab)]
  for (const way of [customers, customers]) await follow(page, way)
  await backBy(page, 4)
  await customerTicks(page).nth(1).click()
  await button(page, 'OK').click()
  await expect(button(page, slab)).toHaveText(/1 of \d+$/)
  await button(page, 'Save').click()
  await answerBox(page, SAVED)
})
