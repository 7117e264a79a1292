import { resolve } from 'node:path'
import { Linter } from 'eslint'
import { expect, test } from 'vitest'
import { importDirection } from './import-direction.js'

const config = {
  plugins: { tova: { rules: { direction: importDirection } } },
  rules: { 'tova/direction': 'error' },
}

test.each([
  ['features/orders/a.js', '@/ui/page/PageFrame.vue', true],
  ['features/orders/a.js', '@/features/customers/CustomerDao', true],
  ['features/orders/ibOrder/a.js', '../cart', true],
  ['features/orders/a.js', '@/features/customers/CustomerPortfolio.vue', false],
  ['features/orders/a.js', '../customers/gstin', false],
  ['features/orders/a.js', '../../../service/server/api', false],
  ['ui/a.js', '@/features/orders/routes', false],
  ['shell/a.js', '@/features/orders/routes', true],
  ['shell/a.js', '@/features/orders/cart', false],
  ['filters/a.js', '../features/orders/contract', false],
  ['features/orders/a.js', '@/planning/TaskSummary.vue', true],
  ['planning/a.js', '@/filters/FilterDao', true],
  ['filters/a.js', '@/planning/levels', false],
  ['records/a.js', '@/filters/FilterDao', true],
  ['records/a.js', '@/planning/levels', false],
  ['device/a.js', '@/core/log', false],
])('%s imports %s: %s', (file, source, isAllowed) => {
  const complaints = new Linter().verify(
    `import '${source}'; import('${source}')`,
    config,
    resolve('src', file),
  )
  expect(complaints).toHaveLength(isAllowed ? 0 : 2)
})
