import { addressesOf, comeToRest, faultsOf, staysBlank } from '../steps/anyScreen'
import { expect, signIn, test } from '../steps/tova'

const BLANK_SAMPLES = ['TestScreen', 'Collection']

test.use({ viewport: { width: 360, height: 740 } })

for (const account of ['ti', 'zm', 'ti_ibex', 'support'])
  test(`every route opens cold for ${account}, as after a reload or by an old link`, async ({
    page,
    pageErrors,
  }) => {
    test.setTimeout(30 * 60_000)
    await signIn(page, account)
    const faults: string[] = []

    for (const { name, address } of await addressesOf(page)) {
      await page.goto('about:blank')
      await page.goto(address)
      await comeToRest(page)
      if (!BLANK_SAMPLES.includes(name) && (await staysBlank(page))) faults.push(`${name}: blank`)
      faults.push(...[...(await faultsOf(page)), ...pageErrors.splice(0)].map((fault) => `${name}: ${fault}`))
    }
    expect(faults).toEqual([])
  })
