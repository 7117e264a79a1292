import { afterEach, expect, test, vi } from 'vitest'
import { Config } from '@/core/Config'
import { Handled, Stopped, goOn, hasLeftScreen } from '@/core/failures'
import { installPresenter } from '@/core/feedback'
import { renewSessionsBy } from '@/core/session'
import { recordFeedback } from '@/core/testing'
import { downloadAddress, fetchAddress, openAddress, openStored } from './addresses'

afterEach(() => vi.unstubAllGlobals())

test.each([openAddress, downloadAddress])(
  'a file whose tab the browser blocks opens with another press',
  async (openFile) => {
    vi.stubGlobal('location', new URL('https://tova.example/app.html'))
    const shown: string[] = []
    installPresenter({
      box: async ({ text }) => (shown.push(text), 'OK'),
      toast() {},
      waiting() {},
    })
    const tab = { opener: 'the application' }
    const open = vi.fn().mockReturnValueOnce(null).mockReturnValue(tab)
    vi.stubGlobal('open', open)

    await openFile('https://files.example/report.xlsx')
    expect(open.mock.calls).toEqual(Array(2).fill(['https://files.example/report.xlsx', '_blank']))
    expect(shown).toEqual(['The file is ready. Press OK to open it.'])
    expect(tab.opener).toBeNull()

    await openFile('https://files.example/report.xlsx')
    expect(shown).toHaveLength(1)
  },
)

const OWN = `${Config.serviceUrl}files/1/list.xlsx`

test.each<[string, string, () => Promise<Response>, string[]]>([
  ['out of reach', OWN, () => Promise.reject(new TypeError()), ['The service could not be reached.']],
  ['not there', OWN, async () => new Response('', { status: 404 }), ['The record was not found.']],
  ['not for a user who is signed out', OWN, async () => new Response('', { status: 401 }), ['renewed']],
  [
    'not for everybody, at a store elsewhere',
    'https://files.example/list.xlsx',
    async () => new Response('', { status: 401 }),
    ['The service refused the request (code 401).'],
  ],
])('a file that is %s stops the caller, and the user learns why', async (_, address, answer, words) => {
  const told = recordFeedback()
  renewSessionsBy(async () => told.push('renewed'))
  const fetched = vi.fn(answer)
  vi.stubGlobal('fetch', fetched)
  await expect(fetchAddress(address)).rejects.toBeInstanceOf(Handled)
  await expect.poll(() => told).toEqual(words)
  const credentials = address === OWN ? 'include' : 'same-origin'
  expect(fetched).toHaveBeenCalledExactlyOnceWith(address, { credentials })
})

test('why a file is missing is told nobody who has closed it meanwhile', async () => {
  const told = recordFeedback()
  const visit = new AbortController()
  vi.stubGlobal('fetch', async () => {
    visit.abort(hasLeftScreen())
    return new Response('', { status: 404 })
  })
  await expect(fetchAddress(OWN, visit.signal)).rejects.toBeInstanceOf(Stopped)
  expect(told).toEqual([])
})

test.each<[string, boolean, () => Promise<Response>, string[], boolean]>([
  [
    'out of reach',
    false,
    () => Promise.reject(new TypeError()),
    ['The service could not be reached.'],
    false,
  ],
  [
    'not for a user who is signed out',
    true,
    async () => new Response('', { status: 401 }),
    ['renewed'],
    false,
  ],
  ['there', true, async () => new Response('PDF'), [], true],
  ['not for a script', true, () => Promise.reject(new TypeError()), [], true],
])(
  'a stored file that is %s opens a tab only where it can be had',
  async (_, onLine, answer, words, opens) => {
    const told = recordFeedback()
    renewSessionsBy(async () => told.push('renewed'))
    const open = vi.fn(() => ({}))
    vi.stubGlobal('navigator', { onLine })
    vi.stubGlobal('fetch', answer)
    vi.stubGlobal('open', open)
    await openStored(OWN).catch(goOn)
    await expect.poll(() => told).toEqual(words)
    expect(open).toHaveBeenCalledTimes(opens ? 1 : 0)
  },
)
