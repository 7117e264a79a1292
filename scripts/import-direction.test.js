import { resolve } from 'node:path'
import { Linter } from 'eslint'
import { expect, test } from 'vitest'
import { importDirection } from './import-direction.js'

const config = {
  plugins: { tova: { rules: { direction: importDirection } } },
  rules: { 'tova/direction': 'error' },
}

test.each([
  ['orders/a.js', '@/ui/PageFrame.vue', true],
  ['orders/a.js', '@/customers/CustomerDao', true],
  ['orders/ib/a.js', '../cart', true],
  ['orders/a.js', '@/customers/CustomerPortfolio.vue', false],
  ['orders/a.js', '../customers/gstin', false],
  ['orders/a.js', '../../service/api', false],
  ['ui/a.js', '@/orders/routes', false],
  ['device/a.js', '@/core/log', false],
])('%s imports %s: %s', (file, source, isAllowed) => {
  const complaints = new Linter().verify(
    `import '${source}'; import('${source}')`,
    config,
    resolve('src', file),
  )
  expect(complaints).toHaveLength(isAllowed ? 0 : 2)
})
