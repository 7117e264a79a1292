/*
 * Drives a customer's portfolio in the browser and checks how a photo is taken, kept and sent. One
 * walk leads from a cancelled and an unreadable picture, through one taken offline, to its arrival
 * at the service and on a second phone. The others check when a photo is offered and what a
 * refused position leads to.
 */
import type { Page } from '@playwright/test'
import { customerFilesOf } from '../../service/features/sync/masterRows'
import { customersOfAccount, openPortfolio, pictureFile } from '../steps/customerSteps'
import { answerBox, button, expect, goOffline, openMenu, signIn, test } from '../steps/tova'

/**
 * The wait starts before the click, as a chooser opened before anyone listens would be missed.
 */
async function openCamera(page: Page) {
  const camera = page.waitForEvent('filechooser')
  await button(page, 'Take Photo').click()
  return camera
}

/**
 * An image that fails to decode has a natural width of 0, so 420 proves real picture data, not
 * just an img element.
 */
async function expectPhotoShown(page: Page) {
  await button(page, 'View Photo').click()
  await expect(page.getByRole('img', { name: 'Image' })).toHaveJSProperty('naturalWidth', 420)
  await button(page, 'Close').click()
}

test.describe('with the position allowed', () => {
  test.use({ permissions: ['geolocation'], geolocation: { latitude: 19.99, longitude: 73.78 } })

  test('a photo taken without a connection reaches the service with the next outbound run', async ({
    page,
    service,
    phoneOf,
  }) => {
    const customer = customersOfAccount(service, 'ti')[0]!
    const { photos } = customerFilesOf(service.company)
    await signIn(page, 'ti')
    await openPortfolio(page, customer)
    await goOffline(page)

    // Playwright's chooser can't be dismissed, so the event a browser fires on dismissal is sent
    // to the input itself.
    await (await openCamera(page)).element().dispatchEvent('cancel')
    await expect(page.getByText('No photo was taken.')).toBeVisible()
    await (await openCamera(page)).setFiles({ ...pictureFile('shop.jpg'), buffer: Buffer.from('torn') })
    await answerBox(page, 'error :The photo could not be read.')
    await expect(button(page, 'View Photo')).toBeHidden()

    const camera = await openCamera(page)
    // The timeout becomes undefined: a second press within two seconds must open no other chooser
    // while the first is pending.
    const second = page.waitForEvent('filechooser', { timeout: 2000 }).catch(() => undefined)
    await button(page, 'Take Photo').click()
    expect(await second).toBeUndefined()
    await camera.setFiles(pictureFile('shop.png'))
    await answerBox(page, 'It is sent with the next outbound sync.')
    await expectPhotoShown(page)
    // Nothing has arrived yet, so the entry polled for below can come only from the outbound run.
    expect(photos.size).toBe(0)

    await page.context().setOffline(false)
    await openMenu(page, 'Tools', 'Sync & Download')
    await page.locator('#OutboundSyncBtn').click()
    // Every JPEG begins so, as base64.
    await expect.poll(() => photos.get(customer.code)?.slice(0, 4)).toBe('/9j/')

    // This phone took no photo itself, so what it shows must come from the service.
    const manager = await phoneOf('zm')
    await openPortfolio(manager, customer)
    await expectPhotoShown(manager)
  })
})

test('no photo is offered of a customer whom the service refuses, but of one out of reach', async ({
  page,
  service,
}) => {
  const own = customersOfAccount(service, 'ti')
  const stranger = [...service.company.customers.values()].find((customer) => !own.includes(customer))!
  await signIn(page, 'ti')
  await openPortfolio(page, own[0]!)
  // Swaps just the digits at the end of the hash, so the screen stays and the customer changes
  // without a reload.
  const open = (code: string) =>
    page.evaluate((code) => (location.hash = location.hash.replace(/\d+$/, code)), code)

  await open(stranger.code)
  await answerBox(page, /./)
  await expect(button(page, 'Try Again')).toBeVisible()
  await expect(button(page, 'Take Photo')).toBeHidden()

  await page.route('**/GetCustomer', (route) => route.abort())
  await open(own[1]!.code)
  await answerBox(page, 'could not be reached')
  await expect(button(page, 'Take Photo')).toBeVisible()
})

test('a refused position says what to do, and opens no camera', async ({ page, service }) => {
  await signIn(page, 'ti')
  await openPortfolio(page, customersOfAccount(service, 'ti')[0]!)
  // Whatever isn't granted here is refused.
  await page.context().grantPermissions([])

  await button(page, 'Take Photo').click()
  await answerBox(page, 'GPS is disabled in your device. please enable it.')
  await answerBox(page, "Turn on Location in the phone's settings")
  await expect(page.locator('input[type=file]')).toHaveCount(0)
})
