import { afterEach, expect, test, vi } from 'vitest'
import { download } from './downloads'

afterEach(() => void vi.unstubAllGlobals())

test.each([
  ['https://files.example/a.xlsx', 'https://files.example/a.xlsx'],
  ['api/files/a.pdf', 'http://tova.example/field/api/files/a.pdf'],
  [' Java\nScript:alert(1)', undefined],
  ['data:text/html,<script>alert(1)</script>', undefined],
  ['', undefined],
])('downloading %j follows %s', async (address, expected) => {
  let followed: string | undefined
  const link = { href: '', click: () => (followed = link.href) }
  vi.stubGlobal('location', new URL('http://tova.example/field/app.html'))
  vi.stubGlobal('document', { createElement: () => link })
  vi.stubGlobal('open', (href: string) => ((followed = href), {}))

  const [{ status }] = await Promise.allSettled([download(address)])
  expect([followed, status]).toEqual([expected, expected ? 'fulfilled' : 'rejected'])
})
