import type { Page } from '@playwright/test'
import { createCompany } from '../../service/company'
import { sendsPlainReplies } from '../../service/testing/plainService'
import { startService } from '../../service/testing/testService'
import {
  comeToRest,
  faultsOf,
  faultsWhenEnlarged,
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

for (const account of new Set([...Object.keys(ways), ...Object.keys(decisions)]))
  test(`${account} sees and decides all on what the service is known to send`, async ({
    page,
    service,
    pageErrors,
  }) => {
    test.slow()
    await prepare[account]?.(service)
    await signIn(page, account)
    const accepted = watchWrites(page)
    const faults: string[] = []

    for (const [name, way] of Object.entries(ways[account] ?? {})) {
      const found = await follow(page, way, pageErrors)
      const screen = await screenOnShow(page)
      if (screen !== name) found.push(`came to ${screen}`)
      found.push(...(await faultsWhenEnlarged(page)))
      faults.push(...found.map((fault) => `${name}: ${fault}`))
    }
    for (const [path, way] of Object.entries(decisions[account] ?? {})) {
      accepted.length = 0
      faults.push(...(await follow(page, way, pageErrors)).map((fault) => `${path}: ${fault}`))
      await expect.soft(() => expect(accepted).toContain(path)).toPass({ timeout: 5000 })
    }
    expect(faults).toEqual([])
  })
