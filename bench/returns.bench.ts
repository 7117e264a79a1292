/*
 * Measures how long a decision takes to show in the middle of a return of 30 lines. The return is
 * lengthened in the service's memory before the sign-in, so the screen loads it as it then stands.
 */
import { decisionOf, openRequest, openReturns, returnLines } from '../e2e/steps/returnSteps'
import { signIn, test } from '../e2e/steps/tova'
import { returnsOf } from '../service/features/returns/samples'
import { median, report } from './report'
import { slowDown, timePress } from './painting'

const LINES = 30
/**
 * In the order in which successive presses bring them; in another order the wait for a label would
 * find no end.
 */
const DECISIONS = ['Approved', 'Rejected', 'Not decided']

test('a decision in a long return', async ({ page, service }) => {
  const request = returnsOf(service.company).requests.get('SR100008')!
  const line = request.lines[0]!
  const batches = ['A', 'B', 'C'].map((number) => ({ ...line.batches[0]!, number }))
  request.lines = [...service.company.materials.values()]
    .slice(0, LINES)
    .map((material) => ({ ...line, code: material.code, material, batches }))

  await signIn(page, 'rsm')
  await openReturns(page)
  await openRequest(page, request.code, 'For Approval')
  const decision = decisionOf(returnLines(page).nth(LINES / 2))
  // An id of its own lets the selector below find this control and none of the others.
  await decision.evaluate((control) => (control.id = 'timed'))
  await slowDown(page)

  const times: number[] = []
  for (let round = 0; round < 7; round++)
    for (const outcome of DECISIONS)
      times.push(await timePress(page, decision, `#timed[aria-label$="${outcome}"]`))
  report(`Return of ${LINES} lines, processor slowed 4x: a decision`, median(times), 'ms', 'under 50')
})
