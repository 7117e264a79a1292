import { expect, onTestFinished, test } from 'vitest'
import { startService } from '../testing/testService'
import { fetchWorkbook } from '../testing/testWorkbooks'
import { dateOf, sheetOf, storeWorkbook } from './workbooks'

test('a workbook keeps texts as texts, figures as numbers and days as dates, for the user who asked alone', async () => {
  const service = await startService()
  onTestFinished(service.close)
  const [seller, manager] = await Promise.all([service.signIn('ti'), service.signIn('zm')])
  const user = service.company.employees.find(({ code }) => code === seller.user.Employee_Code)!
  const records = [
    { Code: '007', Name: '=1+1 <&>', Amount: 1234.5, Paid: '05-04-2024' },
    { Code: '008', Name: null, Amount: 0, Paid: '' },
  ]
  const address = await storeWorkbook(
    { ...service, user },
    'Dues',
    sheetOf('Dues 04/2024', records, {
      Code: (r) => r.Code,
      Name: (r) => r.Name,
      Amount: (r) => r.Amount,
      Paid: (r) => dateOf(r.Paid),
    }),
    sheetOf('Empty', [], { Code: String }),
  )

  const days = [new Date('2024-04-05'), null]
  expect(await fetchWorkbook(service, seller, address)).toEqual({
    'Dues 04 2024': records.map((record, place) => ({ ...record, Paid: days[place] })),
    Empty: [],
  })
  await expect(fetchWorkbook(service, manager, address)).rejects.toThrow('404')
})
