/*
 * Measures a record with 500 farmers uploaded from a sheet: opening their dialog, and then typing
 * in one field among them. The upload is done at full speed, and the processor is throttled only
 * for the timed part.
 */
import * as pad from '../e2e/steps/padSteps'
import { expect, signIn, test, field } from '../e2e/steps/tova'
import { slowDown, timePress, timesOfTyping } from './painting'
import { median, report } from './report'

const FARMERS = 500
const OPENINGS = 5

test('a PAD record with five hundred uploaded farmers', async ({ page, service }) => {
  await signIn(page, 'ti')
  await pad.openPad(page)
  await pad.pressOnInitiative(page, pad.everyCropTarget(service).initiative, 'New Record')
  await pad.openFarmers(page)
  await pad.uploadSheet(
    page,
    ['Farmer Name', 'Farmer Mobile', 'Acres Covered'],
    Array.from({ length: FARMERS }, (_, index) => ['Asha More', 9_000_000_000 + index, 2]),
  )
  await expect(pad.farmerDialog(page)).toContainText(`${FARMERS} farmers`)
  await slowDown(page)

  const openings: number[] = []
  // The upload leaves the dialog open, so each round closes it first and ends with it open, as the
  // typing below needs.
  while (openings.length < OPENINGS) {
    await pad.pressInFarmers(page, 'Close')
    // A dialog still in the page would satisfy the awaited selector at once.
    await expect(pad.farmerDialog(page)).toHaveCount(0)
    const opener = page.getByRole('button', { name: 'Farmer Information' })
    openings.push(await timePress(page, opener, '[aria-label="Farmer Name 1"]'))
  }
  report('PAD: opening 500 farmers, processor slowed four times, median', median(openings), 'ms', 'under 300')
  await field(page, 'Acres 2').fill('')
  const keys = await timesOfTyping(field(page, 'Acres 2'), ['12.5', '340', '7.25'])
  report('PAD: keystroke to paint among them, median', median(keys), 'ms', 'under 50')
})
