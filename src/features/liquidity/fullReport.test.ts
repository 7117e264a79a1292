import { afterEach, expect, test, vi } from 'vitest'
import { endLostSession } from '@/core/session'
import { recordFeedback } from '@/core/testing'
import type { LiquidityReportRequest } from './contract'
import { GetLiquidityTrackingReportNew } from './LiquidityTrackingDao'

vi.mock('@/core/session', () => ({ endLostSession: vi.fn() }))
afterEach(() => void vi.unstubAllGlobals())

function askForFullReport(reply: object) {
  vi.stubGlobal('fetch', async () => Response.json({ Data: { URL: 'files/1' }, ...reply }))
  return GetLiquidityTrackingReportNew({} as LiquidityReportRequest)
}

test('the full report needs no Code', async () => {
  recordFeedback()
  expect(await askForFullReport({ StatusCode: 200 })).toEqual({ URL: 'files/1' })
})

test.each([
  [{ Code: 200, StatusCode: 500 }, 'ran into a problem'],
  [{ Code: 200 }, 'could not be read'],
  [{ Code: 403 }, 'not allowed'],
])('%j fails it', async (reply, text) => {
  const told = recordFeedback()
  await expect(askForFullReport(reply)).rejects.toThrow()
  await expect.poll(() => told.join()).toContain(text)
})

test('a lost sign-in is still known', async () => {
  recordFeedback()
  await expect(askForFullReport({ Code: 401 })).rejects.toThrow()
  expect(endLostSession).toHaveBeenCalled()
})
