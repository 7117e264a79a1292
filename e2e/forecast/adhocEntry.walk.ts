import { adhocField, chooseView, forecastSample, tick } from '../steps/forecastSteps'
import { answerBox, button, expect, expectAccessible, expectScreen, signIn, test } from '../steps/tova'
import { adhocQuantitiesOf } from '../../service/features/forecast/adhocRecords'
import { nextMonthOf } from '../../service/features/forecast/ladder'
import { addMonths, employeeByEmail } from '../../service/company'
import { demoPlaceOf } from '../../service/server/places'

test('ad hoc quantities survive a change of unit and the picker, and arrive in kilograms', async ({
  page,
  service,
}) => {
  const { company } = service
  const { skus } = forecastSample(service)[0]!
  const [typed, picked] = [skus[0]!, skus[1]!]
  await signIn(page, 'ti')
  await button(page, 'Adhoc FC Planning').click()
  await button(page, 'New Adhoc Forecast').click()
  await page
    .getByRole('button', { name: /FC for / })
    .first()
    .click()
  await expect(button(page, 'Submit')).toBeDisabled()
  await button(page, 'Save').click()
  await answerBox(page, 'Please Enter Adohoc Forecast for atleast one Material.')

  await page.getByRole('searchbox').fill(typed.name)
  await adhocField(page, typed.name).fill(String(typed.conversionFactor * 2.5))
  await adhocField(page, typed.name).press('a')
  await adhocField(page, typed.name).press('Enter')
  await answerBox(page, 'Please Enter Numbers Only.')
  await chooseView(page, 'Unit', 'CASES')
  await expect(adhocField(page, typed.name)).toHaveValue('3')

  await button(page, 'Add').click()
  await tick(page, picked.name)
  await adhocField(page, picked.name).fill(String(picked.conversionFactor * 4))
  await button(page, 'Continue').click()
  await expect(adhocField(page, picked.name)).toHaveValue('4')
  await expect(adhocField(page, typed.name)).toHaveValue('3')
  await adhocField(page, picked.name).fill('5')
  await expectAccessible(page)

  const asker = { company, user: employeeByEmail(company, 'ti@tova.example')! }
  const stored = () => adhocQuantitiesOf(asker, demoPlaceOf(company), addMonths(nextMonthOf(company), -1))
  const kilograms = new Map([
    [typed.code, typed.conversionFactor * 2.5],
    [picked.code, picked.conversionFactor * 5],
  ])
  for (const [name, message] of [
    ['Save', 'Saved successfully!'],
    ['Submit', 'Submited successfuly!'],
  ] as const) {
    await button(page, name).click()
    await answerBox(page, message)
    expect(stored()).toEqual(kilograms)
  }
  await expectScreen(page, 'Adhoc FC Summary')
})
