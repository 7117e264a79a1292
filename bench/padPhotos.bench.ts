// On a phone whose storage is on disk: a private window keeps its own in memory.
import type { Page } from '@playwright/test'
import { fillDay } from '../e2e/steps/fieldWorkSteps'
import { attach, photo } from '../e2e/steps/newCustomerSteps'
import { everyCropTarget, openPad, pressOnInitiative } from '../e2e/steps/padSteps'
import { openSync, test } from '../e2e/steps/syncSteps'
import { answerBox, button, goHome, signIn, tab } from '../e2e/steps/tova'
import { timePress } from './painting'
import { median, report } from './report'

const ROUNDS = 5
const PHOTO_SIZE = 3 * 1024 * 1024

/** Of the page, its workers, and what the browser does for them with files and the line. */
async function processorTimeOf(page: Page) {
  // The processes belong to the whole browser, so the session is opened on the browser and not on
  // the page.
  const session = await page.context().browser()!.newBrowserCDPSession()
  const { processInfo } = await session.send('SystemInfo.getProcessInfo')
  await session.detach()
  // cpuTime is in seconds and grows while a process lives: 1.2 and 0.3 make 1,500 ms. Only the
  // difference between two readings says what a press has cost.
  return 1000 * processInfo.reduce((sum, { cpuTime }) => sum + cpuTime, 0)
}

/**
 * Reads the processor time on both sides of the press, and so includes what the browser does until
 * the dialog shows. No alert dialog may be open before, or the wait would end at once.
 */
async function measurePress(page: Page, name: string) {
  const before = await processorTimeOf(page)
  const time = await timePress(page, button(page, name), '[role=alertdialog]')
  return { time, processor: (await processorTimeOf(page)) - before }
}

test('a PAD record with two photos of 3 MB, beside one without', async ({ switchOn, service, line }) => {
  const { initiative } = everyCropTarget(service)
  let onLine = 0
  // Times the request from its arrival until the reply has been handed over for sending. next()
  // passes it on, so the service still answers it.
  line.SaveSubmitPADData = (_request, response, next) => {
    const arrivedAt = performance.now()
    response.on('finish', () => (onLine = performance.now() - arrivedAt))
    next()
  }
  const page = await switchOn()
  await signIn(page, 'ti')

  async function measure(photos: string[]) {
    await openPad(page)
    await pressOnInitiative(page, initiative, 'New Record')
    await fillDay(page, 'Date')
    for (const name of photos) await attach(page, 'Add Attachment', photo(name, PHOTO_SIZE))
    const saving = await measurePress(page, 'Save')
    // Answered before the next timed press, which waits for the same kind of dialog.
    await answerBox(page, 'The record waits on this device')
    await openSync(page)
    await tab(page, 'Requests').click()
    const sending = await measurePress(page, 'Send Requests')
    await answerBox(page, 'Sync Completed!!')
    await goHome(page)
    return { saving, sending, onLine }
  }

  for (const photos of [[], ['Meeting.png', 'Field.png']]) {
    const rounds: Awaited<ReturnType<typeof measure>>[] = []
    while (rounds.length < ROUNDS) rounds.push(await measure(photos))
    // Takes the median of each figure by itself, so the figures printed may come from different
    // rounds.
    const show = (
      what: string,
      figureOf: (round: Awaited<ReturnType<typeof measure>>) => number,
      aim?: string,
    ) => report(`PAD record, ${photos.length} photos: ${what}`, median(rounds.map(figureOf)), 'ms', aim)
    // The record without photos is the yardstick and has no aim of its own.
    const aim = photos.length ? 'twice as long as without' : undefined
    show('saving it', ({ saving }) => saving.time, aim)
    show('processor time meanwhile', ({ saving }) => saving.processor, aim)
    show('sending it', ({ sending }) => sending.time, aim && `${aim}, beside the next`)
    show('of that on the line and at the service', ({ onLine }) => onLine)
    show('processor time meanwhile', ({ sending }) => sending.processor, aim)
  }
})
