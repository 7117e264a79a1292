import { readFile } from 'node:fs/promises'
import type { Locator } from '@playwright/test'
import { readWorkbook } from '../../service/testing/testWorkbooks'
import { expect } from './tova'

/** Presses the button, and gives the sheets of the workbook that the browser saves. */
export async function downloadWorkbook(button: Locator) {
  const [download] = await Promise.all([button.page().waitForEvent('download'), button.click()])
  expect(download.suggestedFilename()).toMatch(/\.xlsx$/)
  return readWorkbook(await readFile(await download.path()))
}
