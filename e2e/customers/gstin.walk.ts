import { gstinFor } from '../../service/company'
import { gstinFilesOf } from '../../service/features/customers/customerRecords'
import { customersOfAccount, openPortfolio, pictureFile } from '../steps/customerSteps'
import { losingAnswer, test } from '../steps/syncSteps'
import { answerBox, button, expect, signIn } from '../steps/tova'

test('a GSTIN whose answer is lost stays in its dialog, and is there when the dialog is given up', async ({
  page,
  service,
  line,
}) => {
  const [first, second] = customersOfAccount(service, 'ti').filter(({ gstin }) => !gstin)
  const { documents } = gstinFilesOf(service.company)
  const dialog = page.getByRole('dialog', { name: 'GSTIN Details' })
  const submit = dialog.getByRole('button', { name: 'Submit' })
  await signIn(page, 'ti')

  for (const customer of [first!, second!]) {
    const gstin = gstinFor(customer.territory.state.gstCode, customer.pan)
    await openPortfolio(page, customer)
    await button(page, 'GSTIN').click()
    await dialog.getByLabel('GSTIN Number').fill(gstin)
    await dialog.getByLabel('GSTIN Document', { exact: true }).setInputFiles(pictureFile('certificate.png'))
    await expect(dialog.getByText('certificate.png')).toBeVisible()

    line.InsertCustomerGSTDetail = losingAnswer()
    await submit.click()
    await answerBox(page, 'may have arrived')
    delete line.InsertCustomerGSTDetail
    await expect(dialog.getByLabel('GSTIN Number')).toHaveValue(gstin)
    await dialog.getByRole('button', { name: 'Close' }).click()
    await answerBox(page, "This GSTIN isn't submitted.", customer === first ? 'Stay' : 'Leave')
    if (customer === first) {
      await submit.click()
      await answerBox(page, 'GSTIN saved.')
    }

    await expect(dialog).toBeHidden()
    await expect(page.getByText(`${gstin} (verified)`)).toBeVisible()
    expect(documents.get(customer.code)).toMatchObject({ Extension: 'certificate.png' })
  }
})
