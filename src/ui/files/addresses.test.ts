import { afterEach, expect, test, vi } from 'vitest'
import { installPresenter } from '@/core/feedback'
import { downloadAddress, openAddress } from './addresses'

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
