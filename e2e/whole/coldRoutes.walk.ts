/*
 * Opens the addresses that each account can reach, one by one and each in a freshly loaded
 * document. Faults are collected under the name of the screen and compared with an empty list only
 * at the end, so one run names them all. The accounts' addresses are dealt out to several tests
 * that can run side by side.
 */
import { addressesOf, comeToRest, faultsOf, faultsWhenEnlarged, staysBlank } from '../steps/anyScreen'
import { expect, signIn, test } from '../steps/tova'

const BLANK_SAMPLES = ['TestScreen', 'Collection']

test.use({ viewport: { width: 360, height: 740 } })

/** One look at each screen with enlarged text is enough. */
const ENLARGING = 'ti'

/** Several workers take a part each, so that the run doesn't end on one long walk. */
const PARTS = 6

const walks = ['ti', 'zm', 'ti_ibex', 'support'].flatMap((account) =>
  Array.from({ length: PARTS }, (_, part) => ({ account, part })),
)

for (const { account, part } of walks)
  test(`every route opens cold for ${account}, as after a reload or by an old link (${part + 1} of ${PARTS})`, async ({
    page,
    pageErrors,
  }) => {
    test.slow()
    await signIn(page, account)
    const faults: string[] = []

    // With six parts, the first takes places 0, 6, 12 and so on. The parts cover everything only
    // if the addresses come in the same order each time.
    const addresses = (await addressesOf(page)).filter((_, place) => place % PARTS === part)
    expect(addresses).not.toEqual([])
    for (const { name, address } of addresses) {
      // Going straight to an address that differs only after the # wouldn't load the document
      // again.
      await page.goto('about:blank')
      await page.goto(address)
      await comeToRest(page)
      if (!BLANK_SAMPLES.includes(name) && (await staysBlank(page))) faults.push(`${name}: blank`)
      const found = await faultsOf(page)
      if (account === ENLARGING) found.push(...(await faultsWhenEnlarged(page)))
      // splice(0) empties the shared list, so an error is put down to the screen where it arose
      // and not to the next one too.
      faults.push(...[...found, ...pageErrors.splice(0)].map((fault) => `${name}: ${fault}`))
    }
    expect(faults).toEqual([])
  })
