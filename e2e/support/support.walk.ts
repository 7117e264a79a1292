/*
 * Follows a new user from his creation by Support, through the assignment of business and
 * territories, to his own first sign-in, at phone and at tablet size. Two more tests check who is
 * kept out: another role in the application, and anybody without Support's sign-in on the separate
 * page. submitUser serves both the application's screen and that page, since their fields and
 * button have the same labels.
 */
import type { Page } from '@playwright/test'
import { PASSWORD } from '../../service/testing/testService'
import { pick, selectField } from '../steps/choices'
import { choosePassword, logOff } from '../steps/signInSteps'
import {
  answerBox,
  arriveAtDashboard,
  arriveHome,
  button,
  expect,
  expectAccessible,
  expectScreen,
  openMenu,
  PHONE,
  signIn,
  submitLogin,
  TABLET,
  test,
} from '../steps/tova'

const NEWCOMER = 'asha.rao@tova.example'

async function submitUser(page: Page, email: string, password: string) {
  await page.getByLabel('Email ID').fill(email)
  await page.getByLabel('Password').fill(password)
  await button(page, 'Submit').click()
}

async function findEmployee(page: Page, sought: string) {
  await page.getByLabel('Email ID or User ID').fill(sought)
  await button(page, 'Find').click()
}

for (const [name, viewport] of Object.entries({ phone: PHONE, tablet: TABLET })) {
  test.describe(name, () => {
    test.use({ viewport })

    test('a user whom Support has created and placed signs in', async ({ page, service }) => {
      test.slow()
      await signIn(page, 'support')
      await openMenu(page, 'Support', 'Create User')
      // Each row gets past the check that stopped the one before, and only the last creates the
      // user. '7 chars' has seven characters and is refused; 'Eight ch' has eight and passes. The
      // message for the missing password is a pattern that ends at OK, as the bare words "Enter
      // Password" also begin the message about the length in the next row.
      for (const [email, password, message] of [
        ['', '', 'Enter Email Id'],
        ['asha@tova', '', 'Enter Valid Email Id'],
        [NEWCOMER, '', /^Enter Password\s*OK$/],
        [NEWCOMER, '7 chars', 'Enter Password length minimum of 8 character long'],
        ['ti@tova.example', 'Eight ch', 'already exists'],
        [NEWCOMER, 'Eight ch', 'User Successfully Created'],
      ] as const) {
        await submitUser(page, email, password)
        await answerBox(page, message)
      }
      await expect(page.getByLabel('Password')).toHaveValue('')
      await expectAccessible(page)

      await openMenu(page, 'Support', 'Assign LOB')
      await findEmployee(page, 'nobody')
      await answerBox(page, 'No employee')
      await findEmployee(page, NEWCOMER)
      // No name was entered when the user was created; the one in the heading corresponds to the
      // part of his address before the @.
      await expect(page.getByRole('heading', { name: 'Asha Rao' })).toBeVisible()
      await button(page, 'Submit').click()
      await answerBox(page, 'Please select LOB')
      await pick(page, 'Line of Business', 'Plant Nutrition', 'Vessa')
      await page.getByRole('radio', { name: 'Marketing' }).tap()
      await button(page, 'Submit').click()
      await answerBox(page, 'Please select Territories')

      const territories = [...service.company.territories.values()]
      // The two must lie in different regions, or else taking back the region of `dropped` would
      // take `kept` away too.
      const [dropped, kept] = [territories[0]!, territories.at(-1)!]
      await pick(page, 'Region', dropped.region.title, kept.region.title)
      await pick(page, 'Territory', dropped.title, kept.title)
      // Picking a region that is already chosen takes it back. Its territory has to go with it, so
      // the field is left with `kept` alone.
      await pick(page, 'Region', dropped.region.title)
      await expect(selectField(page, 'Territory')).toHaveText(kept.title)
      await expectAccessible(page)
      await selectField(page, 'Region').tap()
      // Only the region of `kept` is still chosen, so a tick in the first box means that the
      // chosen region stands at the top of the list.
      await expect(page.getByRole('checkbox').first()).toBeChecked()
      await expectAccessible(page)
      await button(page, 'Done').tap()
      await button(page, 'Submit').click()
      await answerBox(page, 'LOB Assigned Successfully')

      await logOff(page)
      await submitLogin(page, NEWCOMER, 'Eight ch')
      // Support was signed in on this same browser before, hence the question about earlier data.
      // The newcomer in the last test starts on a browser without an earlier user and isn't asked.
      await answerBox(page, 'Erase your Previous data')
      await choosePassword(page, 'Eight ch', 'First crop?')
      await arriveHome(page)
      await button(page, 'My Profile').click()
      await expect(page.getByText('Plant Nutrition | Vessa')).toBeVisible()
      await expect(page.getByText(kept.title, { exact: true })).toBeVisible()
    })
  })
}

test('another role is neither offered the support screens nor let in', async ({ page }) => {
  await page.setViewportSize(TABLET)
  await signIn(page, 'md')
  await expect(button(page, 'Tools')).toBeVisible()
  await expect(button(page, 'Support')).toBeHidden()
  for (const screen of ['CreateUser', 'AssignLOB']) {
    // The address is opened directly, since hiding the button alone would still let in somebody
    // who knows it.
    await page.goto(`app.html#/Support/${screen}`)
    await expect(page).toHaveURL(/#\/$/)
    await expectScreen(page, 'Dashboard')
  }
})

test('the user-creation page works only beside a sign-in of Support', async ({ page, phoneOf }) => {
  test.slow()
  await page.goto('createUser.html')
  await submitUser(page, NEWCOMER, '')
  await answerBox(page, 'Enter Your Login Details')
  await submitUser(page, NEWCOMER, PASSWORD)
  await answerBox(page, 'Not signed in.')
  // After a refusal the entry stays for another try; after the success further down the field is
  // empty.
  await expect(page.getByLabel('Email ID')).toHaveValue(NEWCOMER)
  await expectAccessible(page)

  const supporter = await phoneOf('support')
  await supporter.goto('createUser.html')
  await submitUser(supporter, NEWCOMER, PASSWORD)
  await answerBox(supporter, 'User Successfully Created')
  await expect(supporter.getByLabel('Email ID')).toHaveValue('')

  await page.goto('./')
  await submitLogin(page, NEWCOMER)
  await choosePassword(page, PASSWORD, 'First crop?')
  await arriveAtDashboard(page)
  // He has no lines of business yet.
  await answerBox(page, 'No Data Found')
})
