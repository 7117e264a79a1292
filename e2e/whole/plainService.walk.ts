import type { Page } from '@playwright/test'
import { createCompany } from '../../service/company'
import { sendsPlainReplies } from '../../service/testing/plainService'
import { startService } from '../../service/testing/testService'
import {
  comeToRest,
  faultsOf,
  faultsWhenEnlarged,
  faultsWhenLow,
  goTo,
  putBoxesAway,
  screenOnShow,
} from '../steps/anyScreen'
import { expect, signIn, test as base } from '../steps/tova'
import { decisions, prepare, ways, type Way } from './ways'

const test = base.extend({
  async service({ companySize }, use) {
    const company = createCompany(new Date(), companySize)
    const service = await startService({ base: '/field/tova/', intercept: sendsPlainReplies }, company)
    await use(service)
    await service.close()
  },
})

/** Goes there and looks at every screen on the way. Gives what is wrong with them. */
async function follow(page: Page, [place, ...presses]: Way, pageErrors: string[]) {
  const faults: string[] = []
  await putBoxesAway(page)
  for (const step of [() => goTo(page, place), ...presses]) {
    await step(page).catch((error) => faults.push(`${String(error).split('\n')[0]}`))
    await comeToRest(page)
    faults.push(...(await faultsOf(page)), ...pageErrors.splice(0))
    if (faults.length) break
  }
  return faults
}

/** The paths of the writes that the service has accepted, as they come in. */
function watchWrites(page: Page) {
  const accepted: string[] = []
  page.on('response', async (response) => {
    const reply = await response.json().catch(() => null)
    if (reply?.Code === 200) accepted.push(response.url().split('/api/')[1]!)
  })
  return accepted
}

interface Leg {
  way: Way
  /** The screen that it ends on, or the path by which its decision goes out. */
  screen?: string
  path?: string
}

const legsOf = (account: string): Leg[] => [
  ...Object.entries(ways[account] ?? {}).map(([screen, way]) => ({ way, screen })),
  ...Object.entries(decisions[account] ?? {}).map(([path, way]) => ({ way, path })),
]

/** Several workers take a part each, so that the run doesn't end on one long walk. */
const LEGS = 18

const walks = [...new Set([...Object.keys(ways), ...Object.keys(decisions)])].flatMap((account) => {
  const legs = legsOf(account)
  const parts = Math.ceil(legs.length / LEGS)
  return Array.from({ length: parts }, (_, part) => ({
    account,
    legs: legs.filter((_, place) => place % parts === part),
    part: `${part + 1} of ${parts}`,
  }))
})

for (const { account, legs, part } of walks)
  test(`${account} sees and decides all on what the service is known to send (${part})`, async ({
    page,
    service,
    pageErrors,
  }) => {
    test.slow()
    await prepare[account]?.(service)
    await signIn(page, account)
    const accepted = watchWrites(page)
    const faults: string[] = []

    for (const { way, screen, path } of legs) {
      accepted.length = 0
      const found = await follow(page, way, pageErrors)
      const shown = await screenOnShow(page)
      if (screen && shown !== screen) found.push(`came to ${shown}`)
      if (screen) found.push(...(await faultsWhenEnlarged(page)), ...(await faultsWhenLow(page)))
      faults.push(...found.map((fault) => `${screen ?? path}: ${fault}`))
      if (path) await expect.soft(() => expect(accepted).toContain(path)).toPass({ timeout: 5000 })
    }
    expect(faults).toEqual([])
  })
