import { adhocField, chooseView, forecastSample, tick } from '../steps/forecastSteps'
import { losingAnswer, test } from '../steps/syncSteps'
import { answerBox, button, expect, expectAccessible, expectScreen, signIn } from '../steps/tova'
import {
  adhocLaddersOf,
  adhocQuantitiesOf,
  setAdhocQuantities,
} from '../../service/features/forecast/adhocRecords'
import { nextMonthOf } from '../../service/features/forecast/ladder'
import { planOf } from '../../service/features/forecast/plans'
import { addMonths, employeeByEmail } from '../../service/company'
import { demoPlaceOf } from '../../service/server/places'

test("ad hoc quantities survive a change of unit and the picker, and arrive in kilograms beside a manager's", async ({
  page,
  service,
  line,
}) => {
  const { company } = service
  const sample = forecastSample(service)
  const { skus } = sample[0]!
  const [typed, picked, theirs] = [skus[0]!, skus[1]!, skus[2]!]
  const asker = { company, user: employeeByEmail(company, 'ti@tova.example')! }
  const [place, month] = [demoPlaceOf(company), addMonths(nextMonthOf(company), -1)]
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
  const { skus: listed } = planOf(asker, place, month)
  const unlistedOf = ({ skus }: (typeof sample)[number]) => skus.findIndex(({ code }) => !listed.has(code))
  const mixed = sample.find((product) => unlistedOf(product) > 0)!
  await page.getByRole('searchbox').fill(mixed.name)
  await expect(page.getByRole('checkbox').first()).toHaveAccessibleName(mixed.skus[unlistedOf(mixed)]!.name)
  await page.getByRole('searchbox').fill('')
  await tick(page, picked.name)
  await adhocField(page, picked.name).fill(String(picked.conversionFactor * 4))
  await button(page, 'Continue').click()
  await expect(adhocField(page, picked.name)).toHaveValue('4')
  await expect(adhocField(page, typed.name)).toHaveValue('3')
  await adhocField(page, picked.name).click()
  await page.keyboard.type('5')
  await expectAccessible(page)

  const stored = () => adhocQuantitiesOf(asker, place, month)
  const kilograms = new Map([
    [typed.code, typed.conversionFactor * 2.5],
    [picked.code, picked.conversionFactor * 5],
  ])
  await button(page, 'Save').click()
  await answerBox(page, 'Saved successfully!')
  expect(stored()).toEqual(kilograms)

  await test.step('a service that stores whole cases is taken at its word', async () => {
    kilograms.set(typed.code, typed.conversionFactor * 3)
    line.SaveMaterialDetailAdhoc = (_request, response, next) => {
      const answer = response.json.bind(response)
      response.json = (reply) => (setAdhocQuantities(asker, place, month, kilograms), answer(reply))
      next()
    }
    await button(page, 'Save').click()
    await answerBox(page, 'Saved successfully!')
    await chooseView(page, 'Unit', 'KG/LTR')
    await expect(adhocField(page, typed.name)).toHaveValue(String(typed.conversionFactor * 3))
    await chooseView(page, 'Unit', 'CASES')
  })

  await adhocField(page, picked.name).fill('6')
  line.SaveMaterialDetailAdhoc = losingAnswer()
  await button(page, 'Save').click()
  await answerBox(page, 'No clear answer')
  line.SaveMaterialDetailAdhoc = undefined
  const theirPicked = picked.conversionFactor * 9
  setAdhocQuantities(
    asker,
    place,
    month,
    new Map([...kilograms, [theirs.code, 40], [picked.code, theirPicked]]),
  )
  kilograms.set(theirs.code, 40).set(picked.code, picked.conversionFactor * 6)
  await button(page, 'Save').click()
  await answerBox(page, `${picked.name}: 9 cases, yours 6 cases`)
  expect(stored().get(picked.code)).toBe(theirPicked)
  await button(page, 'Save').click()
  await answerBox(page, 'It also has what others have changed')
  expect(stored()).toEqual(kilograms)

  line.SubmitForecastAdhoc = losingAnswer()
  await button(page, 'Submit').click()
  await answerBox(page, 'No clear answer')
  adhocLaddersOf(asker).of(month).set(place, 'rejected', 'Too much')
  await button(page, 'Submit').click()
  await answerBox(page, /^Nothing was sent.*Too much/s)
  await expect(page.getByRole('status').filter({ hasText: 'Too much' })).toBeVisible()

  await button(page, 'Submit').click()
  await answerBox(page, 'No clear answer')
  line.SubmitForecastAdhoc = undefined
  await button(page, 'Submit').click()
  await answerBox(page, 'Submited successfuly!')
  expect(stored()).toEqual(kilograms)
  await expectScreen(page, 'Adhoc FC Summary')
})
