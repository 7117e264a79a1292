import { afterEach, expect, test, vi } from 'vitest'
import { Config } from '@/core/Config'
import { recordFeedback } from '@/core/testing'
import { getOrderRequestDetail, GetProductList, saveForSendToSAP, submitOrderReject } from './IBSalesOrderDao'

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

test('a price that came as null is left out of what goes back', async () => {
  const bodies: string[] = []
  const Cart = [{ Material_Code: 'M1', Material_Name: 'Tejvolin 1 L', Price: null }]
  vi.stubGlobal('fetch', async (_url: string, { body }: RequestInit) => {
    bodies.push(String(body))
    return Response.json({ Code: 200, Data: { REQUEST_CODE: 'IB1', Cart } })
  })

  const order = await getOrderRequestDetail({ Request_Code: 'IB1', Employee_Code: '' })
  await saveForSendToSAP({ REQUEST_CODE: 'IB1', Cart: order.Cart })
  expect(bodies[1]).toContain('Material_Code')
  expect(bodies[1]).not.toContain('Price')
})
