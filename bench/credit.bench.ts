/*
 * Measures how long a tick takes to show in a list of 500 credit requests. The requests are filed
 * straight into the service's register and played forward before the browser signs in, so the
 * screen finds them waiting. Each press is then timed with the processor throttled, and the median
 * is printed.
 */
import { openSummary } from '../e2e/steps/creditSteps'
import { signIn, test } from '../e2e/steps/tova'
import { holderOf } from '../service/company'
import { fileLimitRequest } from '../service/features/credit/limitRecords'
import { limitsOf } from '../service/features/credit/limits'
import { DOMESTIC } from '../service/features/credit/requests'
import { playApproval } from '../service/server/approvals'
import { slowDown, timePress } from './painting'
import { median, report } from './report'

const PENDING = 500
const PRESSES = 21

test('a tick among many pending requests', async ({ page, service: { company } }) => {
  const register = limitsOf(company)
  register.clear()
  const customers = [...company.customers.values()].filter(({ lob }) => DOMESTIC.lobs.includes(lob))
  for (const customer of customers.slice(0, PENDING)) {
    const { today: day } = company
    const requester = holderOf(company, 'TI', customer.territory.id)!
    const asking = { line: DOMESTIC, requester, customer, day, till: day, justification: 'Season' }
    const { approval } = fileLimitRequest(company, register, asking, { Customer_Proposed_CL_Amt: 1 })
    playApproval(approval, day, approval.steps.length - 1)
  }
  await signIn(page, 'cfo')
  await openSummary(page, 'Enhance Credit Limit')
  await page.getByRole('button', { name: `My Pending ${PENDING}` }).waitFor()
  await slowDown(page)

  const times: number[] = []
  for (let press = 0; press < PRESSES; press++) {
    // Over 21 presses each of the first seven boxes is pressed three times, so both ticking and
    // unticking are timed.
    const box = page.getByRole('checkbox').nth(press % 7)
    // Read before the press, since the awaited outcome must not hold yet: for an unticked box it
    // is aria-checked="true".
    const [label, isTicked] = [await box.getAttribute('aria-label'), await box.isChecked()]
    times.push(await timePress(page, box, `[aria-label="${label}"][aria-checked="${!isTicked}"]`))
  }
  report(
    `Credit: a tick among ${PENDING} requests, processor slowed 4x, median`,
    median(times),
    'ms',
    'under 50',
  )
})
