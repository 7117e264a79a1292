import { afterEach, expect, test, vi } from 'vitest'
import { Config } from '@/core/Config'
import { recordFeedback } from '@/core/testing'
import { GetProductList, submitOrderReject } from './IBSalesOrderDao'

afterEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

test('the product list, and it alone, is asked of the second service', async () => {
  const sent: string[] = []
  recordFeedback()
  vi.spyOn(Config, 'ibServiceUrl', 'get').mockReturnValue('https://ib.tova.example/api/')
  vi.stubGlobal('fetch', async (url: string, { body }: RequestInit) => {
    sent.push(`${url} ${body}`)
    return Response.json({ Code: 200, Data: [] })
  })

  await GetProductList('C1')
  await submitOrderReject({ Request_Code: 'IB1', Comment: 'No' })
  expect(sent).toEqual([
    'https://ib.tova.example/api/IBOrder/GetProductList LOB_Code=03%2C04&PG_Code=NA&PC_Code=NA&Customer_Code=C1&Employee_Code=',
    expect.stringContaining(`${Config.serviceUrl}IBOrder/RejectOrder Request_Code=IB1&Comment=No&WRITE_KEY=`),
  ])
})
