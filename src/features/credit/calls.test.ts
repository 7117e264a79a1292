import { afterEach, expect, test, vi } from 'vitest'
import { recordFeedback, signInAs } from '@/core/testing'
import { actor } from './calls'
import * as LimitDao from './EnhanceCreditLimitDao'
import * as IBLimitDao from './IBEnhanceCreditLimitDao'
import * as IBUnblockDao from './IBUnblockCustomerDao'
import * as UnblockDao from './UnblockCustomerDao'

afterEach(() => vi.unstubAllGlobals())

test.each([
  ['limit', () => LimitDao.getRequesterForm({ CustomerUID: 'C1', ...actor() })],
  ['IB/EX limit', () => IBLimitDao.getRequesterForm({ CustomerUID: 'C1', ...actor() })],
  ['unblock', () => UnblockDao.getBlockRequestDetailByCustomer('', 'C1')],
  ['IB/EX unblock', () => IBUnblockDao.getBlockRequestDetailByCustomer('C1')],
])(
  'a new %s form is for the customer who was asked for, also where the reply names none',
  async (_, open) => {
    signInAs({ Role: 'ZM' })
    recordFeedback()
    vi.stubGlobal('fetch', async () => Response.json({ Code: 200, Data: { Customer_Code: null } }))
    expect((await open()).record.Customer_Code).toBe('C1')
  },
)
