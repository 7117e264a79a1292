import type { Page } from '@playwright/test'
import { comeToRest, goTo, pressNamed, pressRow, pressTick, putBoxesAway } from '../steps/anyScreen'
import { customerTicks, SAVED } from '../steps/collectionSteps'
import { pick } from '../steps/choices'
import { confirmChoice } from '../steps/planningSteps'
import { answerBox, button, expect, signIn, TABLET, test } from '../steps/tova'
import { adhocField } from '../steps/forecastSteps'
import type { Way } from './ways'

const press = (name: string) => (page: Page) => pressNamed(page, name)
const rowAt = (place: number) => (page: Page) => pressRow(page, place)
const tick = (page: Page) => pressTick(page)

/** Two records of a kind, each come to by a list of its own. */
type Road = [first: Way, second: Way]

const inKilograms = [press('KG/LTR'), press('OK')]
/** Whoever comes straight from a task isn't asked again. */
async function asSeller(page: Page) {
  if (await page.getByRole('dialog', { name: 'Role' }).isVisible()) await confirmChoice(page, 'Role', 'TI')
}
const at = (location: string) => async (page: Page) => {
  if (!(await page.getByRole('dialog', { name: 'Location' }).isVisible())) await pressNamed(page, 'Location')
  await confirmChoice(page, 'Location', location)
}

/** A list's first two records. */
const bothOf = (list: string, onRecord: Way[1][] = []): Road => [
  [list, asSeller, rowAt(0), ...onRecord],
  [list, asSeller, rowAt(1), ...onRecord],
]

const adhocOf = (territory: string): Way => [
  '/Forecast/AdhocFcSummary',
  asSeller,
  press('New Adhoc Forecast'),
  press(territory),
  press('OK'),
  rowAt(0),
]

const firstCollectionOf = (territory: string): Way => [
  '/Collection/Summary',
  press('Open Plans'),
  (page) => pick(page, 'Role', 'TI'),
  (page) => pick(page, 'Area', territory),
  press('Ok'),
  rowAt(0),
]

const roads: Record<string, Record<string, Road>> = {
  roles: {
    'forecast plan': bothOf('/Forecast/ForecastSummaryNew'),
    'forecast products': bothOf('/Forecast/ForecastSummaryNew', [press('Products'), press('Add')]),
    'forecast entry': bothOf('/Forecast/ForecastSummaryNew', [
      press('Products'),
      press('Add'),
      tick,
      press('Continue'),
    ]),
    'forecast, first version': bothOf('/Forecast/ForecastSummary'),
    'SKU entry, first version': bothOf('/Forecast/ForecastSummary', [
      press('Unplanned'),
      tick,
      press('Plan SKUs'),
      ...inKilograms,
    ]),
    'ad hoc forecast': [adhocOf('Guntur'), adhocOf('Tenali')],
    'ad hoc SKUs': [
      [...adhocOf('Guntur'), press('Add')],
      [...adhocOf('Tenali'), press('Add')],
    ],
    'collection plan': [
      ['/CollectionPlanHome', asSeller, at('Guntur'), rowAt(0)],
      ['/CollectionPlanHome', asSeller, at('Tenali'), rowAt(0)],
    ],
    'collection plan, first version': [firstCollectionOf('Guntur'), firstCollectionOf('Tenali')],
    "a slab's customers": [
      [...firstCollectionOf('Guntur'), rowAt(0)],
      [...firstCollectionOf('Tenali'), rowAt(0)],
    ],
  },
}

interface Shown {
  position: number
  text: string
  requests: string[]
}

/** The reads that a screen begins, by path and fields. */
function watchReads(page: Page) {
  const reads: string[] = []
  page.on('request', (request) => {
    if (request.method() === 'POST') reads.push(`${request.url().split('/api/')[1]} ${request.postData()}`)
  })
  return reads
}

const positionOf = (page: Page) => page.evaluate(() => Number(history.state.position))

async function look(page: Page, reads: string[]): Promise<Shown> {
  await comeToRest(page)
  const text = await page.locator('.page:visible').innerText()
  return { position: await positionOf(page), text, requests: reads.splice(0) }
}

async function follow(page: Page, [place, ...steps]: Way) {
  await putBoxesAway(page)
  await goTo(page, place)
  for (const step of steps) {
    await step(page)
    await comeToRest(page)
  }
}

for (const [account, kinds] of Object.entries(roads))
  test(`${account} is back at his own record after another one of its kind`, async ({ page }) => {
    await page.setViewportSize(TABLET)
    await signIn(page, account)
    const reads = watchReads(page)
    for (const [kind, [first, second]] of Object.entries(kinds))
      await test.step(kind, async () => {
        if (process.env.ONLY && !kind.includes(process.env.ONLY)) return
        await follow(page, first)
        const before = await look(page, reads)
        await follow(page, second)
        expect((await look(page, reads)).text).not.toBe(before.text)
        while ((await positionOf(page)) !== before.position) {
          reads.length = 0
          await page.goBack()
          await comeToRest(page)
        }
        // The entry screens ask for the unit again.
        if (await page.getByRole('dialog').isVisible()) for (const step of inKilograms) await step(page)
        const after = await look(page, reads)
        expect(after.text).toBe(before.text)
        const asked = new Set(before.requests.map((request) => request.split(' ')[0]))
        const again = after.requests.filter((request) => asked.has(request.split(' ')[0]))
        expect(before.requests).toEqual(expect.arrayContaining(again))
      })
  })

const backBy = async (page: Page, steps: number) => {
  await page.evaluate((steps) => history.go(-steps), steps)
  await comeToRest(page)
}

test('what is entered on the way back goes into the plan that the heading names', async ({ page }) => {
  await page.setViewportSize(TABLET)
  await signIn(page, 'roles')
  const [guntur, tenali] = roads.roles!['forecast entry']!
  await follow(page, guntur)
  await follow(page, tenali)
  await backBy(page, 4)
  await expect(page.locator('header')).toContainText('Guntur')
  await page.getByRole('textbox').first().fill('50')
  const saving = page.waitForRequest(/SaveProductDetail/)
  await button(page, 'Save').click()
  expect((await saving).postDataJSON()).toMatchObject({ Territory_Code: '1166' })
  await answerBox(page, 'Saved successfully!')
  await expect(page.locator('header')).toContainText('Guntur')

  const [adhoc, other] = roads.roles!['ad hoc SKUs']!
  await follow(page, adhoc)
  const sku = page.getByRole('checkbox').first()
  const name = (await sku.getAttribute('aria-label'))!
  await follow(page, other)
  await backBy(page, 4)
  await sku.click()
  await adhocField(page, name).fill('30')
  await button(page, 'Continue').click()
  await expect(page.locator('header')).toContainText('Guntur')
  await expect(adhocField(page, name)).toHaveValue('30')
})

test('customers who are chosen on the way back reach their plan', async ({ page }) => {
  await page.setViewportSize(TABLET)
  await signIn(page, 'ti')
  const customers: Way = [
    '/Collection/Summary',
    press('Open Plans'),
    press('Ok'),
    rowAt(0),
    press('Customers of 0-30 days'),
  ]
  await follow(page, customers)
  await follow(page, customers)
  await backBy(page, 4)
  await customerTicks(page).nth(1).click()
  await button(page, 'OK').click()
  await expect(button(page, 'Customers of 0-30 days')).toHaveText(/1 of \d+$/)
  await button(page, 'Save').click()
  await answerBox(page, SAVED)
})
